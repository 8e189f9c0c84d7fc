/*
 * Opens editors in a rendered app, fills, saves, moves or leaves them, and checks what is shown
 * beside what would have been sent. openEditor builds a small editor from EditorBloc and
 * EditorView whose save and move push to `sent`, so an empty `sent` means that nothing got past
 * the checks, the questions or the role. What a save is answered with lies in `answer.next`, which
 * a test replaces after the editor has opened and before it presses Save. The table at the end
 * goes through the pages behind the home page instead, with a prepared answer of the service.
 */
import { Button } from '@mui/material';
import { NEVER, of, Subject, throwError, type Observable } from 'rxjs';
import { expect, test } from 'vitest';
import { AppException } from '../src/base/AppException.ts';
import { EditorBloc } from '../src/base/EditorBloc.ts';
import { required } from '../src/base/FormBloc.ts';
import type { ItemAction } from '../src/base/News.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { useLogin } from '../src/base/useLogin.ts';
import { RolePermissions } from '../src/role_permission/RolePermissions.ts';
import type { Close } from '../src/toolkit/Navigator.ts';
import { CustomFormTextField } from '../src/widget/CustomFormTextField.tsx';
import { archivable, EditorView } from '../src/widget/EditorView.tsx';
import { openApp, openHome, outwait, pressBack, reply } from './openApp.tsx';

type Item = { id: string; name: string; value: string; archivedAt?: string };

/** Opens an editor from a page that shows what it closed with. */
async function openEditor(item?: Item, user?: string) {
  const sent: unknown[] = [];
  // Kept in an object because save looks up `next` at each call. A test can thus change the answer
  // of an editor that is already open.
  const answer = { next: (saved: Item): Observable<Item> => of(saved) };

  function EditorPage({ close }: { close: Close<Item> }) {
    useBaseState({ name: 'editor', className: 'Editor', module: 'TAG' });
    const bloc = useBloc(
      (login) =>
        new EditorBloc<Item, { name: string; value: string }>(login, {
          item,
          // Without an item both fields start as empty strings. The value stays text all the way,
          // so '-1.5' is sent as typed and not as a number.
          values: (edited) => ({ name: edited?.name ?? '', value: edited?.value ?? '' }),
          checks: { name: required('please_provide_valid_name') },
          save: (values) => {
            sent.push(values);
            return answer.next({ id: '1', ...values });
          },
          // Deleting and archiving both arrive here, and `sent` then holds the bare name of the
          // action, such as 'delete', between the values of saves.
          move: (_: Item, action: ItemAction) => {
            sent.push(action);
            return of(true);
          },
          kind: 'TAG',
          properties: ({ id }) => ({ 'Tag Id': id }),
        }),
    );
    return (
      <EditorView bloc={bloc} title="edit_tag" actions={archivable('tag')} close={close}>
        <CustomFormTextField form={bloc} name="name" label="name" />
        <CustomFormTextField form={bloc} name="value" label="value" decimals={2} isSigned />
      </EditorView>
    );
  }
  function Opener() {
    const { navigate, showSnackBar } = useBaseState();
    const login = useLogin();
    const open = async () => {
      // The editor opens only after this call has been answered, so no test taps a button of the
      // editor while it is still under way.
      await login.get(RolePermissions).getCampaignUser();
      const saved = await navigate(EditorPage);
      // An editor that closes without a saved item, as after a deletion, gives undefined here and
      // is reported as 'nothing'.
      showSnackBar(`Closed with ${saved?.name ?? 'nothing'}`);
    };
    return <Button onClick={open}>Open</Button>;
  }
  const app = await openApp({ user }, Opener);
  const { screen } = app;
  await screen.getByRole('button', { name: 'Open' }).click();
  await expect.element(screen.getByLabelText('Name')).toBeVisible();
  return { ...app, sent, answer };
}

const item = { id: '1', name: 'Regular', value: '5' };

test('what is wrong is shown at its field, at once or when the form is submitted, and nothing is sent', async () => {
  const { screen, sent, press } = await openEditor();
  // The empty name is wrong from the start, but it is not held against the user before the first
  // submit.
  expect(screen.getByText('Enter a name').elements()).toEqual([]);
  // JavaScript's Number() accepts all three, as 16, Infinity and 1000, so the field has to be
  // stricter than that conversion. The message comes while typing, without a submit.
  for (const wrong of ['0x10', 'Infinity', '1e3']) {
    await screen.getByLabelText('Value').fill(wrong);
    await expect.element(screen.getByText('Enter a valid number')).toBeVisible();
  }
  await screen.getByLabelText('Value').fill('-1.5');
  await press('Create');
  await expect.element(screen.getByLabelText('Name')).toHaveFocus();
  await expect.element(screen.getByLabelText('Name')).toHaveAccessibleDescription('Enter a name');
  // The message goes as soon as the field is changed, and the blanks around the name are gone in
  // what is sent below.
  await screen.getByLabelText('Name').fill(' VIP ');
  await expect.element(screen.getByText('Enter a name')).not.toBeInTheDocument();
  await press('Create');
  await expect.element(screen.getByText('Closed with VIP')).toBeVisible();
  // One entry for two taps on Create: the first, with the empty name, sent nothing.
  expect(sent).toEqual([{ name: 'VIP', value: '-1.5' }]);
});

