import { list, mapper, numberText, record, text } from '../base/records.ts';

const GetCampaignUserGraphQlEntity = record({
  id: numberText,
  user: record({ email: text }),
  roles: list(record({ name: text })),
});

/** A member of the business's team. */
export const CampaignUserGraphQlEntityMapper = mapper(GetCampaignUserGraphQlEntity, ({ id, user, roles }) => ({
  id,
  email: user.email,
  roles: roles.map(({ name }) => name),
}));

export type CampaignUser = ReturnType<typeof CampaignUserGraphQlEntityMapper.map>;
