import { FirebaseAnalytics } from '@capacitor-firebase/analytics';
import { FirebasePerformance } from '@capacitor-firebase/performance';
import { isDone } from './isDone.ts';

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
