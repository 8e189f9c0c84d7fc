import { Capacitor } from '@capacitor/core';
import { Badge } from '@capawesome/capacitor-badge';
import { isDone } from './isDone.ts';

export async function setBadge(count: number) {
  if (Capacitor.isNativePlatform()) await isDone(Badge.set({ count }));
}
