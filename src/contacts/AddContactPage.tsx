import type { Close } from '../toolkit/Navigator.ts';
import { PlaceholderPage } from '../widget/PlaceholderPage.tsx';

export const AddContactPage = (_props: { close: Close<boolean> }) => <PlaceholderPage title="add_contact" />;
