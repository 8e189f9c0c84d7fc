import { GraphQlClient } from './GraphQlClient.ts';

/** The endpoint for what can be done without a login. */
export class AppOpenGraphQlClient extends GraphQlClient {
  protected readonly url = this.app.config.openGraphQlUrl;

  protected offlineText() {
    return 'Connectivity issue, Please try again.';
  }
}
