/*
 * Shows a store's badges in a list that can be searched, filtered by status and reordered. The
 * bloc joins the list to the repo, and its main bloc holds the filter that BadgeFilterPage edits.
 * A tap on a row opens the editor in a bottom sheet with that badge; the add button opens the same
 * sheet without one.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { ColorMark } from '../../widget/BadgeColor.tsx';
import { ChipsField } from '../../widget/ChipsField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { CustomToggleButton } from '../../widget/toggles.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddBadgePage } from './AddBadgePage.tsx';
import { BadgesRepo } from './BadgesRepo.ts';
import type { AppliedBadgeFilter } from './StoreBadges.ts';

/**
 * The chips' names are the very status values that are sent and that pick the colour from COLORS,
 * so a new status needs an entry in both places.
 */
const BadgeFilterPage = (props: FilterProps<AppliedBadgeFilter>) => (
  <FilterSheet {...props}>
    {(form) => (
      <ChipsField form={form} name="status" label="status" items={['active', 'inactive'] as const}>
        {(status, chip) => <CustomToggleButton {...chip} title={firstCapital(status)} selectedColor={COLORS[status]} />}
      </ChipsField>
    )}
  </FilterSheet>
);
/**
 * May stand below the component, since it is read when a chip is rendered and by then the module
 * has run to its end.
 */
const COLORS = { active: 'var(--success)', inactive: 'var(--accent)' };

/** The badges of a store. */
export function BadgesPage({ storeData }: { storeData: StoreData }) {
  const { translate, showBottomSheet } = useBaseState({
    name: 'biz-badge-page',
    className: 'BizBadges',
    module: 'BADGE',
  });
  // The list request has no variable for the store, so getBadges is passed on as it is, whereas
  // reordering needs the store variables merged with the new order.
  const bloc = useBloc((login) => {
    const { getBadges, reorderBadge } = login.get(BadgesRepo);
    // The filter starts with an empty status, which matches neither of the two chips.
    return new ListBloc(login, {
      main: new ListMainBloc<AppliedBadgeFilter>({ status: '' }, { searchEndsFilter: true }),
      kind: 'BADGE',
      load: getBadges,
      reorder: (order) => reorderBadge({ ...storeVariables(storeData), ...order }),
    });
  });
  return (
    <ListPage
      title={translate('badges')}
      filterPage={BadgeFilterPage}
      bloc={bloc}
      row={({ name, color, status }, { onEdit }) => (
        <ListRow
          leading={<ColorMark color={color} />}
          title={name}
          detail={<ActiveStatusWidget status={status} />}
          onTap={onEdit}
        />
      )}
      openEditor={(badge) => showBottomSheet(AddBadgePage, { badge, storeData })}
      missing={translate('badges')}
      addLabel={translate('add_badge')}
      opensAlways
    />
  );
}
