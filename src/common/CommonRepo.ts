import { needed, numberText, pagedRecord, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';

/** The addresses of the help pages about single features. */
const DocumentLinksGraphQlEntity = record({
  productHiddenOnStore: text,
  myBiz: text,
  crm: text,
  store: text,
  other: text,
  sitemap: text,
  credits: text,
});
export type DocumentLink = ReturnType<typeof DocumentLinksGraphQlEntity.fromJson>;

/** The newest version of the application that there is. */
const VersionGraphQlEntity = record({ android: text });

/** A form of address, such as "Dr." */
export const SalutationGraphQlEntity = record({ id: numberText, label: text });

/** What several features ask the service for. */
export class CommonRepo extends GraphQlSource {
  getDocumentLink = this.asks('documentLinks', {}, needed(DocumentLinksGraphQlEntity));
  getAppVersion = this.asks('versions', {}, needed(VersionGraphQlEntity));
  getSalutations = this.asks('salutation', {}, pagedRecord(SalutationGraphQlEntity));
}
