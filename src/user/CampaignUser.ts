import { list, mapper, record, text } from '../base/records.ts';

const GetCampaignUserGraphQlEntity = record({
  user: record({ email: text }),
  roles: list(record({ name: text })),
});

/** A member of the business's team, whom the service tells apart only by the email address. */
export const CampaignUserGraphQlEntityMapper = mapper(GetCampaignUserGraphQlEntity, ({ user, roles }) => ({
  id: user.email || crypto.randomUUID(),
  email: user.email,
  roles: roles.map(({ name }) => name),
}));

export type CampaignUser = ReturnType<typeof CampaignUserGraphQlEntityMapper.map>;
