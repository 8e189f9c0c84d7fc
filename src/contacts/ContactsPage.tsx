/*
 * Lists the customers with search, filter, export, sync and bulk deletion, behind a permission
 * check. ContactsBloc loads the rows through ContactsRepo, with the filters and the search text
 * held in its main bloc. Export and sync read the filters from that same bloc when they are
 * started, so they follow what is set at that moment. Ticked rows go to a bottom sheet that
 * deletes them and reports how many.
 */
import FileDownload from '@mui/icons-material/FileDownloadOutlined';
import Sync from '@mui/icons-material/Sync';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { ListBloc } from '../base/ListBloc.ts';
import { ListMainBloc } from '../base/ListMainBloc.ts';
import { ScreenConstants } from '../base/ScreenConstants.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useAction, useBloc } from '../base/useBloc.ts';
import { useLogin, useShared } from '../base/useLogin.ts';
import type { StoreData } from '../store/Store.ts';
import { useNext } from '../toolkit/NavigatorView.tsx';
import type { Close } from '../toolkit/Navigator.ts';
import { soughtNumber } from '../toolkit/numbers.ts';
import { AppExportDialog } from '../widget/AppExportDialog.tsx';
import { BulkSheet, type GetIds } from '../widget/BulkSheet.tsx';
import { ContactItemWidget } from '../widget/ContactItemWidget.tsx';
import { ListPage } from '../widget/ListPage.tsx';
import { PermissionWiseWidget } from '../widget/PermissionWiseWidget.tsx';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { useWhatsApp } from '../widget/useWhatsApp.ts';
import { ContactFilterPage } from './ContactFilterPage.tsx';
import { noContactFilter, type AppliedContactFilter, type ContactProfile } from './ContactProfile.ts';
import { ContactsRepo } from './ContactsRepo.ts';
import { useContactSync } from './useContactSync.ts';

class ContactsBloc extends ListBloc<ContactProfile, AppliedContactFilter> {
  /**
   * Assigned in the constructor because it needs the main bloc that is made there.
   */
  readonly askForExport;

  constructor(login: LoginModule, filter?: Partial<AppliedContactFilter>) {
    const contacts = login.get(ContactsRepo);
    // The partial filter is completed from noContactFilter: { funnelId: '7' } becomes { funnelId:
    // '7', tagIds: [], gender: '' }. main is a local variable because this can't be used before
    // super has run.
    const main = new ListMainBloc(noContactFilter, { filter: { ...noContactFilter, ...filter } });
    super(login, {
      main,
      kind: 'CONTACT',
      // getContacts sends its variables as given, so the search text has to go through
      // soughtNumber here. findContacts does that step by itself.
      load: (request) => contacts.getContacts({ ...request, search: soughtNumber(request.search) }),
      searchFor: ({ mobile }) => mobile.number,
    });
    // Reads the filters at the moment of asking, not when the bloc is made. The search text is not
    // sent, so an export can hold more contacts than a searched list shows.
    this.askForExport = () => contacts.contactExport({ filters: main.sought.value.filters });
  }
}

/**
 * The filter may name just some of its fields. storeData is not used by the list itself but passed
 * on to the details page.
 */
type Props = { storeData: StoreData; appliedContactFilter?: Partial<AppliedContactFilter> };

/** The customers of the business, or those in a funnel or with a tag. */
export const ContactsPage = (props: Props) => (
  <PermissionWiseWidget module="CONTACT" title="contacts">
    <Contacts {...props} />
  </PermissionWiseWidget>
);

/**
 * A component of its own, so that its hooks run, and its bloc is made, when PermissionWiseWidget
 * renders its children and not before.
 */
function Contacts({ storeData, appliedContactFilter }: Props) {
  const { translate, navigateNamed, showDialog, showBottomSheet } = useBaseState(ScreenConstants.CONTACTS);
  const bloc = useBloc((login) => new ContactsBloc(login, appliedContactFilter));
  useNext('/contactDetail');
  const ifAllowed = useRolePermission();
  const openWhatsApp = useWhatsApp();
  const sync = useContactSync();
  // Passed through ifAllowed below, which ties it to the read right on CONTACT_EXPORT.
  const exportAll = () =>
    void showDialog(AppExportDialog, { subject: 'contacts', ask: bloc.askForExport, report: 'Contact Export' });
  // openEditor serves two ways: with a contact it opens the details, and without one it opens the
  // page for adding.
  return (
    <ListPage
      title={translate('contacts')}
      filterPage={ContactFilterPage}
      menu={[
        {
          label: translate('sync_contacts'),
          icon: <Sync />,
          // The filters are read on the tap, so a sync covers what is filtered then. As with the
          // export, the search text has no part in it.
          onTap: () => void sync(bloc.main.sought.value.filters),
        },
        {
          label: translate('export'),
          icon: <FileDownload />,
          onTap: ifAllowed('read', exportAll, 'CONTACT_EXPORT'),
        },
      ]}
      selection={{
        label: 'select_contacts',
        // Hands over the function and not a list, so the sheet reads the ticked ids when it needs
        // them.
        changeAll: (getIds) => showBottomSheet(ContactBulkActionPage, { getIds }),
      }}
      bloc={bloc}
      row={(contact, { onEdit }) => (
        <ContactItemWidget
          contact={contact}
          onTap={onEdit}
          onChat={() => void openWhatsApp('', contact.mobile.numberWithCallingCode)}
        />
      )}
      openEditor={(contact) =>
        contact ? navigateNamed('/contactDetail', { storeData, contact }) : navigateNamed('/addContact')
      }
      missing={translate('contacts')}
      addLabel={translate('ADD_CONTACT')}
      addsOnlyFirst
    />
  );
}

/** Deletes the ticked contacts. */
function ContactBulkActionPage({ getIds, close }: { getIds: GetIds; close: Close<boolean> }) {
  const { moveContacts } = useShared(ContactsRepo);
  const analytics = useLogin().app.get(AnalyticsHelper);
  // The first callback makes the request and the second reports it. getIds is called again for the
  // count, so the ticks must still be in place when the report is made; clearing them earlier
  // would report 0.
  const deleting = useAction(
    () => moveContacts({ id: getIds() }),
    () => analytics.track('BULK_ACTION_CONTACT_DELETED', { 'Number Of Contact Deleted': getIds().length }),
  );
  // The same action is given twice: as changing, for the sheet to follow, and as onDelete, to
  // start it.
  return (
    <BulkSheet
      kind="CONTACT"
      getIds={getIds}
      changing={deleting}
      deletion={{
        label: 'delete_contacts',
        message: 'contact_text_confirm_delete_selected',
        onDelete: deleting.start,
      }}
      close={close}
    />
  );
}
