import { Box } from '@mui/material';
import { Subject, takeUntil } from 'rxjs';
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc, notArchived, type ArchiveFilter } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useAction, useBloc } from '../../base/useBloc.ts';
import { useLogin, useShared } from '../../base/useLogin.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useUiState } from '../../base/useUiState.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useInFront } from '../../toolkit/NavigatorView.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { BulkSheet, type GetIds } from '../../widget/BulkSheet.tsx';
import { QuickReplyCustomImage } from '../../widget/CustomImage.tsx';
import { ArchiveFilterSheet } from '../../widget/FilterBottomSheet.tsx';
import { lines } from '../../widget/lines.ts';
import { ListAppBar } from '../../widget/ListAppBar.tsx';
import { ListRow, RowButton } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { Loader } from '../../widget/states.tsx';
import { useShare } from '../../widget/useShare.ts';
import { useUpToDate } from '../../widget/useUpToDate.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import { fetchFiles } from './fetchFiles.ts';
import type { QuickReply } from './QuickReply.ts';
import { QuickReplyFiles } from './QuickReplyFiles.ts';
import { QuickReplyRepo } from './QuickReplyRepo.ts';

class QuickReplyBloc extends ListBloc<QuickReply, ArchiveFilter> {
  readonly fetching;
  readonly #left = new Subject<void>();

  constructor(login: LoginModule) {
    const replies = login.get(QuickReplyRepo);
    super(login, {
      main: new ListMainBloc(notArchived, { searchEndsFilter: true }),
      kind: 'QUICK_REPLY',
      load: replies.getPrepared,
      reorder: replies.reOrderQuickReply,
    });
    // What is fetched for nobody could take the place of the files that are shared next.
    const fetch = (reply: QuickReply) => fetchFiles(login.app.config, reply).pipe(takeUntil(this.#left));
    this.fetching = this.does(fetch);
  }

  override dispose() {
    this.#left.next();
    super.dispose();
  }
}

/** The prepared messages. */
export function QuickReplyPage() {
  const { translate, navigateNamed, showBottomSheet, showSnackBar } = useBaseState(ScreenConstants.QUICK_REPLY_PAGE);
  const analytics = useLogin().app.get(AnalyticsHelper);
  const { growing } = useShared(QuickReplyFiles);
  const openWhatsApp = useWhatsApp();
  const getUpToDate = useUpToDate();
  const bloc = useBloc((login) => new QuickReplyBloc(login));
  const isSorting = useStream(bloc.main.reorderMode);

  const send = async (shown: QuickReply) => {
    // A customer gets all files, or none.
    if (growing.value.includes(shown.id)) return showSnackBar(translate('please_wait'));
    const reply = await getUpToDate(shown);
    if (!reply) return;
    if (reply.medias?.length) bloc.fetching.start(reply);
    else void openWhatsApp(reply.message ?? '');
    analytics.track('QUICK_REPLY_SENT', { 'Quick Reply Id': reply.id, 'Quick Reply Name': reply.name });
  };

  return (
    <>
      <ListAppBar
        main={bloc.main}
        list={bloc}
        title={translate('quick_replies')}
        filterPage={ArchiveFilterSheet}
        menu={[]}
        selection={{
          label: 'select_quick_replies',
          hasBrackets: true,
          changeAll: (getIds) => showBottomSheet(QuickReplyBulkActionPage, { getIds }),
        }}
      />
      <Box sx={{ position: 'relative', flex: 1, minHeight: 0, display: 'flex', flexDirection: 'column' }}>
        <ListView
          bloc={bloc}
          row={(reply, { onEdit }) => (
            <QuickReplyItemWidget quickReply={reply} onTap={onEdit} onShare={onEdit && (() => void send(reply))} />
          )}
          opensAlways={!isSorting}
          openEditor={(quickReply) => navigateNamed('/addQuickReply', { quickReply })}
          missing={translate('quick_replies')}
          addLabel={translate('add_quick_reply')}
          rowHeight={116}
        />
        <FetchingWidget fetching={bloc.fetching} />
      </Box>
    </>
  );
}

/** Deletes the ticked messages. */
function QuickReplyBulkActionPage({ getIds, close }: { getIds: GetIds; close: Close<boolean> }) {
  const { batchDeleteQuickReply } = useShared(QuickReplyRepo);
  const deleting = useAction(() => batchDeleteQuickReply({ ids: getIds() }));
  return (
    <BulkSheet
      kind="QUICK_REPLY"
      getIds={getIds}
      changing={deleting}
      deletion={{
        label: 'delete_quick_replies',
        message: 'quick_reply_text_confirm_delete_selected',
        positive: 'yes',
        negative: 'no',
        onDelete: deleting.start,
      }}
      close={close}
    />
  );
}

/** Covers the list while files are fetched, and then shares them with their message, if the user still waits for that. */
function FetchingWidget({ fetching }: Pick<QuickReplyBloc, 'fetching'>) {
  const translate = useTranslate();
  const share = useShare();
  const isInFront = useInFront();
  const isFetching = useUiState(fetching.states, ({ message, files }) => {
    if (isInFront()) void share(message ?? '', files);
  });
  return isFetching && <Loader message={translate('common_text_wait_for_download')} />;
}

type ItemProps = { quickReply: QuickReply; onTap?: () => void; onShare?: () => void };

function QuickReplyItemWidget({ quickReply, onTap, onShare }: ItemProps) {
  const translate = useTranslate();
  const { name, message, url, medias = [] } = quickReply;
  return (
    <ListRow
      leading={<QuickReplyCustomImage media={medias.find(({ type }) => type === 'image') ?? medias[0]} />}
      title={<span style={lines(2)}>{name}</span>}
      subtitle={
        <>
          <span style={lines(2)}>{message}</span>
          {url}
        </>
      }
      trailing={
        onShare && (
          <RowButton label={`${translate('share')} ${name}`} onTap={onShare}>
            <img src={icWhatsApp} width={24} alt="" />
          </RowButton>
        )
      }
      onTap={onTap}
    />
  );
}
