import { firstValueFrom } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { CommonRepo, type DocumentLink } from './CommonRepo.ts';

/** Where the help about each feature stands. Until the service has told, that is a page of the product's web site. */
export class DocumentLinks extends LoginSingleton {
  #links?: DocumentLink;

  async getDocumentLink() {
    try {
      this.#links = await firstValueFrom(this.login.get(CommonRepo).getDocumentLink({}));
    } catch {}
  }

  addressOf = (page: keyof DocumentLink) => this.#links?.[page] || `${this.login.app.config.webSiteUrl}help/${page}`;
}
