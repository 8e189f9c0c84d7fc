/*
 * Adds a quick reply or edits one, in a page with tabs. AddQuickReplyBloc tells EditorBloc how to
 * fill, check, save, find and move a reply by way of QuickReplyRepo, and the details tab shows its
 * form. The files tab needs a reply that exists, so adding takes two rounds: the details are saved
 * first, then '/addQuickReply' is opened with the saved reply and the files tab in front.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { notArchived } from '../../base/ListMainBloc.ts';
import { lookFor } from '../../base/ListRequest.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useRoute } from '../../toolkit/NavigatorView.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { archivable, EditorTab } from '../../widget/EditorView.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import type { QuickReply } from './QuickReply.ts';
import { QuickReplyMediaWidget } from './QuickReplyMediaWidget.tsx';
import { QuickReplyRepo } from './QuickReplyRepo.ts';

class AddQuickReplyBloc extends EditorBloc<QuickReply, { name: string; message: string }> {
  constructor(login: LoginModule, quickReply?: QuickReply) {
    const replies = login.get(QuickReplyRepo);
    super(login, {
      item: quickReply,
      values: (item) => ({ name: item?.name ?? '', message: item?.message ?? '' }),
      checks: { name: required('please_provide_valid_name'), message: required('please_provide_valid_message') },
      // A new reply has no `item`, so its id and media are undefined. When one is edited, its
      // media is sent along, since the form holds just the name and the message.
      save: (values, item) =>
        replies.addQuickReply({ id: item?.id, input: { ...values, type: 'default' }, media: item?.media }),
      find: ({ id }) => lookFor([id], replies.getPrepared, notArchived),
      move: ({ id }, action) => replies.deleteQuickReply({ id, action }),
      kind: 'QUICK_REPLY',
      // Spreading `false` adds no keys, so unless `isSaved` is true the message and the URL are
      // left out altogether.
      properties: ({ id, name, message, url }, isSaved) => ({
        'Quick Reply Id': id,
        'Quick Reply Name': name,
        ...(isSaved && { 'Quick Reply Message': message, 'Quick Reply URL': url }),
      }),
    });
  }
}

/**
 * `isFilesTabOpen` needs a `quickReply` beside it: without one, the tab it asks for isn't among
 * the tabs.
 */
type Props = { quickReply?: QuickReply; isFilesTabOpen?: boolean; close: Close<QuickReply> };

/** Who may add a quick reply needn't be allowed to read the others, so this tab has no module that is asked for. */
const DETAILS = { ...ScreenConstants.ADD_QUICK_REPLAY_PAGE, module: undefined };

/** Adds a quick reply, or edits the given one and its files. Closes with what was done to it. */
export function AddQuickReplyPage({ quickReply, isFilesTabOpen, close }: Props) {
  useBaseState(ScreenConstants.QUICK_REPLAY_ADD_TAB_WIDGET);
  const bloc = useBloc((login) => new AddQuickReplyBloc(login, quickReply));
  const route = useRoute();
  const { navigator } = route;
  /** The arrow takes a second, in which something else may be opened or closed. */
  const leaveSoon = () => {
    setTimeout(() => {
      // The routes are read when the second is over, not when the arrow is tapped. If another page
      // has been opened on top, or this one is already closed, going back would close the wrong
      // page. This also covers a second tap: once the first has closed this route, the second
      // finds another one on top.
      if (navigator.routes.value.at(-1) === route) navigator.back();
    }, 1000);
  };
  const details = {
    label: 'details',
    screen: DETAILS,
    page: <AddQuickReplyWidget bloc={bloc} quickReply={quickReply} close={close} />,
  } as const;
  // Stays undefined while a reply is being added, as there is nothing yet that files could belong
  // to.
  const files = quickReply && {
    label: 'files_to_send' as const,
    screen: ScreenConstants.QUICK_REPLY_MEDIA_WIDGET,
    page: <QuickReplyMediaWidget quickReply={quickReply} />,
  };
  return (
    <TabbedPage
      title={quickReply ? 'edit_quick_reply' : 'add_quick_reply'}
      tabs={files ? [details, files] : [details]}
      initial={isFilesTabOpen ? 'files_to_send' : undefined}
      isPinned
      onBack={leaveSoon}
    />
  );
}

type DetailsProps = Pick<Props, 'quickReply' | 'close'> & { bloc: AddQuickReplyBloc };

/**
 * What `close` is given depends on how the page began. After an edit, or when nothing was saved,
 * it is `saved` itself. After adding, it is the promise from `addFiles`, so the result is what the
 * navigation to the files yields and not the reply as first saved.
 */
function AddQuickReplyWidget({ bloc, quickReply, close }: DetailsProps) {
  const { navigateNamed } = useBaseState(ScreenConstants.ADD_QUICK_REPLY_PAGE);
  /** Files can be added now that there is something to add them to. */
  const addFiles = (added: QuickReply) => navigateNamed('/addQuickReply', { quickReply: added, isFilesTabOpen: true });
  return (
    <EditorTab
      bloc={bloc}
      actions={archivable('quick_reply')}
      close={(saved) => close(quickReply || !saved ? saved : addFiles(saved))}
    >
      <CustomFormTextField form={bloc} name="name" label="name" />
      <CustomFormTextField form={bloc} name="message" label="message_to_send" lines={5} />
    </EditorTab>
  );
}
