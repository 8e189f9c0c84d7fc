import MusicNote from '@mui/icons-material/MusicNote';
import Videocam from '@mui/icons-material/Videocam';
import { useState } from 'react';
import { map, Subject } from 'rxjs';
import documentIcon from '../../../assets/images/document.svg';
import icDelete from '../../../assets/images/ic_delete.svg';
import type { BaseUiState } from '../../base/BaseUiState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useLogin, useShared } from '../../base/useLogin.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useUiState } from '../../base/useUiState.ts';
import type { Media } from '../../common/Media.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { useStream } from '../../toolkit/streams.ts';
import { useConfirmationDialog } from '../../widget/AppDialog.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { ListRow, RowButton, RowNumber } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { useLoadingDialog } from '../../widget/LoadingDialog.tsx';
import { Loader } from '../../widget/states.tsx';
import { useImagePicker } from '../../widget/useImagePicker.ts';
import { ImageChooserDialog } from '../../widget/usePicture.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import type { QuickReply } from './QuickReply.ts';
import { QuickReplyFiles } from './QuickReplyFiles.ts';
import { QuickReplyRepo } from './QuickReplyRepo.ts';

/** The files that are sent with a message. */
export function QuickReplyMediaWidget({ quickReply: { id } }: { quickReply: QuickReply }) {
  const { translate, showDialog, showSnackBar } = useBaseState();
  const { deleteQuickReplayMedia } = useLogin().get(QuickReplyRepo);
  const files = useShared(QuickReplyFiles);
  const bloc = useBloc((login) => {
    const { getQuickReplyImages } = login.get(QuickReplyRepo);
    return new ListBloc(login, {
      load: (request) => getQuickReplyImages({ quickReplyId: id, ...request }),
    });
  });
  const items = useStream(bloc.state, (list) => list.items);
  const isGrowing = useStream(files.growing, (ids) => ids.includes(id));
  const { pickFiles, pickImages, isPreparing } = useImagePicker();
  const ifAllowed = useRolePermission();
  const confirm = useConfirmationDialog();
  const runInDialog = useLoadingDialog();
  const [uploads] = useState(() => new Subject<BaseUiState<unknown>>());
  useUiState(uploads);

  const pick = async () => {
    const source = await showDialog(ImageChooserDialog, { isFile: true });
    if (source === 'camera') return (await pickImages({ useCamera: true }))[0]?.file;
    return source && (await pickFiles())[0];
  };
  const add = async () => {
    const file = await pick();
    const unknown = translate('file_upload_error');
    if (file?.type) {
      const states = files.add(id, file).pipe(
        map((state) => {
          const isUnknown = state.state === 'error' && state.error?.includes('application/octet-stream');
          return isUnknown ? { ...state, error: unknown } : state;
        }),
      );
      states.subscribe((state) => uploads.next(state));
    } else if (file) showSnackBar(unknown, { isError: true });
  };
  const remove = async (media: Media) => {
    if (!(await confirm('remove_picture', 'common_text_confirm_remove_data', 'remove'))) return;
    await runInDialog(() => deleteQuickReplayMedia(media));
    files.tellOf(id); // also when there was no answer
  };

  return (
    <>
      <ListView
        bloc={bloc}
        row={(media) => (
          <QuickReplayListImageWidget
            media={media}
            place={items.indexOf(media) + 1}
            onDelete={ifAllowed('delete', () => void remove(media))}
          />
        )}
        openEditor={() => add()}
        missing={translate('files')}
        addLabel={translate('add_file')}
      />
      {(isGrowing || isPreparing) && <Loader message={translate('please_wait')} />}
    </>
  );
}

const ICONS = {
  image: undefined,
  video: <Videocam />,
  audio: <MusicNote />,
  document: <IconWidget src={documentIcon} />,
};

type ItemProps = { media: Media; place: number; onDelete: () => void };

function QuickReplayListImageWidget({ media, place, onDelete }: ItemProps) {
  const translate = useTranslate();
  return (
    <ListRow
      leading={
        <>
          <CustomImage media={media} width={48} placeholderIcon={ICONS[media.type]} />
          <RowNumber>{place}</RowNumber>
        </>
      }
      title={
        <>
          <div className="list-row-subtitle">{translate('type')}</div>
          {firstCapital(media.type)}
        </>
      }
      trailing={
        <RowButton label={`${translate('remove')} ${translate('file').toLowerCase()} ${place}`} onTap={onDelete}>
          <IconWidget src={icDelete} size={20} />
        </RowButton>
      }
    />
  );
}
