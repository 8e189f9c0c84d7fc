/*
 * Shows the form for one link and runs it through an EditorBloc that is configured in place. A
 * given link fills the fields and is changed on saving; without one the fields start empty and the
 * same request creates a link. LinksRepo does the saving and deleting, and the form's checks want
 * a title and a valid web address.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { linkProperties, type Link } from './Link.ts';
import { LinksRepo } from './LinksRepo.ts';
import { isWebAddress, UrlField } from './UrlField.tsx';

type Props = { link?: Link; close: Close<Link> };

/** Adds a link, or edits the given one. Closes with what was done. */
export function AddLinkPage({ link, close }: Props) {
  useBaseState(ScreenConstants.MY_BIZ_ADD_LINK);
  const bloc = useBloc((login) => {
    const { addLink, deleteLink } = login.get(LinksRepo);
    return new EditorBloc(login, {
      item: link,
      // Also called without an item, for a new link. Missing texts become '' so that the text
      // fields hold strings from the start.
      values: (item?: Link) => ({
        title: item?.title ?? '',
        url: item?.url ?? '',
        description: item?.description ?? '',
      }),
      checks: { title: required('common_validation_title'), url: isWebAddress },
      // The id tells the two cases apart: an edited link sends its own, a new one sends undefined.
      // It comes from the edited item, since the form's values don't hold it.
      save: (values, edited) => addLink({ input: { ...values, id: edited?.id } }),
      move: ({ id }) => deleteLink({ id }),
      kind: 'LINK',
      properties: linkProperties,
    });
  });
  return (
    <EditorView
      bloc={bloc}
      title={link ? 'edit_link' : 'add_link'}
      actions={{ delete: ['delete_link', 'links_text_confirm_delete', 'delete'] }}
      close={close}
    >
      <CustomFormTextField form={bloc} name="title" label="title" />
      <UrlField form={bloc} name="url" label="url" example="https://www.example.com" />
      <CustomFormTextField form={bloc} name="description" label="description" isOptional />
    </EditorView>
  );
}
