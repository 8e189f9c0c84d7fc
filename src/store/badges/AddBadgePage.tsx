/*
 * Edits one badge in a form. AddBadgeBloc turns a badge into form values and those into requests,
 * while the page binds the colour and status fields to that bloc and leaves saving, deleting and
 * closing to EditorView. Whether a badge is given decides between adding and editing, from the
 * title to the id that is sent.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { coloredChecks, ColoredFields, coloredValues, type Colored } from '../../widget/BadgeColor.tsx';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { BadgesRepo } from './BadgesRepo.ts';
import type { StoreBadges } from './StoreBadges.ts';

/**
 * The form holds what every coloured label has, plus a status. The shared helpers supply the
 * values and checks of the first part, so only the status is dealt with here.
 */
class AddBadgeBloc extends EditorBloc<StoreBadges, Colored & { readonly status: string }> {
  constructor(login: LoginModule, storeData: StoreData, badge?: StoreBadges) {
    const { addBadge, deleteBadge } = login.get(BadgesRepo);
    super(login, {
      item: badge,
      // An empty status falls back to active just as a missing one does, which is why this is ||
      // and not ??.
      values: (edited) => ({ ...coloredValues(edited), status: edited?.status || 'active' }),
      checks: coloredChecks,
      // For a new badge there is no edited item, so the id is undefined and the service adds one
      // instead of changing one.
      save: (values, edited) => addBadge({ input: { ...values, id: edited?.id } }),
      move: ({ id }) => deleteBadge({ ...storeVariables(storeData), id }),
      kind: 'BADGE',
      properties: ({ id, name, color, status }) => ({
        'Badge Id': id,
        'Badge Name': name,
        'Badge Color': color,
        'Badge Status': status,
      }),
    });
  }
}

type Props = { storeData: StoreData; badge?: StoreBadges; close: Close<StoreBadges> };

/** Adds a badge, or edits the given one. Closes with what was done. */
export function AddBadgePage({ storeData, badge, close }: Props) {
  useBaseState({ name: 'add-badges-widget', className: 'AddBadgeWidget', module: 'BADGE' });
  const bloc = useBloc((login) => new AddBadgeBloc(login, storeData, badge));
  return (
    <EditorView
      bloc={bloc}
      title={badge ? 'edit_badge' : 'add_badge'}
      actions={{ delete: ['delete_badge', 'badges_text_confirm_delete', 'delete'] }}
      deleteModule="TAG"
      close={close}
    >
      <ColoredFields form={bloc} label="badge" />
      <StatusField form={bloc} name="status" note="badges_hint_status" />
    </EditorView>
  );
}
