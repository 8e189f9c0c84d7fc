import { Preferences } from '@capacitor/preferences';

export const get = async (key: string) => (await Preferences.get({ key })).value;

export const set = (key: string, value: string) => Preferences.set({ key, value });

export const remove = (key: string) => Preferences.remove({ key });

export const keys = async () => (await Preferences.keys()).keys;
