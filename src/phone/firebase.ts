import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import type { FirebasePerformancePlugin } from '@capacitor-firebase/performance';
import { registerPlugin } from '@capacitor/core';
import { isDone } from './isDone.ts';

// The packages' own code would bring a browser side along, which needs the whole library of Firebase.
const FirebaseAnalytics = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');
const FirebasePerformance = registerPlugin<FirebasePerformancePlugin>('FirebasePerformance');

export async function setCurrentScreen(screenName: string, screenClassOverride: string) {
  await isDone(FirebaseAnalytics.setCurrentScreen({ screenName, screenClassOverride }));
}

export async function startTrace(traceName: string) {
  // Of several at the same time under one name, only the first is measured.
  const isMeasured = await isDone(FirebasePerformance.startTrace({ traceName }));
  return () => {
    if (isMeasured) void isDone(FirebasePerformance.stopTrace({ traceName }));
  };
}
