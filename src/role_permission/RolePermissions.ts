import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { LoginSingleton } from '../base/AppModule.ts';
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

  /** Loads the rights anew. When that fails they stay as they are. */
  async getCampaignUser() {
    try {
      const campaignUser = this.login.app.get(SessionRepo).loadCurrent(() => this.#source.getCampaignUser({}));
      this.permissions.next((await firstValueFrom(campaignUser)).permissions);
    } catch {}
  }

  /** Whether an action is allowed in a module. What belongs to none is. */
  isAllowed(action: RoleAction, module: string | undefined) {
    const decides = ({ feature, [action]: allowed }: PermissionData) => feature.key === module && allowed !== null;
    return this.permissions.value.findLast(decides)?.[action] ?? true;
  }
}
