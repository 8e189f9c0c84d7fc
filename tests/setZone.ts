import { onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

/** Takes the phone to another time zone until the test has ended. */
export async function setZone(zone: string) {
  const override = async (timezoneId: string) => {
    await cdp().send('Emulation.setTimezoneOverride', { timezoneId });
  };
  onTestFinished(() => override(''));
  await override(zone);
}
