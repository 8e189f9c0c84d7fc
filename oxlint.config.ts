import { defineConfig, type OxlintOverride } from 'oxlint';

/** As in the README, from the ground up. Each folder uses only its own layer and those before it; features use them all. */
const LAYERS = [
  ['phone'],
  ['toolkit'],
  ['base'],
  ['graphql', 'rest', 'session', 'localization'],
  ['common', 'push', 'role_permission'],
  ['widget'],
];

const forbidImports = (files: string, group: string[], ...others: object[]): OxlintOverride => ({
  files: [files],
  rules: { 'no-restricted-imports': ['error', { patterns: [...others, { group }] }] },
});

/** What needs a page. Blocs, repositories and records do without it, and so do their tests. */
const PAGE = {
  regex: String.raw`^(react|@mui/.*)$|/toolkit/(keyboard|lifetime|place|streams)\.ts$|/use[A-Z]\w*\.ts$`,
  allowTypeImports: true,
};

const parsing = { object: 'URL', message: 'Older phones lack it; common/links.ts has parseUrl.' };

export default defineConfig({
  plugins: ['typescript', 'react', 'import', 'promise', 'unicorn', 'oxc'],
  categories: { correctness: 'error' },
  rules: {
    'react/rules-of-hooks': 'error',
    'react/exhaustive-deps': 'error',
    'import/no-cycle': ['error', { ignoreTypes: false }],
    'react/incompatible-library': 'off',
  },
  overrides: [
    {
      files: ['src/**'],
      rules: {
        'no-restricted-properties': ['error', { ...parsing, property: 'parse' }, { ...parsing, property: 'canParse' }],
      },
    },
    forbidImports('service/**', ['**/src/**']),
    forbidImports('src/**', ['**/service/**']),
    forbidImports('src/**/*{Bloc,Repo}.ts', ['**/service/**'], PAGE),
    ...LAYERS.flatMap((layer, place) => {
      const used = LAYERS.slice(0, place + 1).flat();
      const patterns = [
        '../*/**',
        '!../../assets/**',
        '!../../package.json',
        ...used.map((folder) => `!../${folder}/**`),
      ];
      return layer.flatMap((folder) => [
        forbidImports(`src/${folder}/**`, patterns),
        ...(['phone', 'toolkit', 'widget'].includes(folder)
          ? []
          : [forbidImports(`src/${folder}/[!u]*.ts`, patterns, PAGE)]),
      ]);
    }),
  ],
});
