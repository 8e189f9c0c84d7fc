import { onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

const override = async (timezoneId: string) => {
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId });
};

/** Takes the browser to another time zone until the test has ended. */
export function setTimeZone(timezoneId: string) {
  onTestFinished(() => override(''));
  return override(timezoneId);
}
