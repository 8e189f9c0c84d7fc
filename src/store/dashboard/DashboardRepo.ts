import { record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';

/** What the service knows about the store and the application as a whole. */
export class DashboardRepo extends GraphQlSource {
  /** Tells the service which version is in use. */
  getAppVersionUpdate = this.asks('appVersionUpdateType', { os: 'String', version: 'String' }, record({ type: text }));
}
