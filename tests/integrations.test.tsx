/*
 * Checks the forms for integrations: loading and saving an id, what is reported to the analytics,
 * and the explanation for those that have no form. Tests start on the integrations page through
 * openIntegrations, then replace single answers of the service.
 */
import { expect, test } from 'vitest';
import { drop, openHome, refuse, type Setup } from './openApp.tsx';

/**
 * Waits for the campaignUser request before leaving the home page, so that no test starts ahead of
 * it.
 */
async function openIntegrations(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press('Integrations');
  return app;
}

test('a tracking id is not shown before it is loaded, and an emptied one is removed', async () => {
  const { service, events, button, press, field, says, sent } = await openIntegrations();
  // The returned function takes the refusal away again, which lets "Try again" succeed.
  const refusal = service.on('integration', refuse('Not now'));
  await press('Edit Google Analytics 4');
  await says('Error: Not now');
  // With the id unknown, saving an empty field would remove it, so there must be no button for
  // that.
  await expect.element(button('Save')).not.toBeInTheDocument();
  refusal();
  await press('Try again');
  await expect.element(field('Tracking ID')).toHaveValue('G-C0RNERGRDN');
  await field('Tracking ID').fill('');
  await press('Save');
  await expect.element(button('Set up Google Analytics 4')).toBeVisible();
  expect(sent('updateGoogleAnalytics4')).toEqual([{ campaignId: 1, trackingId: '' }]);

  await press('Set up Facebook Pixel');
  await field('Pixel ID').fill(' 1234567 ');
  service.on('integrations', drop()); // what was saved is shown all the same
  await press('Save');
  await expect.element(button('Edit Facebook Pixel')).toBeVisible();
  // String() flattens an event to text, which finds the name wherever it stands in the array.
  const configured = events.filter((event) => String(event).includes('Integration Configured'));
  expect(configured).toMatchObject([
    [{}, {}, { 'Integration Provider': 'google-analytics-4', 'Integration Configured': false }],
    [{}, {}, { 'Integration Provider': 'facebook-pixel', 'Integration Configured': true }],
  ]);
});

test('what the application has no form for is explained, also when the service says that it had', async () => {
  const { events, button, press, says } = await openIntegrations(({ service }) => {
    // Turns the flag to true in the whole answer, to show that the service's word alone doesn't
    // open a form.
    service.on('integrations', async (answer) => {
      const text = await (await answer()).text();
      return new Response(
        text.replaceAll('"isConfigurationAvailableOnMobile":false', '"isConfigurationAvailableOnMobile":true'),
      );
    });
  });
  await press('Set up QuickBooks');
  await says('Not available in the mobile app');
  await press('Learn more');
  await expect.poll(() => events).toContainEqual(['openUrl', 'https://help.castova.example/integrations/quickbooks']);
  await press('Back');
  expect(button(/Salesforce$/).elements()).toEqual([]);
  expect(button(/^(Set up|Edit) /).elements()).toHaveLength(14);
});
