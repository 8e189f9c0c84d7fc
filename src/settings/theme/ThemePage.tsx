import type { StoreData } from '../../store/Store.ts';
import type { Session } from '../../session/SessionRepo.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const ThemePage = (_props: { storeData: StoreData; session: Session; close: Close<boolean> }) => (
  <PlaceholderPage title="theme" />
);
