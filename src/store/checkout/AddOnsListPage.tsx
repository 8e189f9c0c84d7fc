import type { LoginModule } from '../../base/AppModule.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddAddOnPage } from './AddAddOnPage.tsx';
import { CheckoutAddonRepo, type CheckoutAddon, type CheckoutAddonsData } from './CheckoutAddonRepo.ts';

type Props = { storeData: StoreData; main: ListMainBloc<object> };

class CheckoutAddonsListBloc extends ListBloc<CheckoutAddonsData, object> {
  constructor(login: LoginModule, { storeData, main }: Props) {
    const store = storeVariables(storeData);
    const { getCheckoutAddonsList, reorderAddon } = login.get(CheckoutAddonRepo);
    super(main, {
      kind: 'CHECKOUT_ADDON',
      load: (request) => getCheckoutAddonsList({ ...store, ...request }),
      reorder: (ids) => reorderAddon({ ...store, ids }),
      perPage: 10,
    });
  }
}

/** What customers can add to their order at the checkout. */
export function AddOnsListPage(props: Props) {
  const { storeData } = props;
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => new CheckoutAddonsListBloc(login, props));

  /** A new add-on is of use only with options. */
  const openEditor = async (edited?: CheckoutAddon) => {
    const addon = await navigate(AddAddOnPage, { storeData, addon: edited });
    if (addon && !edited) void navigate(AddAddOnPage, { storeData, addon, initial: 'options' });
  };
  return (
    <ListView
      bloc={bloc}
      row={({ name, status }, { onEdit }) => (
        <ListRow title={name} detail={<ActiveStatusWidget status={status} />} onTap={onEdit} />
      )}
      opensAlways
      openEditor={(addon) => openEditor(addon)}
      missing={translate('addons')}
      addLabel={translate('add_addon')}
    />
  );
}
