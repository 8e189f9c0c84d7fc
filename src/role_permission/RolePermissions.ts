import { BehaviorSubject, filter, firstValueFrom, map } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
import { News } from '../base/News.ts';
import type { PermissionModule } from '../base/PermissionModule.ts';
import { flag, list, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { SessionRepo } from '../session/SessionRepo.ts';

export type RoleAction = 'read' | 'upsert' | 'delete' | 'reorder';

const PermissionGraphqlEntity = record({
  read: flag,
  upsert: flag,
  delete: flag,
  reorder: flag,
  feature: record({ key: text }),
});
type PermissionData = ReturnType<typeof PermissionGraphqlEntity.fromJson>;

const CampaignUserGraphqlEntity = record({ permissions: list(PermissionGraphqlEntity) });

class RolePermissionGraphQlSource extends GraphQlSource {
  getCampaignUser = this.asks('campaignUser', { campaignId: 'Int!' }, CampaignUserGraphqlEntity);
}

/** What the user's role allows in the current business. Until that is known everything is; the service checks too. */
export class RolePermissions extends LoginSingleton {
  readonly permissions = new BehaviorSubject<readonly PermissionData[]>([]);
  readonly #source = this.login.get(RolePermissionGraphQlSource);
  readonly #news = this.login.get(News);
  /** The id of the business in which they hold. */
  #business = '';
  #hasFailed = false;

  begin() {
    // Others may have given new ones.
    this.#news.invalidated.pipe(filter(({ scope }) => !scope)).subscribe(() => void this.getCampaignUser());
  }

  /** Loads the rights anew. When that fails they stay as they are. */
  async getCampaignUser() {
    this.#hasFailed = false;
    this.#news.stampNow()([this]);
    try {
      const { loadCurrent } = this.login.app.get(SessionRepo);
      const campaignUser = loadCurrent(({ business }) =>
        this.#source.getCampaignUser({}).pipe(map(({ permissions }) => ({ permissions, businessId: business.id }))),
      );
      const { permissions, businessId } = await firstValueFrom(campaignUser);
      this.#business = businessId;
      this.permissions.next(permissions);
    } catch {
      this.#hasFailed = true;
    }
  }

  /** Loads them once more when that has failed. */
  tryAgain = () => {
    if (this.#hasFailed) void this.getCampaignUser();
  };

  /** Loads them once more when that was some minutes ago. */
  refetchExpired = () => {
    if (!this.#hasFailed && this.#news.isExpired(this)) void this.getCampaignUser();
  };

  /**
   * Whether an action is allowed in a module. What belongs to none is, and what is about another business than the
   * current one: the user may have another role there.
   */
  isAllowed(action: RoleAction, module: PermissionModule | undefined, business = this.#business) {
    if (business !== this.#business) return true;
    const decides = ({ feature, [action]: allowed }: PermissionData) => feature.key === module && allowed !== null;
    return this.permissions.value.findLast(decides)?.[action] ?? true;
  }
}
