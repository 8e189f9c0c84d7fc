import { GraphQLError } from 'graphql';
import type { Scope } from './Collection.ts';
import type { Context, Data, Feature } from './feature.ts';
import { may } from './features/team.ts';

/** Whose token this is, or why it isn't accepted. */
export function identify({ sessions, users }: Data, token = '') {
  const session = sessions.get(token);
  if (!token || (session && session.expiresAt < Date.now())) return { error: 'Token expired' };
  if (!session) return { error: 'Invalid token' };
  const isKnown = users.rows.some(({ id }) => id === session.userId);
  return isKnown ? { userId: session.userId } : { error: 'User not found' };
}

const actionOf = (operation: string) =>
  /^(delete|move|wipe)/.test(operation) ? 'delete' : operation.startsWith('reorder') ? 'reorder' : 'upsert';

/** Refuses every operation on a business or store that isn't the user's, and every change that their role forbids. */
export function checkAccess(
  operation: string,
  { rights = {}, businessOf = {} }: Pick<Feature, 'rights' | 'businessOf'>,
  args: Scope & { input?: Scope | null },
  context: Context,
) {
  const { data, userId } = context;
  const find = businessOf[operation];
  const { campaignId: given, storeId } = { ...args, ...args.input };
  const campaignId = given ?? (find && (find(args as never, context) ?? null));
  if (campaignId === undefined) return;
  const member = data.members.rows.find((other) => other.campaignId === campaignId && other.userId === userId);
  if (!member || (storeId != null && !data.stores.in({ campaignId: member.campaignId }).some((s) => s.id === storeId)))
    throw new GraphQLError('You do not have access to this business');
  const right = rights[operation];
  const module = typeof right === 'function' ? right(args as never, context) : right;
  if (module && module !== 'none' && !may(member, module, actionOf(operation)))
    throw new GraphQLError('Your role does not allow this');
}
