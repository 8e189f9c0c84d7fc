/*
 * Lists the business's further links, lets them be reordered, and leads to the editor. Loading and
 * reordering go from the ListBloc to LinksRepo, while adding and editing happen on the '/addLink'
 * route, which receives the link to be edited.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { linkProperties, type Link } from './Link.ts';
import { LinksRepo } from './LinksRepo.ts';
import { OpenLinkButton } from './OpenLinkButton.tsx';

/** Where else customers find the business, besides social networks. */
export function LinksPage() {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.MY_BIZ_LINK);
  const bloc = useBloc((login) => {
    // These functions are taken off the repo and passed on alone, so they must work without being
    // called on it. As fields made by asks and sends they do; a plain method that reads this would
    // not.
    const { getLinks, reorderLinks } = login.get(LinksRepo);
    return new ListBloc(login, {
      kind: 'LINK',
      load: getLinks,
      reorder: reorderLinks,
    });
  });
  return (
    <ListPage
      title={translate('links')}
      hasSearch={false}
      bloc={bloc}
      row={(link, { onEdit }) => <LinkItemWidget link={link} onTap={onEdit} />}
      opensAlways
      openEditor={(link) => navigateNamed('/addLink', { link })}
      missing={translate('links')}
      addLabel={translate('add_link')}
    />
  );
}

/**
 * The row has two targets: a tap on the row itself edits the link, and the trailing button opens
 * its address.
 */
const LinkItemWidget = ({ link, onTap }: { link: Link; onTap?: () => void }) => (
  <ListRow
    title={link.title}
    subtitle={link.url}
    trailing={
      <OpenLinkButton name={link.title} url={link.url} event="CLICKED_VIEW_LINK" properties={linkProperties(link)} />
    }
    onTap={onTap}
  />
);
