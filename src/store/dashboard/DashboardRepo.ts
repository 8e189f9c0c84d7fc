import { LoginSingleton } from '../../base/AppModule.ts';
import { record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';

class DashboardGraphQlSource extends GraphQlSource {
  getAppVersionUpdate = (version: string) =>
    this.query(
      `query appVersionUpdateType($os: String, $version: String) {
        appVersionUpdateType(os: $os, version: $version) { type }
      }`,
      { os: 'android', version },
      record({ type: text }),
    );
}

/** What the service knows about the store and the application as a whole. */
export class DashboardRepo extends LoginSingleton {
  /** Tells the service which version is in use. */
  getAppVersionUpdate = this.login.get(DashboardGraphQlSource).getAppVersionUpdate;
}
