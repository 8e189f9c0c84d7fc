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
 * What every start needs, up to the login page, comes in one file, since a further one costs as much as a long script.
 * That is also why modules that load each other when they are needed may stand in it together.
 */
const start = /src.(main|phone.\w+|auth.LoginPage)\.tsx?$|@capacitor.(app|preferences|filesystem).dist.esm.web\.js$/;
const rolldownOptions = {
  checks: { ineffectiveDynamicImport: false },
  output: { codeSplitting: { groups: [{ name: 'start', test: start }] } },
};

export default defineConfig({
  plugins: [react(), service(), contentPolicy()],
  server: { host: '127.0.0.1' },
  build: { rolldownOptions },
});
