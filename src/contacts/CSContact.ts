import type { Funnel } from '../crm/funnel/Funnel.ts';
import type { Tag } from '../crm/tag/Tag.ts';

/** A customer, as contacts, orders, tickets and polls know them. */
export type CSContact = { readonly id: string; readonly name: string };

/** What a contact list is narrowed to. */
export type AppliedContactFilter = { readonly funnel?: Funnel; readonly tags?: readonly Tag[] };
