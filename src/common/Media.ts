import { mapper, numberText, record, text } from '../base/records.ts';

/** A picture or file: one that the service keeps, or one on the phone that is still to be uploaded. */
export type Media = {
  readonly id: string;
  readonly type: 'image' | 'video' | 'audio' | 'document';
  readonly url: string;
  /** Smaller copies of a picture; the widest one is made for banners. */
  readonly thumbnail: { readonly [Size in 'size100x100' | 'size200x200' | 'size500x500' | 'size700x394']: string };
  readonly mimetype: string;
  readonly name?: string;
  /** The file on the phone, as long as the service doesn't have it. */
  readonly file?: File;
};

const noThumbnail = { size100x100: '', size200x200: '', size500x500: '', size700x394: '' };

export const MediaGraphQlEntity = record({
  id: numberText,
  url: text,
  size: record({ _100x100: text, _200x200: text, _500x500: text, _700x394: text }),
});

/** A missing picture has neither id nor address. */
export const MediaGraphQlEntityMapper = mapper(MediaGraphQlEntity, ({ id, url, size }): Media => ({
  id,
  url,
  type: 'image',
  mimetype: '',
  thumbnail: {
    size100x100: size._100x100,
    size200x200: size._200x200,
    size500x500: size._500x500,
    size700x394: size._700x394,
  },
}));

/** A file that the user has just chosen. */
export const localMedia = (file: File, type: Media['type'] = 'image'): Media => ({
  id: '',
  type,
  url: '',
  thumbnail: noThumbnail,
  mimetype: file.type,
  name: file.name,
  file,
});
