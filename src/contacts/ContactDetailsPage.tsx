import type { StoreData } from '../store/Store.ts';
import type { CSContact } from './CSContact.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { PlaceholderPage } from '../widget/PlaceholderPage.tsx';

export const ContactDetailsPage = (_props: { storeData: StoreData; contact: CSContact; close: Close<boolean> }) => (
  <PlaceholderPage title="contact" />
);
