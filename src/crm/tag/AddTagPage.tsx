/*
 * Shows one form both for adding a tag and for editing the one passed in. The bloc binds that form
 * to TagRepo: saving goes to addTag, while the actions that archivable offers go to moveTag. The
 * tag's kind is fixed by the caller and is no part of the form.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { coloredChecks, ColoredFields, coloredValues, type Colored } from '../../widget/BadgeColor.tsx';
import { archivable, EditorView } from '../../widget/EditorView.tsx';
import type { Tag, TagKind } from './Tag.ts';
import { TagRepo } from './TagRepo.ts';

class AddTagBloc extends EditorBloc<Tag, Colored> {
  constructor(login: LoginModule, { type, reported }: TagKind, tag?: Tag) {
    const tags = login.get(TagRepo);
    super(login, {
      item: tag,
      values: coloredValues,
      checks: coloredChecks,
      // The id is undefined when no tag was given, so one call serves adding and editing. The type
      // comes from the kind, such as 1 for contact.
      save: (values, edited) => tags.addTag({ input: { ...values, id: edited?.id, type } }),
      move: ({ id }, action) => tags.moveTag({ id, action }),
      kind: 'TAG',
      // The kind and the color are reported only when isSaved is true; spreading false adds no
      // keys.
      properties: ({ id, name, color }, isSaved) => ({
        'Tag Id': id,
        'Tag Name': name,
        ...(isSaved && { 'Tag is for': reported, 'Tag Color': color }),
      }),
    });
  }
}

/** Adds a tag, or edits the given one. Closes with what was done. */
export function AddTagPage({ kind, tag, close }: { kind: TagKind; tag?: Tag; close: Close<Tag> }) {
  useBaseState(ScreenConstants.ADD_TAG_PAGE);
  const bloc = useBloc((login) => new AddTagBloc(login, kind, tag));
  return (
    <EditorView bloc={bloc} title={tag ? 'edit_tag' : 'add_tag'} actions={archivable('tag')} close={close}>
      <ColoredFields form={bloc} />
    </EditorView>
  );
}
