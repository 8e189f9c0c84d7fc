import FilterList from '@mui/icons-material/FilterList';
import type { ReactNode } from 'react';
import { isInForce, type ListMainBloc } from '../base/ListMainBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useStream } from '../toolkit/streams.ts';
import type { FilterProps } from './FilterBottomSheet.tsx';
import { ToolbarButton } from './ToolbarButton.tsx';

/** The sheet in which the user changes a filter. */
export type FilterPage<Filter> = (props: FilterProps<Filter>) => ReactNode;

type Props<Filter extends object> = {
  main: ListMainBloc<Filter>;
  filterPage: FilterPage<Filter>;
  isHidden?: boolean;
};

/** The app bar's button for the filter of a list. It has a mark while anything is chosen. */
export function FilterButton<Filter extends object>({ main, filterPage, isHidden }: Props<Filter>) {
  const { translate, showBottomSheet } = useBaseState();
  const { filters } = useStream(main.sought);
  const choose = async () => {
    const chosen: Filter | undefined = await showBottomSheet(filterPage, { filter: filters, noFilter: main.noFilter });
    if (chosen) main.applyFilter(chosen);
  };
  return (
    <ToolbarButton
      label={translate('filter')}
      icon={<FilterList />}
      onTap={() => void choose()}
      isActive={isInForce(filters, main.noFilter)}
      isHidden={isHidden}
    />
  );
}
