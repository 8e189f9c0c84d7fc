/*
 * Edits what is kept about a contact, in a form that saves, deletes and reports to analytics.
 * valuesOf flattens the loaded contact into form values, EditorBloc runs the form on them, and the
 * save callback turns them back into the input of the service. After a save, the contact that
 * comes back is used to report its funnel and tags. The page itself just binds fields to the bloc,
 * which its caller creates.
 */
import { tap } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { EditorBloc } from '../base/EditorBloc.ts';
import { passes } from '../base/FormBloc.ts';
import { useLoaded } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { CommonRepo } from '../common/CommonRepo.ts';
import { isValidEmailId } from '../common/Validator.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { DropDownField } from '../widget/DropDownField.tsx';
import { EditorTab } from '../widget/EditorView.tsx';
import { RadioField } from '../widget/RadioField.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { genders, type ContactProfile } from './ContactProfile.ts';
import { ContactsRepo } from './ContactsRepo.ts';
import { FieldShimmer, FunnelTagFields } from './FunnelTagFields.tsx';

/**
 * Turns nested records into what the fields hold: a funnel becomes its id, and tags with ids '3'
 * and '7' become ['3', '7']. Texts are trimmed. A salutation without an id becomes null, which the
 * save below sends as 0. The rest variable contact holds what is not taken out by name, such as
 * salutation, funnel and tags.
 */
const valuesOf = ({ name, email, company, gender, city, address, note, ...contact }: ContactProfile) => ({
  salutation: contact.salutation.id ? contact.salutation : null,
  name: name.trim(),
  funnelId: contact.funnel.id,
  tagIds: contact.tags.map(({ id }) => id),
  email: email.trim(),
  company: company.trim(),
  gender,
  city: city.trim(),
  address: address.trim(),
  note: note.trim(),
});

/**
 * The form's value type is derived from valuesOf, so a field added there must also be accepted by
 * addContact, which gets the values nearly as they are.
 */
export class ContactProfileBloc extends EditorBloc<ContactProfile, ReturnType<typeof valuesOf>> {
  constructor(login: LoginModule, contact: ContactProfile) {
    const contacts = login.get(ContactsRepo);
    const analytics = login.app.get(AnalyticsHelper);
    // Runs on the contact that the service returns, not on the form's values. It reports on every
    // successful save that leaves a funnel or tags in place, even if they were the same before.
    // Tag ids are converted to numbers, while the funnel id is passed as it is.
    const trackAssigned = ({ id, funnel, tags }: ContactProfile) => {
      if (funnel.id) analytics.track('FUNNEL_ASSIGNED', { 'Contact Id': id, 'Funnel Id': funnel.id });
      const tagIds = tags.map((tag) => Number(tag.id));
      if (tagIds.length) analytics.track('TAG_ASSIGNED', { 'Contact Id': id, 'Tag Ids': tagIds });
    };
    super(login, {
      item: contact,
      // Called without a saved contact, it falls back to the one the bloc was made with.
      values: (saved = contact) => valuesOf(saved),
      checks: { email: passes((email) => !email.trim() || isValidEmailId(email), 'common_validation_email') },
      // Empty choices become 0, which the service takes for none. The salutation is null when
      // unset, so ?? is enough, but an unset funnel is an empty string and needs ||. The remaining
      // values, tagIds among them, go through unchanged.
      save: ({ salutation, funnelId, ...values }, edited) =>
        contacts
          .addContact({
            id: edited?.id,
            input: { ...values, salutation: salutation?.id ?? 0, funnelId: funnelId || 0 },
          })
          .pipe(tap(trackAssigned)),
      // The request takes a list of ids and also serves bulk deletion, so a single contact is sent
      // as a list of one.
      move: ({ id }) => contacts.moveContacts({ id: [id] }),
      kind: 'CONTACT',
      // When isSaved is false, spreading it adds nothing and the event carries just the id and the
      // name.
      properties: (changed, isSaved) => ({
        'Contact Id': changed.id,
        'Contact Name': changed.name,
        ...(isSaved && {
          'Contact Salutation': changed.salutation.label,
          'Contact Funnel': changed.funnel.name,
          'Contact Tags': changed.tags.map(({ name }) => name),
          'Contact Email': changed.email,
          'Contact Company': changed.company,
          'Contact Gender': changed.gender,
          'Contact City': changed.city,
          'Contact Address': changed.address,
          'Contact Note': changed.note,
        }),
      }),
    });
  }
}

type Props = { bloc: ContactProfileBloc; close: Close<ContactProfile> };

/** What the business keeps about a contact. */
export function ContactProfilePage({ bloc, close }: Props) {
  const translate = useTranslate();
  // Loaded apart from the contact. Just the salutation field waits behind a shimmer, and the other
  // fields can be used meanwhile.
  const salutations = useLoaded((login) => login.get(CommonRepo).getSalutations({}));
  return (
    <EditorTab
      bloc={bloc}
      actions={{ delete: ['delete_contact', 'contact_text_confirm_delete', 'delete'] }}
      close={close}
    >
      <UiStateWidget loaded={salutations} placeholder={<FieldShimmer />}>
        {({ items }) => (
          <DropDownField form={bloc} name="salutation" label="salutation" items={items}>
            {({ label }) => label}
          </DropDownField>
        )}
      </UiStateWidget>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <FunnelTagFields form={bloc} />
      <CustomFormTextField form={bloc} name="email" label="email" />
      <CustomFormTextField form={bloc} name="company" label="company" />
      <RadioField form={bloc} name="gender" label="gender" items={genders}>
        {translate}
      </RadioField>
      <CustomFormTextField form={bloc} name="city" label="city" />
      <CustomFormTextField form={bloc} name="address" label="address" lines={5} />
      <CustomFormTextField form={bloc} name="note" label="notes" lines={5} />
    </EditorTab>
  );
}
