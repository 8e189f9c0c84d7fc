/*
 * Shows the funnels in the general list page. ListBloc gets the requests for loading and
 * reordering from FunnelRepo, and the page adds what is special to funnels: the row, the editor
 * and where a tap leads.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc, notArchived } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { StoreData } from '../../store/Store.ts';
import { ColorMark } from '../../widget/BadgeColor.tsx';
import { ArchiveFilterSheet } from '../../widget/FilterBottomSheet.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import type { RowActions } from '../../widget/ListView.tsx';
import { AddFunnelPage } from './AddFunnelPage.tsx';
import type { Funnel } from './Funnel.ts';
import { FunnelRepo } from './FunnelRepo.ts';

/** The funnels of the business, each opening its contacts. */
export function FunnelPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate, navigateNamed } = useBaseState(ScreenConstants.FUNNEL_PAGE);
  // The list starts with notArchived as its main part, and the sheet given as filterPage below is
  // the counterpart for the user. The archived filter that getFunnels takes is what they come down
  // to.
  const bloc = useBloc((login) => {
    const funnels = login.get(FunnelRepo);
    return new ListBloc(login, {
      main: new ListMainBloc(notArchived),
      kind: 'FUNNEL',
      load: funnels.getFunnels,
      reorder: funnels.reorderFunnel,
    });
  });
  // A tap opens the contacts with this funnel's id as the filter already applied. The editor gets
  // the funnel as it stands in the list, and without one AddFunnelPage adds a new one.
  return (
    <ListPage
      title={translate('funnels')}
      filterPage={ArchiveFilterSheet}
      bloc={bloc}
      row={(funnel, actions) => <FunnelListItemWidget funnel={funnel} {...actions} />}
      open={({ id }) => void navigateNamed('/contacts', { storeData, appliedContactFilter: { funnelId: id } })}
      openEditor={(funnel) => navigate(AddFunnelPage, { funnel })}
      missing={translate('funnels')}
      addLabel={translate('add_funnel')}
    />
  );
}

/**
 * Everything but the funnel is passed on to ListRow untouched, so actions that ListPage provides
 * need no mention here.
 */
function FunnelListItemWidget({ funnel, ...actions }: { funnel: Funnel } & RowActions) {
  const translate = useTranslate();
  // The count is text and is made a number to choose the word: "2" gives 'contacts', while "1" and
  // "0" give 'contact'. A missing count isn't above 1 either, so it also gives the singular.
  return (
    <ListRow
      leading={<ColorMark color={funnel.color} />}
      title={funnel.name}
      subtitle={translate(Number(funnel.contactCount) > 1 ? 'contacts' : 'contact')}
      {...actions}
    />
  );
}
