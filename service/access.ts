import { GraphQLError } from 'graphql';
import type { AccountsData } from './accounts.ts';
import type { Scope } from './Collection.ts';
import type { Context } from './feature.ts';
import type { StoresData } from './stores.ts';
import { may, modules } from './team.ts';

/** Whose token this is, or why it isn't accepted. */
export function identify({ sessions, users }: AccountsData, token = '') {
  const session = sessions.get(token);
  if (!token || (session && session.expiresAt < Date.now())) return { error: 'Token expired' };
  if (!session) return { error: 'Invalid token' };
  const isKnown = users.rows.some(({ id }) => id === session.userId);
  return isKnown ? { userId: session.userId } : { error: 'User not found' };
}

/** The operations that name their business as "id". */
const onBusiness = new Set(['campaign', 'bizSetup', 'upsertCampaign']);

/** The rights for changes whose name doesn't tell their module. */
const rights: Record<string, [action: string, module: string]> = {
  bizSetup: ['upsert', 'CAMPAIGN'],
  upsertStore: ['upsert', 'CAMPAIGN'],
  upsertStoreCharge: ['upsert', 'PRODUCT_CHARGE'],
  deleteStoreCharge: ['delete', 'PRODUCT_CHARGE'],
  reorderStoreCharge: ['reorder', 'PRODUCT_CHARGE'],
  wipeData: ['delete', 'ACCOUNT'],
};

/** The right that a change needs, such as "delete" in the module "CAMPAIGN_MOBILE" for "deleteCampaignMobile". */
function rightFor(operation: string) {
  const words = operation.replaceAll(/[A-Z]/g, '_$&').toUpperCase();
  const found = modules.filter((module) => words.includes(`_${module}`));
  const module = found.toSorted((one, other) => other.length - one.length)[0];
  return rights[operation] ?? (module && [/^(delete|reorder)/.exec(operation)?.[0] ?? 'upsert', module]);
}

/** Refuses every operation on a business or store that isn't the user's, and every change that their role forbids. */
export function checkAccess(
  operation: string,
  isChange: boolean,
  args: Scope & { input?: Scope | null },
  { data, userId }: Context<AccountsData & StoresData>,
) {
  const { id, campaignId = onBusiness.has(operation) ? id : undefined, storeId } = { ...args, ...args.input };
  if (campaignId === undefined) return;
  const member = data.members.rows.find((other) => other.campaignId === campaignId && other.userId === userId);
  if (!member || (storeId != null && !data.stores.in({ campaignId: member.campaignId }).some((s) => s.id === storeId)))
    throw new GraphQLError('You do not have access to this business');
  const right = isChange && rightFor(operation);
  if (right && !may(member, right[1]!, right[0]!)) throw new GraphQLError('Your role does not allow this');
}
