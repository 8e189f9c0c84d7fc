/** Everything that the service can do; a further feature is one more line. */
export * as accounts from './accounts.ts';
export * as businesses from './businesses.ts';
export * as charges from './charges.ts';
export * as contacts from './contacts.ts';
export * as coupons from './coupons.ts';
export * as funnels from './funnels.ts';
export * as lookups from './lookups.ts';
export * as media from './media.ts';
export * as numbers from './numbers.ts';
export * as passwords from './passwords.ts';
export * as places from './places.ts';
export * as profile from './profile.ts';
export * as reminders from './reminders.ts';
export * as shipping from './shipping.ts';
export * as stores from './stores.ts';
export * as tags from './tags.ts';
export * as team from './team.ts';
