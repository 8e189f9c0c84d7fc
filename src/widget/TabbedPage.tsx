import type { ComponentProps, ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { ScreenData } from '../base/RouteAwareAnalytics.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { PageTabs } from '../toolkit/PageTabs.tsx';
import { DravikAppBar } from './DravikAppBar.tsx';
import { PermissionWiseWidget } from './PermissionWiseWidget.tsx';

type TabOf = {
  label: TextKey;
  /** Under this name the tab is reported, and its module decides what the user may see and do in it. */
  screen: ScreenData;
  page: ReactNode;
  /** What stands in the app bar while the tab is open. */
  actions?: ReactNode;
};

type Props = Pick<ComponentProps<typeof PageTabs>, 'maySend' | 'isPinned' | 'isScrollable'> & {
  /** Besides a name it may be a search field. */
  title: TextKey | { readonly text: ReactNode };
  tabs: readonly TabOf[];
  /** The tab that is open at first. */
  initial?: TextKey;
  /** Stands under the title, above the tabs. */
  children?: ReactNode;
  onBack?: () => void;
};

/** A page of tabs, each with its own rights. */
export function TabbedPage(props: Props) {
  const { title, tabs, children, onBack, isScrollable = tabs.length > 3, ...rest } = props;
  const translate = useTranslate();
  const heading = typeof title === 'string' ? translate(title) : title.text;
  const header = (actions: ReactNode) => (
    <>
      <DravikAppBar title={heading} onBack={onBack} actions={actions} line={false} />
      {children}
    </>
  );
  return (
    <PageTabs
      {...rest}
      isScrollable={isScrollable}
      header={header}
      tabs={tabs.map(({ label, screen, page, actions }) => ({
        id: label,
        label: translate(label),
        page: <TabPage screen={screen}>{page}</TabPage>,
        actions,
      }))}
    />
  );
}

function TabPage({ screen, children }: { screen: ScreenData; children: ReactNode }) {
  useBaseState(screen);
  return <PermissionWiseWidget module={screen.module}>{children}</PermissionWiseWidget>;
}
