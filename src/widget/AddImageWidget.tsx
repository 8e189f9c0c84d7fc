import AddPhotoAlternate from '@mui/icons-material/AddPhotoAlternate';
import Cancel from '@mui/icons-material/Cancel';
import Photo from '@mui/icons-material/Photo';
import { Box, ButtonBase, CircularProgress, IconButton } from '@mui/material';
import type { CSSProperties, ReactNode } from 'react';
import icAddGallery from '../../assets/images/ic_add_gallery.svg';
import { useTranslate } from '../base/useTranslate.ts';
import { isBlank, type Media } from '../common/Media.ts';
import { CustomImage } from './CustomImage.tsx';
import { IconWidget } from './IconWidget.tsx';

type Props = {
  media?: Media | null;
  /** Whether a picture for it is being opened. */
  isLoading?: boolean;
  /** Says what the picture is for. */
  label: string;
  /** Without it the picture can only be looked at. */
  onTap?: () => void;
  /** With it a picture has a button that removes it. */
  onRemove?: () => void;
  width?: number | string;
  /** Width to height. */
  ratio?: number;
};

/** The place of a picture in a form, with a dashed frame while it is empty. */
export const AddImageWidget = (props: Props) => (
  <Tile {...props} frame={{ border: '1px dashed var(--grey-300)', color: 'var(--grey-300)' }}>
    {props.onTap ? <IconWidget src={icAddGallery} /> : <Photo />}
  </Tile>
);

/** The same with its label inside while it is empty. */
export const AddTextImageWidget = (props: Props) => (
  <Tile {...props} frame={{ background: 'var(--grey-200)', color: 'var(--grey-600)' }}>
    <AddPhotoAlternate />
    {props.label}
  </Tile>
);

function Tile(props: Props & { frame: CSSProperties; children: ReactNode }) {
  const { media, isLoading = false, label, onTap, onRemove, width = 120, ratio = 1, frame, children } = props;
  const translate = useTranslate();
  return (
    <Box sx={{ position: 'relative', flex: 'none', width }}>
      <ButtonBase
        aria-label={label}
        disabled={!onTap || isLoading}
        onClick={onTap}
        style={isBlank(media) ? frame : undefined}
        sx={{ width: '100%', aspectRatio: ratio, flexDirection: 'column', fontSize: 12, borderRadius: 1 }}
      >
        {isBlank(media) ? (
          children
        ) : (
          <CustomImage media={media} width="100%" ratio={ratio} fallbackUrl={media?.thumbnail.size500x500} />
        )}
      </ButtonBase>
      {isLoading && (
        <CircularProgress aria-label={label} size={28} sx={{ position: 'absolute', inset: 0, m: 'auto' }} />
      )}
      {onRemove && !isBlank(media) && (
        <IconButton
          aria-label={translate('remove_picture')}
          onClick={onRemove}
          sx={{ position: 'absolute', top: 0, right: 0, color: 'primary.main' }}
        >
          <Cancel sx={{ borderRadius: '50%', bgcolor: 'white' }} />
        </IconButton>
      )}
    </Box>
  );
}
