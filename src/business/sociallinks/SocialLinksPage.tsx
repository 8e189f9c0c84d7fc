/*
 * Lists the social links of the business and lets the user reorder, open, add and edit them.
 * ListBloc gets its loading and reordering from SocialLinksRepo, ListPage draws the result through
 * SocialLinkItemWidget, and editing leads to the route `/addSocialLink` with the link as its
 * argument.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { OpenLinkButton } from '../links/OpenLinkButton.tsx';
import { PlatformIcon } from './PlatformIcon.tsx';
import { socialLinkProperties, socialPlatforms, type SocialLink } from './SocialLink.ts';
import { SocialLinksRepo } from './SocialLinksRepo.ts';

/** The business in social networks. */
export function SocialLinksPage() {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.MY_BIZ_SOCIAL_LINK);
  const bloc = useBloc((login) => {
    // These are fields that hold functions, handed on as they are; ListBloc calls them later
    // without the repository in front.
    const { getSocialLinks, reorderSocialLinks } = login.get(SocialLinksRepo);
    return new ListBloc(login, {
      kind: 'SOCIAL_LINK',
      load: getSocialLinks,
      reorder: reorderSocialLinks,
    });
  });
  return (
    <ListPage
      title={translate('social_links')}
      hasSearch={false}
      bloc={bloc}
      row={(socialLink, { onEdit }) => <SocialLinkItemWidget socialLink={socialLink} onTap={onEdit} />}
      opensAlways
      openEditor={(socialLink) => navigateNamed('/addSocialLink', { socialLink })}
      missing={translate('social_links')}
      addLabel={translate('add_social_link')}
    />
  );
}

/** A network that the application doesn't know is recognised by the address. */
function SocialLinkItemWidget({ socialLink, onTap }: { socialLink: SocialLink; onTap?: () => void }) {
  const { platform, url } = socialLink;
  // For example, `youtube` gives "YouTube", while a key missing from `socialPlatforms` gives the
  // address itself. PlatformIcon falls back in the same case, since no picture is found for such a
  // key. The name serves both as the title of the row and as the name given to the link button.
  const name = socialPlatforms[platform] ?? url;
  return (
    <ListRow
      leading={<PlatformIcon platform={platform} />}
      title={name}
      trailing={
        <OpenLinkButton
          name={name}
          url={url}
          event="CLICKED_VIEW_SOCIAL_LINK"
          properties={socialLinkProperties(socialLink)}
        />
      }
      onTap={onTap}
    />
  );
}
