/*
 * Runs the Android tooling on a throwaway copy of the project and checks the files it leaves. The
 * tests share that folder and build on each other: the first creates the Android project, the
 * later ones change it, so they must run in this order. Scripts run as child processes, and are
 * judged by their exit status and by what they write to stderr. At the end the folder is deleted.
 */
import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { cpSync, globSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, dirname, join } from 'node:path';
import { test } from 'node:test';
import { build } from 'vite';

const root = join(import.meta.dirname, '..');
const folder = mkdtempSync(join(tmpdir(), 'android-'));

const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const BUILD = 'android/app/build.gradle';
const SIGNING = 'android/app/signing.gradle';
/**
 * Both `read` and `write` take paths relative to the temporary folder, never to the real project.
 */
const read = (file: string) => readFileSync(join(folder, file), 'utf8');
const write = (file: string, text: string) => writeFileSync(join(folder, file), text);
function change(file: string, from: string, to: string) {
  // `replace` would silently leave a text without `from` as it is, and the test would then prove
  // nothing. Only the first occurrence is replaced.
  assert(read(file).includes(from), `${file} has no ${from}`);
  write(file, read(file).replace(from, to));
}

function run(...script: string[]) {
  // Variables of the process win over the .env files, so this one is taken out: the address must
  // come from the files that the tests write.
  const env = { ...process.env, VITE_WEB_APP_URL: undefined };
  const { status, stderr } = spawnSync(process.execPath, script, { cwd: folder, env, encoding: 'utf8' });
  return { isDone: status === 0, said: stderr };
}
/**
 * Runs the script alone, which is quicker than a whole sync by Capacitor and enough to see what it
 * writes.
 */
const sync = () => run('tools/android.ts');
const capacitor = (command: string) => run('node_modules/@capacitor/cli/bin/capacitor', command, 'android');

