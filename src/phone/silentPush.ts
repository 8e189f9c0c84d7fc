/*
 * Fills the push interface without a push service: the calls do nothing and the player id is null,
 * while the four listeners are built on named sources from `fromWindow`, wrapped in `newest`.
 */
import { fromWindow, newest } from './newest.ts';
import type { PushData, Tags } from './Phone.ts';

export const start = async (_appId: string) => {};
export const login = async (_userId: string, _email: string) => {};
export const logout = async () => {};
export const sendTags = async (_tags: Tags) => {};
export const playerId = async () => null;

export const onPlayerId = newest(fromWindow<string>('castova-player'));
export const onReceived = newest(fromWindow<PushData>('castova-received'));
export const onOpened = newest(fromWindow<PushData>('castova-opened'));
export const onMessageClicked = newest(fromWindow<string>('castova-message'));
