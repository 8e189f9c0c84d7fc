import Photo from '@mui/icons-material/Photo';
import { use, useCallback, useState, type CSSProperties, type ReactNode } from 'react';
import documentIcon from '../../assets/images/document.svg';
import type { Media } from '../common/Media.ts';
import { RefreshContext } from '../toolkit/PullToRefresh.tsx';
import { IconWidget } from './IconWidget.tsx';

type Props = {
  media?: Media | null;
  width?: number | string;
  /** Width to height. The place is taken before the picture is there. */
  ratio?: number;
  /** The smaller copy that is enough for this place; the whole picture stands in for a missing one. */
  size?: keyof Media['thumbnail'];
  /** Another address of the picture, for when its own has none. */
  fallbackUrl?: string;
  fit?: 'cover' | 'contain';
  /** Stands for a picture that is missing or can't be shown. */
  placeholderIcon?: ReactNode;
  style?: CSSProperties;
};

/** A picture beside the text that says what it shows. */
export function CustomImage(props: Props) {
  const { media, width = 85, ratio = 1, size, fallbackUrl, fit = 'cover', placeholderIcon = <Photo />, style } = props;
  const refresh = use(RefreshContext);
  const [failed, setFailed] = useState({ media, refresh, sources: [] as readonly unknown[] });
  // Whatever is loaded anew is a new chance.
  const broken = failed.media === media && failed.refresh === refresh ? failed.sources : [];
  const sources = media?.type === 'image' ? [media.file, size && media.thumbnail[size], media.url, fallbackUrl] : [];
  const source = sources.find((other) => other && !broken.includes(other));
  return (
    <span aria-hidden style={{ ...boxStyle, width, aspectRatio: ratio, ...style }}>
      {source ? (
        <Picture
          source={source}
          fit={fit}
          onError={() => setFailed({ media, refresh, sources: [...broken, source] })}
        />
      ) : (
        placeholderIcon
      )}
    </span>
  );
}

const boxStyle: CSSProperties = {
  flex: 'none',
  display: 'flex',
  height: 'fit-content',
  alignItems: 'center',
  justifyContent: 'center',
  overflow: 'hidden',
  borderRadius: 6.7,
  background: 'var(--grey-75)',
  color: 'var(--grey-400)',
};

type PictureProps = { source: string | File; fit: Props['fit']; onError: () => void };

/** A file on the phone has an address only as long as it is shown. */
function Picture({ source, fit, onError }: PictureProps) {
  const showFile = useCallback(
    (image: HTMLImageElement) => {
      if (typeof source === 'string') return;
      const url = URL.createObjectURL(source);
      image.src = url;
      return () => URL.revokeObjectURL(url);
    },
    [source],
  );
  return (
    <img
      ref={showFile}
      src={typeof source === 'string' ? source : undefined}
      alt=""
      loading="lazy"
      decoding="async" // what is drawn with it needn't wait
      onError={onError}
      style={{ width: '100%', height: '100%', objectFit: fit }}
    />
  );
}

/** The logo of a business. */
export const CustomStoreLogoImage = ({ media }: { media?: Media | null }) => (
  <CustomImage media={media} width={70} size="size200x200" style={{ borderRadius: 4 }} />
);

/** A flag is one letter made of several characters. */
const letters = new Intl.Segmenter();

/** A person or business: the picture, or else how the name begins. */
export function ProfilePicture({ media, name }: { media?: Media | null; name: string }) {
  const initial = letters.segment(name).containing(0)?.segment ?? '';
  return (
    <CustomImage
      media={media}
      width={40}
      size="size100x100"
      placeholderIcon={/[+\d]/.test(initial) ? '#' : initial}
      style={{ borderRadius: 20, background: 'var(--grey-250)', color: 'var(--text)', fontSize: 16, fontWeight: 600 }}
    />
  );
}

/** The first file of a quick reply, in the place that its row has for it. */
export const QuickReplyCustomImage = ({ media }: { media?: Media | null }) => (
  <CustomImage
    media={media}
    width={91.3}
    size="size200x200"
    placeholderIcon={!media ? 'N/A' : media.type === 'image' ? undefined : <IconWidget src={documentIcon} size={30} />}
    style={{ background: 'var(--grey-250)', color: 'var(--grey-600)', fontSize: 14 }}
  />
);
