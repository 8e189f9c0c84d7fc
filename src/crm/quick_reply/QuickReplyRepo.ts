import { switchMap } from 'rxjs';
import type { ArchiveFilter } from '../../base/ListMainBloc.ts';
import type { ListRequest } from '../../base/ListRequest.ts';
import { done, doneWithObject, mapper, needed, pagedRecord, readableList, record } from '../../base/records.ts';
import { MediaGraphqlShareEntityMapper, type Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource, UPLOAD_SECONDS } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { QuickReplyGraphQlEntity, SavedQuickReply } from './QuickReply.ts';

type AddQuickReplyRequest = {
  id?: string;
  input: { name: string; message: string; type: 'default' | 'share' };
  media?: Media;
};

/** A file may be gone while it is still listed; it is left out then. */
const QuickReplyFile = mapper(record({ media: needed(MediaGraphqlShareEntityMapper) }), ({ media }) => media);

/** The prepared messages of the business. That with which it shares its store has the type "share", others "default". */
export class QuickReplyRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  /** What isn't sent stays as it is: the link always, the attachment when there is none to send. */
  readonly #upsert = this.sends(
    'upsertQuickReply',
    { campaignId: 'Int!', id: 'Int', input: { name: 'String!', message: 'String', mediaId: 'Int?', type: 'String' } },
    needed(SavedQuickReply),
  );
  readonly #addFile = this.sends(
    'addQuickReplyMedia',
    { campaignId: 'Int!', replyId: 'Int!', input: { media: 'Upload' } },
    done,
    { seconds: UPLOAD_SECONDS },
  );

  getQuickReply = this.asks(
    'quickReplies',
    { ...PAGE, search: 'String', filters: { archived: 'Boolean', type: 'String' } },
    pagedRecord(QuickReplyGraphQlEntity),
  );
  /** Those that the user has prepared, without that for sharing the store. */
  getPrepared = ({ filters, ...request }: ListRequest<ArchiveFilter>) =>
    this.getQuickReply({ ...request, filters: { ...filters, type: 'default' } });
  addQuickReply = ({ id, input, media }: AddQuickReplyRequest) =>
    this.#media
      .uploadPicture(media ?? null, 'reply')
      .pipe(switchMap((attachment) => this.#upsert({ id, input: { ...input, mediaId: attachment?.id } })));
  deleteQuickReply = this.sends('moveQuickReply', { campaignId: 'Int!', id: 'Int!', action: 'String!' }, done);
  batchDeleteQuickReply = this.sends('deleteQuickReplyBatch', { campaignId: 'Int!', ids: '[Int]!' }, done);
  reOrderQuickReply = this.sends('reorderQuickReply', { campaignId: 'Int!', ids: '[Int]' }, doneWithObject);

  /** The files that are sent with a message. */
  getQuickReplyImages = this.asks(
    'quickReplyMedias',
    { ...PAGE, quickReplyId: 'Int!' },
    pagedRecord(QuickReplyFile, readableList),
  );
  addQuickReplayImageMedia = ({ replyId, file }: { replyId: string; file: File }) =>
    this.#addFile({ replyId, input: { media: entryOf(file) } });
  deleteQuickReplayMedia = (media: Media) => this.follows(this.#media.deletePicture(media));
}

/** Under which field and file name the service takes the most usual types. */
const usual: Partial<Record<string, [field: string, name: string]>> = {
  'image/jpeg': ['image', 'test.jpg'],
  'image/png': ['image', 'test.jpg'],
  'audio/mp3': ['audio', 'test.mp3'],
  'video/mp4': ['video', 'test.mp4'],
  'application/pdf': ['pdf', 'test.pdf'],
  'text/plain': ['pdf', 'test.pdf'],
};

function entryOf(file: File) {
  const type = file.type === 'audio/mpeg' ? 'audio/mp3' : file.type;
  const [field, name] = usual[type] ?? ['file', file.name];
  const form = new FormData();
  form.set(field, file.slice(0, file.size, type), name);
  return form;
}
