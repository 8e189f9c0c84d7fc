import sorting from '../../assets/images/sorting.svg';
import type { ListMainBloc } from '../base/ListMainBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { useStream } from '../toolkit/streams.ts';
import { IconWidget } from './IconWidget.tsx';
import { ToolbarButton } from './ToolbarButton.tsx';
import { useRolePermission } from './useRolePermission.ts';

/** What lets the user move the rows of a list, and ends that again. */
export function useSorting(main: ListMainBloc<any>) {
  const translate = useTranslate();
  const ifAllowed = useRolePermission();
  const isActive = useStream(main.reorderMode);
  return {
    label: translate('sort_items'),
    icon: <IconWidget src={sorting} />,
    onTap: ifAllowed('reorder', () => main.reorderMode.next(!isActive)),
    isActive,
  };
}

/** Its button, for a list whose page has an app bar of another kind. */
export const SortIconWidget = ({ main }: { main: ListMainBloc<any> }) => <ToolbarButton {...useSorting(main)} />;