await test('a new project is complete', () => {
  for (const name of ['package.json', 'capacitor.config.ts', '.env', 'tools'])
    cpSync(join(root, name), join(folder, name), { recursive: true });
  // A link spares copying all packages.
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  mkdirSync(join(folder, 'dist'));
  write('dist/index.html', '');
  // A fixed version keeps the expected version code independent of the real package.
  write('package.json', JSON.stringify({ ...JSON.parse(read('package.json')), version: '1.2.3' }));
  const { isDone, said } = capacitor('add');
  assert(isDone, said);
  assert.match(said, /google-services\.json is missing/);

  const manifest = read(MANIFEST);
  // `[^]*` also runs across lines, so these patterns check the order too: the host, for instance,
  // must stand after the launcher category and before the end of an activity.
  for (const part of [
    /<application [^>]*android:allowBackup="false"/,
    /"\.MainActivity"[^]*"android\.intent\.category\.LAUNCHER"[^]*android:host="app\.castova\.example"[^]*<\/activity>/,
    /<queries>[^]*"com\.whatsapp"[^]*"com\.whatsapp\.w4b"[^]*<\/queries>/,
    /"android\.permission\.CAMERA" tools:node="remove"/,
    /"com\.google\.android\.gms\.permission\.AD_ID" tools:node="remove"/,
  ])
    assert.match(manifest, part);
  // Each part of the version gets three digits: 1.2.3 becomes (1 × 1000 + 2) × 1000 + 3 = 1002003.
  // The three applied files must be the last lines.
  assert.match(
    read(BUILD),
    /versionCode 1002003\s+versionName "1\.2\.3"[^]*(apply from: '(activity|signing|log)\.gradle'\s+){3}$/,
  );
  assert.match(read('android/variables.gradle'), /androidxActivityVersion = /);

  // Whatever the manifest and the resources refer to is there.
  const resources = ['android/app', 'node_modules/@capacitor/android/capacitor'].map(
    (path) => `${path}/src/main/res/*/*.*`,
  );
  const files = globSync(resources, { cwd: folder });
  const texts = [manifest, ...files.filter((file) => file.endsWith('.xml')).map(read)].join('');
  // Names are written as the references write them: a file drawable-hdpi/mark.png counts as
  // drawable/mark, and a string named title in a values file as string/title.
  const known = new Set([
    ...files.map((file) => `${basename(dirname(file)).split('-')[0]}/${basename(file).split('.')[0]}`),
    ...[...texts.matchAll(/<(color|string|style) [^>]*name="([^"]+)"/g)].map(([, type, name]) => `${type}/${name}`),
  ]);
  const named = [...texts.matchAll(/[">]@(\w+\/[\w.]+)/g)].map(([, name]) => name!);
  // Shows that the pattern finds references at all; with none, the comparison below would always
  // hold.
  assert(named.includes('drawable/mark_blue'));
  assert.deepEqual(new Set(named).difference(known), new Set());
});

await test('the native code has what the application calls, but for the orders that light up the screen', () => {
  const java = globSync('android/app/src/main/java/**/*.java', { cwd: folder });
  const activities = java.filter((file) => basename(file) === 'MainActivity.java');
  // The activity that is copied in must replace the generated one. In another package it would be
  // a second file.
  assert.equal(activities.length, 1);
  // Finds the name after each annotation, provided that no semicolon or brace comes between.
  const methodsOf = (text: string) => [...text.matchAll(/@PluginMethod[^;{]* void (\w+)\(/g)].map(([, name]) => name!);
  const inherited = methodsOf(
    read('node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/Plugin.java'),
  );
  const missing = ['AddressBookChannel', 'ShareChannel'].flatMap((channel) => {
    const native = read(join(dirname(activities[0]!), `${channel}.java`));
    const calls = readFileSync(join(root, `src/phone/${channel}.ts`), 'utf8');
    const [, name] = /registerPlugin<\w+>\('(\w+)'\)/.exec(calls)!;
    // The name must be the same on both sides, since Capacitor connects the two halves of a plugin
    // by it.
    assert(native.includes(`name = "${name}"`));
    assert(read(activities[0]!).includes(`registerPlugin(${channel}.class)`));
    const called = [...calls.matchAll(/^  (\w+): \(/gm)].map(([, method]) => method!);
    // Guards against a pattern that no longer fits how the calls are written, and so finds nothing
    // missing.
    assert(called.length > 1);
    return called.filter((method) => ![...inherited, ...methodsOf(native)].includes(method));
  });
  // The list is exact, in the order of the calls: an order that gets native code must be taken out
  // here.
  assert.deepEqual(missing, [
    'checkFullScreenPermission',
    'requestFullScreenPermission',
    'requestToSettingScreen',
    'checkMiASeries',
    'dismissFullScreen',
  ]);
});

await test('another sync brings what has changed, doubles nothing, and keeps what somebody added', () => {
  const [manifest, build] = [read(MANIFEST), read(BUILD)];
  assert(sync().isDone);
  // With nothing new, the files must stay the same to the letter.
  assert.deepEqual([read(MANIFEST), read(BUILD)], [manifest, build]);

  const link = '<intent-filter><data android:scheme="https" android:host="other.example"/></intent-filter>';
  change(MANIFEST, '</activity>', `${link}</activity>`);
  // Somebody allows the camera again. The element is still found by its name, so the sync must not
  // put the removal back.
  change(MANIFEST, 'CAMERA" tools:node="remove"', 'CAMERA"');
  const edited = read(MANIFEST);
  write('.env.production.local', 'VITE_WEB_APP_URL=https://new.example/app');
  write('google-services.json', '{}');
  change('package.json', '1.2.3', '1.10.0');
  const { isDone, said } = sync();
  assert(isDone, said);
  assert.doesNotMatch(said, /google-services/);
  // Only the application's own link follows the new address; other.example stays.
  assert.equal(read(MANIFEST), edited.replace('app.castova.example', 'new.example'));
  // 1.10.0 gives 1010000, which is above 1002003, though as text it would sort before 1.2.3.
  assert.equal(read(BUILD), build.replace('1002003', '1010000').replace('1.2.3', '1.10.0'));
  assert.equal(read('android/app/google-services.json'), '{}');
});

await test("what can't be done is said, and changes nothing", () => {
  // A template that differs from the project's copy shows whether files were copied before the
  // fault was found.
  write('tools/android/app/signing.gradle', '// newer');
  for (const [file, from, to, fault] of [
    ['package.json', '1.10.0', '1.10', /three numbers/],
    ['.env.production.local', 'https://new.example/app', '', /Set VITE_WEB_APP_URL/],
    [MANIFEST, '".MainActivity"', '".Main"', /no activity \.MainActivity/],
    [MANIFEST, '</queries>', '', /can't be read/],
    [BUILD, 'versionName "1.10.0"', '', /no versionName/],
  ] as const) {
    const old = read(file);
    change(file, from, to);
    // Read after the fault was put in, since the script must leave even the faulty files as they
    // are.
    const project = [MANIFEST, BUILD, SIGNING].map(read);
    const { isDone, said } = sync();
    assert(!isDone);
    assert.match(said, fault);
    assert.deepEqual([MANIFEST, BUILD, SIGNING].map(read), project);
    // Puts the file back, so that each case meets only its own fault.
    write(file, old);
  }
});

await test('no package is made of a build that lacks settings', async () => {
  // Three settings are left out on purpose, and must be named in the message below.
  const given = ['API', 'TRANSLATION', 'WEB_FONTS', 'SURVEY', 'WEB_APP', 'STORE_HOST', 'ROLES_HELP'];
  for (const name of given) process.env[`VITE_${name}_URL`] = 'https://new.example/';
  Object.assign(process.env, { VITE_WEB_DOMAIN: 'new.example', VITE_SUPPORT_EMAIL: 'help@new.example' });
  // In a mode of its own the build doesn't read the .env files for production, which could fill
  // the gaps on somebody's computer.
  await build({ root, mode: 'tried', logLevel: 'error', build: { outDir: join(folder, 'dist'), emptyOutDir: true } });
  const { isDone, said } = capacitor('sync');
  assert(!isDone);
  assert.match(said, /set VITE_PUSH_APP_ID, VITE_SUPPORT_NUMBER, VITE_WEB_SITE_URL\./);
  // Still the empty page of the first test: the sync stopped before it copied the new build.
  assert.equal(read('android/app/src/main/assets/public/index.html'), '');
});

// Comes after every test even if one fails, because the promise of `test` doesn't reject then. Of
// node_modules only the link is removed.
rmSync(folder, { recursive: true });
