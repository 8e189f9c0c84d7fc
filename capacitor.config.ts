import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'app.castova.mobile',
  appName: 'Castova',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // The log would show every call of a plugin with its arguments, among them the session.
  loggingBehavior: 'none',
  plugins: {
    // Requests leave through the device's own client, since the service need not allow web pages.
    CapacitorHttp: { enabled: true },
    SystemBars: { style: 'LIGHT' },
  },
};

export default config;
