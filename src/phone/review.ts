import { Capacitor } from '@capacitor/core';
import { AppReview } from '@capawesome/capacitor-app-review';
import { isDone } from './isDone.ts';

const onDevice = Capacitor.isNativePlatform();

export const reviewStore = async () => onDevice && isDone(AppReview.requestReview());

export const openStoreListing = async () => onDevice && isDone(AppReview.openAppStore());
