import type { StoreData } from '../store/Store.ts';
import type { AppliedContactFilter } from './CSContact.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { PlaceholderPage } from '../widget/PlaceholderPage.tsx';

export const ContactsPage = (_props: {
  storeData: StoreData;
  appliedContactFilter?: AppliedContactFilter;
  close: Close<boolean>;
}) => <PlaceholderPage title="contacts" />;