test('a refusal stands at its field until that is changed, and what was typed stays', async () => {
  const { screen, answer, press } = await openEditor(item);
  // The second argument maps the name of a field to the message that belongs beside it; the first
  // is the message for the refusal as a whole.
  answer.next = () => throwError(() => new AppException('Taken', { name: 'This name is taken' }));
  await screen.getByLabelText('Name').fill('VIP');
  await press('Save');
  await expect.element(screen.getByText('This name is taken')).toBeVisible();
  // The pattern heeds case, so it finds the general 'Taken' but not 'This name is taken' at the
  // field.
  expect(screen.getByText(/Taken/).elements()).toEqual([]); // it isn't said twice
  await expect.element(screen.getByLabelText('Name')).toHaveFocus();
  await expect.element(screen.getByLabelText('Name')).toHaveValue('VIP');
  await screen.getByLabelText('Name').fill('VIPs');
  await expect.element(screen.getByText('This name is taken')).not.toBeInTheDocument();
});

test('while it is saved, an editor takes no other tap and cannot be left', async () => {
  const { screen, sent, answer, press } = await openEditor(item);
  // NEVER neither emits nor ends, which keeps the save under way for the rest of the test.
  answer.next = () => NEVER;
  // The elements are fetched beforehand and clicked through the DOM, which happens at once and
  // back to back. A locator's click would first wait until the button can be clicked, and so miss
  // the quick double tap.
  const save = screen.getByRole('button', { name: 'Save' }).element() as HTMLElement;
  const remove = screen.getByRole('button', { name: 'Delete' }).element() as HTMLElement;
  save.click();
  save.click();
  remove.click();
  await pressBack();
  await press('Back');
  await expect.element(screen.getByLabelText('Name')).toBeVisible();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
  expect(sent).toHaveLength(1);
});

test('after ten seconds without an answer an editor can be left, and a late refusal is said wherever one goes', async () => {
  const { screen, answer, press } = await openEditor(item);
  const late = new Subject<Item>();
  answer.next = () => late;
  // Inside the wait Back leaves the editor where it is; the same Back after it closes the page.
  await outwait(async () => {
    await press('Save');
    await pressBack();
    await expect.element(screen.getByLabelText('Name')).toBeVisible();
  });
  await pressBack();
  await expect.element(screen.getByLabelText('Name')).not.toBeInTheDocument();
  // The page that sent the save is gone by now, so the message has to appear on the page below. It
  // must also not be said a second time by the editor opened next.
  late.error(new AppException('Too late'));
  await expect.element(screen.getByText('Error: Too late')).toBeVisible();
  await press('Open');
  await expect.element(screen.getByLabelText('Name')).toBeVisible();
  expect(screen.getByText('Error: Too late').elements()).toHaveLength(1);
});

test('archiving and deleting ask first', async () => {
  const { screen, sent, press, confirm, events } = await openEditor(item);
  await press('Archive');
  // Cancel and, further down, Back both count as a no, so `sent` is still empty after the two
  // questions.
  await confirm('Cancel');
  await press('Delete');
  await pressBack();
  expect(sent).toEqual([]);
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('Closed with nothing')).toBeVisible();
  expect(sent).toEqual(['delete']);
  expect(events).toContainEqual(['track', 'Tag Deleted', expect.objectContaining({ 'Tag Id': '1' })]);
});

test('a role that may only read is told so, and nothing is sent', async () => {
  const { screen, sent, press } = await openEditor(item, 'sam@castova.example');
  for (const button of ['Save', 'Delete', 'Archive']) {
    await press(button);
    await expect.element(screen.getByText(/Your role doesn't allow this/)).toBeVisible();
    await pressBack();
    // The dialog has to be gone before the next round, else its text would be found again and pass
    // for the answer to the next button.
    await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  }
  expect(sent).toEqual([]);
});

// Each row gives the tile, the entry to open, the operation and the button that confirms. Coupons
// has no fourth value because no question follows there.
test.each([
  ['Coupons', /^MONSOON15/, 'moveCoupon'],
  ['Shipping', /^Aundh/, 'deleteShippingLocation', 'Remove'],
  ['Charges', /^GST/, 'deleteStoreCharge', 'Remove'],
  ['Tags', 'Edit Regular', 'deleteTag', 'Delete'],
  ['Funnels', 'Edit New lead', 'moveFunnel', 'Delete'],
  ['Reminders', /#3/, 'deleteReminder', 'Yes'],
])('%s: a deletion that the service did not do is no success', async (tile, item, operation, yes?: string) => {
  const { screen, service, events, button, press, confirm } = await openHome();
  // The status is 200 and there is no error in the body, for tags { data: { deleteTag: false } }.
  // The bare false is all that tells the failure.
  service.on(operation, reply(200, JSON.stringify({ data: { [operation]: false } })));
  await press(tile);
  await press(item);
  await press('Delete');
  if (yes) await confirm(yes);
  await expect.element(screen.getByText('Error: Failed to update data, try again')).toBeVisible();
  await expect.element(button('Save')).toBeVisible();
  expect(events).not.toContainEqual(['track', expect.stringContaining('Deleted'), expect.anything()]);
});
