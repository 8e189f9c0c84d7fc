/*
 * Lets signed-in users manage their own account and devices, and empty or delete a business. Who
 * is acting comes from the userId of the context, not from the arguments. Deleting an account
 * builds on the same wipe as wipeData and then removes what wipe spares: the memberships, the
 * business and the user.
 */
import { GraphQLError } from 'graphql';
import { checkPassword } from './accounts.ts';
import { Collection, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import type { Member } from './team.ts';

type Device = Row & { userId: number; onesignalPlayerId: string; deviceType: string; deviceVersion: string };

export const typeDefs = /* GraphQL */ `
  type UpdatedUser {
    id: ID!
    name: String
    email: String
    uuid: String
    verifiedAt: String
  }
  type Device {
    id: ID!
  }
  input UserInput {
    name: String
    currentPassword: String
    password: String
  }
  input DeviceInput {
    onesignalPlayerId: String!
    deviceType: String!
    deviceVersion: String!
  }
  type TeamUser {
    id: ID!
    name: String
    email: String
  }
  extend type CampaignUser {
    user: TeamUser!
  }
  extend type Query {
    user(id: Int!, campaignId: Int): User!
  }
  extend type Mutation {
    updateUser(campaignId: Int!, input: UserInput!): UpdatedUser!
    upsertUserDevice(input: DeviceInput!): Device!
    deleteUserDevice(onesignalPlayerId: String!): Boolean
    deleteAccount(campaignId: Int!): Boolean
    wipeData(campaignId: Int!): Boolean
  }
`;

export const createData = () => ({ devices: new Collection<Device>([]) });

declare module '../feature.ts' {
  // Derived from createData, so the type follows when a list is added there.
  interface Data extends ReturnType<typeof createData> {}
}

type Business = { campaignId: number };

/** Empties every list of a business but that of its team. */
function wipe(data: Data, { campaignId }: Business) {
  // Goes through whatever the features have put into data, so a new Collection is included without
  // being named here. Values that aren't Collections are skipped.
  for (const list of Object.values(data))
    if (list instanceof Collection && list !== data.members) list.wipe(campaignId);
}

export const operations = {
  user: ({ id }: { id: number }, { data, userId }: Context) => {
    if (id !== userId) throw new GraphQLError('You may only see your own account');
    return data.users.find({ id });
  },
  updateUser: (
    { input }: { input: { name?: string; currentPassword?: string; password?: string } },
    { data, userId }: Context,
  ) => {
    const user = data.users.find({ id: userId });
    // Only a missing name falls back to the old one. An empty one is kept and fails the next
    // check.
    const name = input.name ?? user.name;
    if (!name.trim()) throw invalid({ name: 'The name is required.' });
    // Both password checks come before anything is assigned, so a refused password leaves the name
    // unchanged too.
    if (input.password != null) {
      if (input.currentPassword !== user.password) throw invalid({ currentPassword: 'The current password is wrong.' });
      checkPassword(input.password);
    }
    return Object.assign(user, { name, password: input.password ?? user.password });
  },
  upsertUserDevice: ({ input }: { input: Omit<Device, 'id' | 'userId'> }, { data, userId }: Context) => {
    // The search ignores the user, so a device that changes hands keeps its row and gets the new
    // userId. For an unknown device the id is undefined.
    const known = data.devices.rows.find((device) => device.onesignalPlayerId === input.onesignalPlayerId);
    return data.devices.save({ ...input, userId, id: known?.id });
  },
  deleteUserDevice: ({ onesignalPlayerId }: { onesignalPlayerId: string }, { data, userId }: Context) => {
    // A row goes only if both the device and the user match. If none does, nothing changes and the
    // answer is still true.
    const isOther = (device: Device) => device.onesignalPlayerId !== onesignalPlayerId || device.userId !== userId;
    data.devices.rows = data.devices.rows.filter(isOther);
    return true;
  },
  wipeData: (business: Business, { data }: Context) => {
    wipe(data, business);
    return true;
  },
  deleteAccount: (business: Business, { data, userId }: Context) => {
    wipe(data, business);
    // Keeps only rows that belong to neither this user nor this business. When user 7 deletes
    // business 1, the memberships of user 8 in business 1 and of user 7 in business 2 go, while
    // that of user 8 in business 2 stays.
    data.members.rows = data.members.rows.filter(
      (member) => member.userId !== userId && member.campaignId !== business.campaignId,
    );
    data.businesses.delete({ id: business.campaignId });
    return data.users.delete({ id: userId });
  },
};

export const rights = {
  updateUser: 'none',
  upsertUserDevice: 'none',
  deleteUserDevice: 'none',
  deleteAccount: 'ACCOUNT',
  wipeData: 'ACCOUNT',
};

export const fields = {
  CampaignUser: { user: ({ userId }: Member, _: unknown, { data }: Context) => data.users.find({ id: userId }) },
};
