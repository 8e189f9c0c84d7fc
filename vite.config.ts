import react from '@vitejs/plugin-react';
import { defineConfig, runnerImport, type Connect, type Plugin } from 'vite';
import { contentPolicy } from './tools/contentPolicy.ts';

async function answer({ middlewares }: { middlewares: Connect.Server }) {
  const { module } = await runnerImport<typeof import('./service/service.ts')>('./service/service.ts');
  middlewares.use(module.createService().listener);
}

/** Lets the stand-in of the service answer beside the application. */
export const service = (): Plugin => ({
  name: 'stand-in-service',
  configureServer: answer,
  configurePreviewServer: answer,
});

/**
 * Loads the page anew after a change to what features share. Exchanged in a running page, there would be two of it, and what
 * is saved through one wouldn't be shown through the other.
 */
const reload = (): Plugin => ({
  name: 'reload',
  hotUpdate({ file }) {
    if (!/src.(toolkit|base|graphql|rest|session|localization|common|push|role_permission)./.test(file)) return;
    this.environment.hot.send({ type: 'full-reload' });
    return [];
  },
});

/**
 * What every start needs, up to the login page. It comes in one file, and so does the home page: many small ones, one after
 * the other, take longer.
 */
const start = [
  /src.(main|phone.\w+|auth.LoginPage)\.tsx?$/,
  /@capacitor.(app|preferences|filesystem).dist.esm.web\.js$/,
  /icons-material.*CheckCircle\.m?js$/, // else the language page would load the home page for this icon
];
const groups = [
  { name: 'start', test: (id: string) => start.some((part) => part.test(id)) },
  { name: 'home', test: /src.home.HomePage\.tsx$/ },
];
const rolldownOptions = {
  checks: { ineffectiveDynamicImport: false }, // what stands in these files may still be loaded on demand
  output: { codeSplitting: { groups } },
};

export default defineConfig({
  plugins: [react(), service(), reload(), contentPolicy()],
  server: { host: '127.0.0.1' },
  build: {
    rolldownOptions,
    chunkSizeWarningLimit: 1000, // the start comes in one file, and few pages need the editor of notes or what draws a PDF
    cssCodeSplit: false, // with a style sheet of its own, a page would be seen a frame later
    license: { fileName: 'licenses.md' }, // Android leaves out folders such as Vite's own, whose name begins with a dot
  },
});
