/*
 * Builds a tab for each entry of tagKinds, in the order of that object, with a TagPage in it. The
 * app bar and the pages get the same ListMainBloc, which is how a search made above reaches the
 * lists below.
 */
import { useState } from 'react';
import { ListMainBloc, notArchived } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import type { StoreData } from '../../store/Store.ts';
import { PageTabs } from '../../toolkit/PageTabs.tsx';
import { ArchiveFilterSheet } from '../../widget/FilterBottomSheet.tsx';
import { ListAppBar } from '../../widget/ListAppBar.tsx';
import { tagKinds } from './Tag.ts';
import { TagPage } from './TagPage.tsx';

/** A tab for each kind of tag, all under one search and filter. */
export function TagDetailsPage({ storeData }: { storeData: StoreData }) {
  const { translate } = useBaseState({ name: 'tag-details-page', className: 'TagDetails', module: 'TAG' });
  // The initializer keeps one bloc across renders; building it in the render itself would hand the
  // tabs a new one each time.
  const [mainBloc] = useState(() => new ListMainBloc(notArchived));
  return (
    <>
      <ListAppBar main={mainBloc} title={translate('tags')} filterPage={ArchiveFilterSheet} line={false} />
      <PageTabs
        tabs={Object.values(tagKinds).map((kind) => ({
          id: kind.tab,
          label: translate(kind.tab),
          page: <TagPage kind={kind} mainBloc={mainBloc} storeData={storeData} />,
        }))}
      />
    </>
  );
}
