import Search from '@mui/icons-material/SearchOutlined';
import { Box } from '@mui/material';
import { useId, useRef, type Ref } from 'react';
import { BehaviorSubject, of, tap } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { useBloc } from '../base/useBloc.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { LookupBloc } from '../business/LookupBloc.ts';
import type { CSContact } from '../common/CSContact.ts';
import { uncorrected } from '../toolkit/keyboard.ts';
import { SortableListView } from '../toolkit/SortableListView.tsx';
import { useStream } from '../toolkit/streams.ts';
import { FieldLabel } from '../widget/CustomFormTextField.tsx';
import { ProfilePicture } from '../widget/CustomImage.tsx';
import { CustomTextField } from '../widget/fields.tsx';
import { ListRow } from '../widget/ListRow.tsx';
import { ErrorPage } from '../widget/states.tsx';
import { ContactsRepo } from './ContactsRepo.ts';

class ContactSearchBloc extends LookupBloc<CSContact> {
  /** What was found last. It stays in sight until there is something newer. */
  readonly contacts = new BehaviorSubject<readonly CSContact[]>([]);

  constructor(login: LoginModule) {
    const { findContacts } = login.get(ContactsRepo);
    super(login, (sought) =>
      (sought.search ? findContacts(sought) : of([])).pipe(tap((found) => this.contacts.next(found))),
    );
  }
}

type Props<Values extends object> = FieldProps<Values, CSContact | null> & {
  /** Whom an existing item is about can't be changed. */
  isFixed: boolean;
};

/** The contact that something is about. It is searched for, and chosen from what is found. */
export function ContactField<Values extends object>({ form, name, isFixed }: Props<Values>) {
  const translate = useTranslate();
  const { value, error, onChanged } = useInput<CSContact | null>(form, name);
  const bloc = useBloc((login) => new ContactSearchBloc(login));
  const searchText = useStream(bloc.searchQuery);
  const id = useId();
  const foundBox = useRef<HTMLDivElement>(null);
  /** Closes the keyboard. What is found, or still will be, stays in sight as long as it has the focus. */
  const onKeyDown = ({ key }: { key: string }) => key === 'Enter' && foundBox.current?.focus({ preventScroll: true });
  if (value)
    return (
      <div>
        <FieldLabel>{translate('contact')}</FieldLabel>
        <Box sx={chosenStyle}>
          <ContactRow contact={value} onEdit={isFixed ? undefined : () => onChanged(null)} />
        </Box>
      </div>
    );
  if (isFixed) return null;
  return (
    // What is found keeps its size out of sight, where rows would be measured as nothing.
    <Box sx={{ position: 'relative', '&:not(:focus-within) > :last-child': { visibility: 'hidden' } }}>
      <FieldLabel htmlFor={id}>{translate('contact')}</FieldLabel>
      <CustomTextField
        value={searchText}
        hint={translate('common_text_ticket_contact_drop_down')}
        errorText={error}
        suffix={<Search sx={{ fontSize: 22, color: 'grey.400' }} />}
        onChanged={(text) => bloc.searchQuery.next(text)}
        input={{ ...uncorrected, id, autoComplete: 'off', onKeyDown }}
      />
      <FoundContacts ref={foundBox} bloc={bloc} onTap={onChanged} />
    </Box>
  );
}

const chosenStyle = {
  borderRadius: 1,
  bgcolor: 'grey.100',
  overflow: 'hidden',
  '& .list-row-subtitle': { color: 'var(--grey-600)' },
};

type FoundProps = { ref: Ref<HTMLDivElement>; bloc: ContactSearchBloc; onTap: (contact: CSContact) => void };

/** What the search finds, over the fields below. */
function FoundContacts({ ref, bloc, onTap }: FoundProps) {
  const found = useStream(bloc.found.state);
  const latest = useStream(bloc.contacts);
  const contacts = found.state === 'error' ? [] : latest;
  return (
    <Box
      ref={ref}
      tabIndex={-1}
      onMouseDown={(event) => event.preventDefault()} // the field keeps the focus, without which nothing is shown here
      sx={{
        position: 'absolute',
        zIndex: 1,
        width: '100%',
        mt: '4px',
        maxHeight: contacts.length < 5 ? 280 : 200,
        overflowY: 'auto',
        outline: 'none',
        borderRadius: 1,
        bgcolor: 'white',
        boxShadow: 4,
        '& .list-row': { minHeight: 70 },
      }}
    >
      {found.state === 'error' && <ErrorPage error={found.error} onRetry={bloc.found.reload} />}
      <SortableListView
        items={contacts}
        row={(contact) => <ContactRow contact={contact} onTap={() => onTap(contact)} />}
      />
    </Box>
  );
}

function ContactRow({ contact, ...actions }: { contact: CSContact; onTap?: () => void; onEdit?: () => void }) {
  const translate = useTranslate();
  const label = contact.whatsAppName || contact.name || translate('contact');
  return (
    <ListRow
      {...actions}
      leading={<ProfilePicture media={contact.picture} name={label} />}
      title={label}
      subtitle={contact.mobile.internationalFormat}
    />
  );
}
