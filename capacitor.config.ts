import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'app.castova.mobile',
  appName: 'Castova',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // The log would show every call of a plugin with its arguments, among them the session.
  loggingBehavior: 'none',
  // The oldest that the application is written for, and was tried on. Older ones show a page that asks for an update.
  android: { minWebViewVersion: 119 },
  server: { errorPath: 'update.html' },
  plugins: {
    // Requests leave through the device's own client, since the service need not allow web pages.
    CapacitorHttp: { enabled: true },
    SystemBars: { style: 'LIGHT' },
  },
};

export default config;
