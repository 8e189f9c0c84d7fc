/*
 * Lists the activities of one order and opens a dialog that adds a note. The list bloc loads
 * through `getActivities`, while the dialog has a form bloc of its own, whose `saving` action is
 * run by `SaveDialog`. The two blocs share no state here, only the order's id.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import type { Action } from '../../base/BaseBloc.ts';
import { FormBloc, required } from '../../base/FormBloc.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useNow } from '../../base/useNow.ts';
import { useLanguage } from '../../base/useTranslate.ts';
import { getRelativeTime } from '../../toolkit/formats.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { SaveDialog } from '../../widget/SaveDialog.tsx';
import type { Activity } from './Order.ts';
import { OrderRepo } from './OrderRepo.ts';

/** What has happened to an order, to which notes can be added. */
export function OrderDetailsActivityPage({ id }: { id: string }) {
  const { translate, showDialog } = useBaseState();
  const bloc = useBloc((login) => {
    const { getActivities } = login.get(OrderRepo);
    // `id` stands after the spread, so it wins over a field of the same name in the request.
    return new ListBloc(login, { load: (request) => getActivities({ ...request, id }) });
  });
  return (
    <ListView
      bloc={bloc}
      row={(activity) => <ActivityListItemWidget activity={activity} />}
      empty={translate('order_text_no_activity_found')}
      add={{ label: translate('add_activity'), onTap: () => showDialog(AddActivityNoteDialog, { id }) }}
    />
  );
}

/**
 * `pre-line` keeps the line breaks within `value` but merges runs of spaces. An activity without a
 * time just shows none.
 */
function ActivityListItemWidget({ activity: { description, value, time } }: { activity: Activity }) {
  const language = useLanguage();
  const now = useNow();
  return (
    <ListRow
      title={<b>{description}</b>}
      subtitle={
        <div style={{ display: 'flex', gap: 16, whiteSpace: 'pre-line' }}>
          <span style={{ flex: 1, color: 'var(--text)' }}>{value}</span>
          {time && <time>{getRelativeTime(time, now, language)}</time>}
        </div>
      }
    />
  );
}

class AddActivityNoteBloc extends FormBloc<{ note: string }> {
  readonly saving: Action<void, true>;

  constructor(login: LoginModule, id: string) {
    // The second argument holds the first values and the third the checks, both by the name of the
    // field.
    super(login, { note: '' }, { note: required('common_validation_note') });
    const { addOrderNote } = login.get(OrderRepo);
    // The note is passed on as the form gives it, without trimming it here.
    this.saving = this.submits(({ note }) => addOrderNote({ id, note }));
  }
}

/**
 * The same `close` serves both ways out, so whoever opened the dialog learns from its result which
 * one was taken.
 */
function AddActivityNoteDialog({ id, close }: { id: string; close: Close<boolean> }) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new AddActivityNoteBloc(login, id));
  return (
    <SaveDialog title={translate('add_activity')} action="create" bloc={bloc} onSaved={close} onClose={close}>
      <CustomFormTextField form={bloc} name="note" label="notes" lines={5} />
    </SaveDialog>
  );
}
