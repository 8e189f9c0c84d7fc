import { useTranslate } from '../../base/AppLocalizations.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc, notArchived, type ArchiveFilter } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import type { StoreData } from '../../store/Store.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useBack } from '../../toolkit/NavigatorView.tsx';
import { ColorMark } from '../../widget/BadgeColor.tsx';
import { ArchiveFilterSheet } from '../../widget/FilterBottomSheet.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import type { RowActions } from '../../widget/ListView.tsx';
import { AddFunnelPage } from './AddFunnelPage.tsx';
import type { Funnel } from './Funnel.ts';
import { FunnelRepo } from './FunnelRepo.ts';

class FunnelsBloc extends ListBloc<Funnel, ArchiveFilter> {
  constructor(login: LoginModule) {
    const funnels = login.get(FunnelRepo);
    super(new ListMainBloc(notArchived), {
      kind: 'FUNNEL',
      load: funnels.getFunnels,
      reorder: (ids) => funnels.reorderFunnel({ ids }),
    });
  }
}

/** The funnels of the business, each opening its contacts. Closes with true when there are none. */
export function FunnelPage({ storeData, close }: { storeData: StoreData; close: Close<boolean> }) {
  const { translate, navigate, navigateNamed } = useBaseState(ScreenConstants.FUNNEL_PAGE);
  const bloc = useBloc((login) => new FunnelsBloc(login));
  useBack(() => close(!bloc.state.value.hasData));
  const openContacts = async ({ id }: Funnel) => {
    await navigateNamed('/contacts', { storeData, appliedContactFilter: { funnelId: id } });
  };
  return (
    <ListPage
      title={translate('funnels')}
      filterPage={ArchiveFilterSheet}
      bloc={bloc}
      row={(funnel, actions) => <FunnelListItemWidget funnel={funnel} {...actions} />}
      open={openContacts}
      openEditor={(funnel) => navigate(AddFunnelPage, { funnel })}
      missing={translate('funnels')}
      addLabel={translate('add_funnel')}
    />
  );
}

function FunnelListItemWidget({ funnel, ...actions }: { funnel: Funnel } & RowActions) {
  const translate = useTranslate();
  return (
    <ListRow
      leading={<ColorMark color={funnel.color} />}
      title={funnel.name}
      subtitle={translate(Number(funnel.contactCount) > 1 ? 'contacts' : 'contact')}
      {...actions}
    />
  );
}
