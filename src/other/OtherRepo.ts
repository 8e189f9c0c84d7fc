import { uiStatesOf } from '../base/BaseUiState.ts';
import { flag, list, mapper, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';

export const IntegrationsGraphQlEntity = record({
  id: text,
  name: text,
  /** Which form of the application sets it up, if one does. */
  route: text,
  logoUrl: text,
  desc: text,
  isConfigured: flag,
  isConfigurationAvailableOnMobile: flag,
  documentation: text,
  status: text,
  /** The module whose right it takes to set it up. */
  feature: text,
});

/** An outside service that the store can work with. */
export type Integrations = ReturnType<typeof IntegrationsGraphQlEntity.fromJson>;

const tracker = record({ trackingId: text });
const IntegrationsDetailsEntity = record({
  facebookPixel: record({ pixelId: text }),
  googleAnalytics: tracker,
  googleAnalytics4: tracker,
});

/** What the store is known by to the services that count its visitors. */
export type IntegrationsDetails = ReturnType<typeof IntegrationsDetailsEntity.fromJson>;

const TRACKER = { campaignId: 'Int!', trackingId: 'String' } as const;

export class OtherRepo extends GraphQlSource {
  /** The first 15; nobody is offered more. */
  getIntegrationsList = this.asks(
    'integrations',
    { ...PAGE, page: '= 1' },
    mapper(record({ data: list(IntegrationsGraphQlEntity) }), ({ data }) => data),
  );
  getIntegrationsDetails = this.asks('integration', { campaignId: 'Int!' }, IntegrationsDetailsEntity);

  /** An empty id removes the one that is there. */
  updateFacebookPixel = this.sends(
    'updateFacebookPixel',
    { campaignId: 'Int!', pixelId: 'String' },
    IntegrationsDetailsEntity.fields.facebookPixel,
  );
  updateGoogleAnalytics = this.sends('updateGoogleAnalytics', TRACKER, tracker);
  updateGoogleAnalytics4 = this.sends('updateGoogleAnalytics4', TRACKER, tracker);
}

export class IntegrationsUiStateManager extends uiStatesOf(OtherRepo) {}
