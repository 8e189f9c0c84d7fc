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

export default defineConfig({ plugins: [react(), service(), contentPolicy()], server: { host: '127.0.0.1' } });
