/*
 * Shows a form with a platform and an address, for a new social link or for one that is passed in.
 * An EditorBloc made for the page holds the values, their checks and the calls to SocialLinksRepo,
 * while EditorView and the two fields work on that same bloc. Whether `socialLink` is given
 * decides the title, the starting values and whether saving sends an id.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { passes } from '../../base/FormBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { isWebAddress, UrlField } from '../links/UrlField.tsx';
import { PlatformIcon } from './PlatformIcon.tsx';
import { socialLinkProperties, socialPlatforms, type SocialLink } from './SocialLink.ts';
import { SocialLinksRepo } from './SocialLinksRepo.ts';

type Props = { socialLink?: SocialLink; close: Close<SocialLink> };

/**
 * The same keys fill the drop-down and back the check below, so a platform added to
 * `socialPlatforms` is both offered and accepted, in the order written there.
 */
const platforms = Object.keys(socialPlatforms);

/** Adds the business's address in a social network, or edits the given one. Closes with what was done. */
export function AddSocialLinkPage({ socialLink, close }: Props) {
  useBaseState(ScreenConstants.MY_BIZ_ADD_SOCIAL_LINK);
  const bloc = useBloc((login) => {
    // Both functions are called detached from the repository, so they must not depend on `this` at
    // the time of the call.
    const { addSocialLink, deleteSocialLink } = login.get(SocialLinksRepo);
    return new EditorBloc(login, {
      item: socialLink,
      // Without an item both values start as empty strings. An empty platform isn't among the
      // keys, so the check on it doesn't hold until one is chosen; the same goes for a stored
      // platform that `socialPlatforms` lacks.
      values: (item?: SocialLink) => ({ platform: item?.platform ?? '', url: item?.url ?? '' }),
      checks: {
        platform: passes((key) => platforms.includes(key), 'link_validation_platform'),
        url: isWebAddress,
      },
      together: [['platform', 'url']],
      // One mutation serves both cases: `edited` is undefined for a new link, so the id is
      // undefined too, and an existing link is sent with its own id.
      save: (values, edited) => addSocialLink({ input: { ...values, id: edited?.id } }),
      move: ({ id }) => deleteSocialLink({ id }),
      kind: 'SOCIAL_LINK',
      properties: socialLinkProperties,
    });
  });
  return (
    <EditorView
      bloc={bloc}
      title={socialLink ? 'edit_social_link' : 'add_social_link'}
      actions={{ delete: ['delete_social_link', 'social_link_text_confirm_delete', 'delete'] }}
      close={close}
    >
      <DropDownField form={bloc} name="platform" label="platform" items={platforms}>
        {(platform) => (
          <span style={{ display: 'flex', alignItems: 'center', gap: 12 }}>
            <PlatformIcon platform={platform} />
            {socialPlatforms[platform]}
          </span>
        )}
      </DropDownField>
      <UrlField form={bloc} name="url" label="url" example="https://www.example.com/your-store" />
    </EditorView>
  );
}
