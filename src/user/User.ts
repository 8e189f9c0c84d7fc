import { flag, list, numberText, record, text } from '../base/records.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper, type Business } from '../business/Business.ts';
import { StoreGraphQlEntity, type Store } from '../store/Store.ts';

const fields = { id: numberText, uuid: text, name: text, email: text, verifiedAt: text, registrationAt: text };

/** The user as every answer has it. */
export const UserGraphQlEntity = record(fields);

/** The signed-in user. The times are seconds since 1970, as text; `verifiedAt` is empty until the address is verified. */
export type User = ReturnType<typeof UserGraphQlEntity.fromJson>;

const CampaignGraphQlEntity = record({ ...BusinessGraphQlEntity.fields, stores: list(StoreGraphQlEntity) });

export const UserFullDataGraphQlEntity = record({
  ...fields,
  isKorrin: flag,
  campaigns: list(CampaignGraphQlEntity),
});

/** The signed-in user with the current business and its stores. */
export type UserFullData = {
  readonly user: User & { readonly isKorrin: boolean };
  readonly business: Business;
  readonly stores: readonly Store[];
};

/** The user's data as they concern one business, by default the first; nothing when the user doesn't belong to it. */
export function userFullData(
  { campaigns, isKorrin, ...user }: ReturnType<typeof UserFullDataGraphQlEntity.fromJson>,
  businessId: string,
): UserFullData | undefined {
  const campaign = campaigns.find(({ id }) => !businessId || id === businessId);
  return (
    campaign && {
      user: { ...user, isKorrin: isKorrin === true },
      business: BusinessGraphQlEntityMapper.map(campaign),
      stores: campaign.stores,
    }
  );
}
