/*
 * Lists the ticket priorities from least to most urgent, each joining a string id to a text key
 * and a color.
 */
import type { TextKey } from '../base/AppLocalizations.ts';

/** How urgent a ticket is. */
export type Priority = { readonly id: string; readonly name: TextKey; readonly color: string };

export const ticketPriorityList: readonly Priority[] = [
  { id: '1', name: 'low', color: '#607D8B' },
  { id: '2', name: 'medium', color: '#304FFE' },
  { id: '3', name: 'high', color: '#FF9800' },
  { id: '4', name: 'urgent', color: '#F44336' },
];
