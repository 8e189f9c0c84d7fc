import { useBaseState } from '../base/BaseState.ts';
import type { TextKey } from '../base/AppLocalizations.ts';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** Stands for a page that isn't built yet. */
export function PlaceholderPage({ title }: { title: TextKey }) {
  const { translate } = useBaseState();
  return <DravikAppBar title={translate(title)} />;
}
