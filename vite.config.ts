import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';

/** Lets the stand-in of the service answer beside the application. */
const service = (): Plugin => ({
  name: 'stand-in-service',
  async configureServer(server) {
    const { createService } = await import('./service/service.ts');
    server.middlewares.use(createService().listener);
  },
  async configurePreviewServer(server) {
    const { createService } = await import('./service/service.ts');
    server.middlewares.use(createService().listener);
  },
});

export default defineConfig({ plugins: [react(), service()], server: { host: '127.0.0.1' } });
