/*
 * Joins two answers, the items of a store and the ids that one product has, into rows with a
 * switch. `AssignmentBloc` loads both and marks each item with `isAssigned`; a switch hands the
 * wanted value to `assigning`, which is shared under a name, and what was saved flows back into
 * the list. `AssignmentList` reports the outcome of changes in one place for all its rows.
 */
import type { ReactNode } from 'react';
import { forkJoin, map, type Observable } from 'rxjs';
import type { TextKey } from '../../../base/AppLocalizations.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import type { Identified, ListRequest } from '../../../base/ListRequest.ts';
import type { Paged } from '../../../base/records.ts';
import { SharedSwitches } from '../../../base/SharedSwitches.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useSwitched } from '../../../base/useSwitched.ts';
import { useUiState } from '../../../base/useUiState.ts';
import { ListRow } from '../../../widget/ListRow.tsx';
import { ListView } from '../../../widget/ListView.tsx';
import { CustomSwitch } from '../../../widget/toggles.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import { switchTo } from './switchTo.ts';

type Assigned<Item> = Item & { readonly isAssigned: boolean };

type Operations<Item> = {
  /** Tells these switches of this product from all others. */
  name: string;
  getItems: (request: ListRequest<object>) => Observable<Paged<Item>>;
  /** The ids of those that the product has. */
  getAssigned: () => Observable<readonly string[]>;
  /**
   * Takes only an id and no wanted value, so the current state has to be known before it is
   * called.
   */
  toggle: (id: string) => Observable<unknown>;
};

/** What a store has for its products, such as badges, and whether one product has it. */
export class AssignmentBloc<Item extends Identified> extends ListBloc<Assigned<Item>, object> {
  readonly assigning;

  constructor(login: LoginModule, { name, getItems, getAssigned, toggle }: Operations<Item>) {
    // The first function asks afresh whether the product already is as wanted, the second makes
    // the change. If the product has `a` and `b`, wanting `b` on compares true with true, so it
    // already fits; wanting `c` on compares false with true, so it doesn't.
    const assign = ({ id, isAssigned }: Assigned<Item>) =>
      switchTo(
        () => getAssigned().pipe(map((ids) => ids.includes(id) === isAssigned)),
        () => toggle(id),
      );
    const assigning = login.get(SharedSwitches).of(name, assign);
    super(login, {
      load: (request: ListRequest<object>) =>
        forkJoin([getItems(request), getAssigned()]).pipe(
          map(([page, ids]) => ({
            ...page,
            items: page.items.map((item) => ({ ...item, isAssigned: ids.includes(item.id) })),
          })),
        ),
    });
    this.assigning = assigning;
    // Copies a saved switch into the loaded row, which would otherwise keep the value from the
    // last load.
    this.listen(assigning.saved, (item) => this.change(item.id, item));
  }
}

type Props<Item extends Identified> = {
  bloc: AssignmentBloc<Item>;
  texts: (item: Item) => { title: ReactNode; subtitle?: string };
  openEditor: () => unknown;
  missing: string;
  addLabel: string;
  /** What is said after a change. */
  success: TextKey;
};

/** The rows of such a list, each with a switch. */
export function AssignmentList<Item extends Identified & { readonly name: string }>(props: Props<Item>) {
  const { bloc, texts, success, ...list } = props;
  const { translate, showSnackBar } = useBaseState();
  const onCompleted = () => showSnackBar(translate(success));
  // Listens here rather than in the rows, so one change gives one message and not one for each
  // switch on display.
  useUiState(bloc.assigning.states, onCompleted, undefined, 'common_text_generic_update_failed');
  return (
    <ListView
      {...list}
      bloc={bloc}
      row={(item) => <ListRow {...texts(item)} detail={<AssignmentSwitch item={item} bloc={bloc} />} />}
    />
  );
}

type SwitchProps<Item extends Identified> = { item: Assigned<Item>; bloc: AssignmentBloc<Item> };

function AssignmentSwitch<Item extends Identified & { readonly name: string }>({ item, bloc }: SwitchProps<Item>) {
  const ifAllowed = useRolePermission();
  // The switch shows the value from `assigning` combined with the row, not the loaded row alone.
  const { isAssigned, name } = useSwitched(bloc.assigning, item);
  // The cast is needed because TypeScript can't check a literal against a `Partial` of a type that
  // is still generic.
  const change = (isOn: boolean) => bloc.assigning.change(item, { isAssigned: isOn } as Partial<Assigned<Item>>);
  return (
    <CustomSwitch value={isAssigned} label={name} onToggle={(isOn) => ifAllowed('upsert', () => change(isOn))()} />
  );
}
