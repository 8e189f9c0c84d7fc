/**
 * Makes the Android project that Capacitor generated this application's own: copies `android/app` over it, and changes
 * its manifest and its build file. Capacitor runs this before each sync, so nothing may be added twice.
 */
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DOMParser, XMLSerializer, onErrorStopParsing, type Element } from '@xmldom/xmldom';
import { loadEnv } from 'vite';

const root = join(import.meta.dirname, '..');
const templates = join(import.meta.dirname, 'android');
const app = join(root, 'android/app');
const manifestFile = join(app, 'src/main/AndroidManifest.xml');
const buildFile = join(app, 'build.gradle');

function stop(fault: string, remedy = 'Then run: npx cap sync android'): never {
  console.error(`The Android project isn't ready. ${fault} ${remedy}`);
  process.exit(1);
}

const stopAt = (file: string, fault: string): never =>
  stop(`${file} ${fault}.`, 'Mend that, or delete the folder android and run: npx cap add android');

/** What is completed. Any other element that is there already stays, since somebody may have changed it. */
const CONTAINERS = ['application', 'activity', 'queries'];

/** What tells an element from its neighbours. */
function marksOf(element: Element) {
  const parts = CONTAINERS.includes(element.tagName) ? [] : element.getElementsByTagName('*');
  const marks = ['android:name', 'android:scheme', 'android:host'];
  return new Set([element, ...parts].flatMap((part) => marks.flatMap((mark) => part.getAttribute(mark) || [])));
}

/** Gives an element what it lacks, in lines of their own. */
function complete(element: Element, wanted: Element, indent = '') {
  const document = element.ownerDocument!;
  for (const { namespaceURI, name, value } of wanted.attributes) element.setAttributeNS(namespaceURI, name, value);
  for (const child of wanted.children) {
    const own = [...element.children].find(
      (other) => other.tagName === child.tagName && marksOf(child).isSubsetOf(marksOf(other)),
    );
    if (!own) {
      element.appendChild(document.createTextNode('    '));
      element.appendChild(document.importNode(child, true));
      element.appendChild(document.createTextNode(`\n${indent}`));
    } else if (CONTAINERS.includes(child.tagName)) complete(own, child, `${indent}    `);
  }
}

function readManifest(file: string, host: string) {
  try {
    // The comment tells the link to the web application from those that somebody may have added.
    const link = /(?<=<!-- The host of VITE_WEB_APP_URL -->\s*<data\s[^>]*host=")[^"]*/;
    const text = readFileSync(file, 'utf8').replace(link, host);
    return new DOMParser({ onError: onErrorStopParsing }).parseFromString(text, 'text/xml');
  } catch (error) {
    return stopAt(file, `can't be read (${(error as Error).message})`);
  }
}

function changedManifest(host: string) {
  const manifest = readManifest(manifestFile, host);
  const activities = [...manifest.getElementsByTagName('activity')].flatMap((activity) => [...marksOf(activity)]);
  if (!activities.includes('.MainActivity')) stopAt(manifestFile, 'has no activity .MainActivity');
  complete(manifest.documentElement!, readManifest(join(templates, 'manifest.xml'), host).documentElement!);
  return `${new XMLSerializer().serializeToString(manifest)}\n`;
}

function changedBuild(version: string) {
  const parts = /^(\d{1,3})\.(\d{1,3})\.(\d{1,3})$/.exec(version)?.slice(1).map(Number);
  if (!parts) return stop('The version in package.json must be three numbers below 1000, such as 1.0.0.');
  const code = parts.reduce((sum, part) => sum * 1000 + part);
  const text = readFileSync(buildFile, 'utf8');
  const [codeOf, nameOf] = [/(?<=versionCode\s*=?\s*)\d+/, /(?<=versionName\s*=?\s*)"[^"]*"/];
  if (!codeOf.test(text) || !nameOf.test(text)) stopAt(buildFile, 'has no versionCode or no versionName');
  return ['activity', 'signing', 'log'].reduce(
    (changed, part) => (changed.includes(`'${part}.gradle'`) ? changed : `${changed}\napply from: '${part}.gradle'\n`),
    text.replace(codeOf, `${code}`).replace(nameOf, `"${version}"`),
  );
}

// The build leaves this file.
const missing = join(root, 'dist/missing.txt');
if (existsSync(missing))
  stop(
    `In .env.production.local, set ${readFileSync(missing, 'utf8')}.`,
    'Then run: npm run build && npx cap sync android',
  );

const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
const webApp = URL.parse(loadEnv('production', root).VITE_WEB_APP_URL ?? '');
if (!webApp?.hostname) stop('Set VITE_WEB_APP_URL in .env.production.local to the address of the web application.');

// Whatever can't be done ends the script here, before anything is written.
const [manifest, build] = [changedManifest(webApp.hostname), changedBuild(version)];
cpSync(join(templates, 'app'), app, { recursive: true });
writeFileSync(manifestFile, manifest);
writeFileSync(buildFile, build);

const services = 'google-services.json';
if (existsSync(join(root, services))) cpSync(join(root, services), join(app, services));
else if (!existsSync(join(app, services)))
  console.warn(`${services} is missing: push notifications may not arrive, and use and speed aren't measured.`);
