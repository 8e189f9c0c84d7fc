import type { PermissionModule } from '../base/PermissionModule.ts';
import { done, flag, list, mapper, record, text, type Reader } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';

const IntegrationsGraphQlEntity = record({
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
  feature: text as Reader<PermissionModule>,
});

/** An outside service that the store can work with. */
export type Integrations = ReturnType<typeof IntegrationsGraphQlEntity.fromJson>;

/** The services that count visitors, by the routes of their integrations, with how the service calls their ids. */
const trackers = {
  'facebook-pixel': ['updateFacebookPixel', 'pixelId'],
  'google-analytics': ['updateGoogleAnalytics', 'trackingId'],
  'google-analytics-4': ['updateGoogleAnalytics4', 'trackingId'],
} as const;
export type Tracker = keyof typeof trackers;
/** What the store is known by to them. */
export type TrackingIds = { readonly [Route in Tracker]?: string };
export const isTracker = (route: string): route is Tracker => Object.hasOwn(trackers, route);

const google = record({ trackingId: text });
const IntegrationsDetailsEntity = record({
  facebookPixel: record({ pixelId: text }),
  googleAnalytics: google,
  googleAnalytics4: google,
});

export class OtherRepo extends GraphQlSource {
  /** The first 15; nobody is offered more. */
  getIntegrationsList = this.asks(
    'integrations',
    { ...PAGE, page: '= 1' },
    mapper(record({ data: list(IntegrationsGraphQlEntity) }), ({ data }) => data),
  );

  getIntegrationsDetails = this.asks(
    'integration',
    { campaignId: 'Int!' },
    mapper(IntegrationsDetailsEntity, ({ facebookPixel, googleAnalytics, googleAnalytics4 }): TrackingIds => ({
      'facebook-pixel': facebookPixel.pixelId,
      'google-analytics': googleAnalytics.trackingId,
      'google-analytics-4': googleAnalytics4.trackingId,
    })),
  );

  /** An empty id removes the one that is there. */
  updateIntegration = (route: Tracker, id: string) => {
    const [operation, name] = trackers[route];
    return this.mutate(
      `mutation ${operation}($campaignId: Int!, $${name}: String) {
        ${operation}(campaignId: $campaignId, ${name}: $${name}) { ${name} }
      }`,
      { [name]: id },
      mapper(done, (): TrackingIds => ({ [route]: id })),
    );
  };
}
