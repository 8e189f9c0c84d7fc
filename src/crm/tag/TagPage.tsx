/*
 * Lists the tags of one kind inside a tab. The list bloc takes search and filter from the shared
 * mainBloc and adds the kind's type number to what it loads and reorders. Each row is drawn by the
 * small component at the end, and editing leads to AddTagPage with the same kind.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import type { ArchiveFilter, ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { StoreData } from '../../store/Store.ts';
import { ColorMark } from '../../widget/BadgeColor.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView, type RowActions } from '../../widget/ListView.tsx';
import { AddTagPage } from './AddTagPage.tsx';
import { tagKinds, type Tag, type TagKind } from './Tag.ts';
import { TagRepo } from './TagRepo.ts';

type Props = { kind: TagKind; mainBloc: ListMainBloc<ArchiveFilter>; storeData: StoreData };

/** The tags of one kind. One for contacts opens the contacts that have it. */
export function TagPage({ kind, mainBloc, storeData }: Props) {
  const { translate, navigate, navigateNamed } = useBaseState(ScreenConstants.TAG_PAGE);
  const bloc = useBloc((login) => {
    const tags = login.get(TagRepo);
    return new ListBloc(login, {
      main: mainBloc,
      kind: 'TAG',
      // The type is written after the spread, so it holds whatever the request contains.
      load: (request) => tags.getTags({ ...request, type: kind.type }),
      reorder: (order) => tags.reorderTag({ ...order, type: kind.type }),
    });
  });
  // The contacts page opens with a filter of just this tag's id.
  const openContacts = ({ id }: Tag) =>
    void navigateNamed('/contacts', { storeData, appliedContactFilter: { tagIds: [id] } });
  // Kinds are compared by identity, so the caller must pass the very object from tagKinds; a copy
  // with equal fields would not open contacts.
  return (
    <ListView
      bloc={bloc}
      row={(tag, actions) => <TagListItemWidget tag={tag} kind={kind} {...actions} />}
      open={kind === tagKinds.contact ? openContacts : undefined}
      openEditor={(tag) => navigate(AddTagPage, { kind, tag })}
      missing={`${translate('tag')} ${translate(kind.purpose)}`}
      toAdd={translate('tag')}
      addLabel={translate('add_tag')}
    />
  );
}

function TagListItemWidget({ tag, kind, ...actions }: { tag: Tag; kind: TagKind } & RowActions) {
  const translate = useTranslate();
  // The comparison and the subtitle need a number. A count of 0 or 1 takes the text of kind.one
  // and 2 that of kind.many; rows for messages show the text without the count.
  const count = Number(tag.taggedItemsCount);
  const items = translate(count > 1 ? kind.many : kind.one);
  return (
    <ListRow
      leading={<ColorMark color={tag.color} />}
      title={tag.name}
      subtitle={kind === tagKinds.message ? items : `${count} ${items}`}
      {...actions}
    />
  );
}
