import { registerPlugin, type PluginListenerHandle } from '@capacitor/core';
import { isDone } from './isDone.ts';
import { newest } from './newest.ts';

/** The application's native code that shows new orders. */
type OrderChannel = {
  addListener: (event: 'getOrderData', handler: (data: { json: string }) => void) => Promise<PluginListenerHandle>;
};

const channel = registerPlugin<OrderChannel>('orders');

export const onOrderEvent = newest<string>((pass) => {
  void isDone(channel.addListener('getOrderData', ({ json }) => pass(json)));
});
