/*
 * Lets the user search a store's customers and pick one, which becomes the result of the page. A
 * ListBloc loads them through CustomerRepo, and ListPage shows each as a contact row.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { CSContact } from '../../common/CSContact.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { soughtNumber } from '../../toolkit/numbers.ts';
import { ContactItemWidget } from '../../widget/ContactItemWidget.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CustomerRepo } from './CustomerRepo.ts';

/** Lets the user choose one of those who have bought something in the store. */
export function CustomersPage({ storeData, close }: { storeData: StoreData; close: Close<CSContact> }) {
  const { translate } = useBaseState({ name: 'customers', className: 'Customers' });
  const bloc = useBloc((login) => {
    const { getStoreCustomers } = login.get(CustomerRepo);
    return new ListBloc(login, {
      kind: 'CONTACT',
      // The search is taken out of the request so that it can pass through soughtNumber first; the
      // paging goes on unchanged.
      load: ({ search, ...page }) =>
        getStoreCustomers({ ...storeVariables(storeData), ...page, search: soughtNumber(search) }),
    });
  });
  // Close serves as the open action, so opening a customer ends the page with that contact instead
  // of leading to another page.
  return (
    <ListPage
      title={translate('customers')}
      bloc={bloc}
      row={(customer, { onTap }) => <ContactItemWidget contact={customer} onTap={onTap} />}
      open={close}
      empty={translate('no_contacts_available')}
      notFound="no_contacts_available"
    />
  );
}
