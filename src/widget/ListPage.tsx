import type { Identified } from '../base/ListRequest.ts';
import { ListAppBar, type ListAppBarProps } from './ListAppBar.tsx';
import { ListView, type ListViewProps } from './ListView.tsx';

/** A page that is a list: its app bar and its rows. */
export const ListPage = <Item extends Identified, Filter extends object>(
  props: ListAppBarProps<Filter> & ListViewProps<Item, Filter>,
) => (
  <>
    <ListAppBar {...props} main={props.bloc.main} list={props.bloc} />
    <ListView {...props} />
  </>
);
