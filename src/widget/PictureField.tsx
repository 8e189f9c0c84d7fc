import { Box, Stack } from '@mui/material';
import { useId, type ReactNode } from 'react';
import icAddGallery from '../../assets/images/ic_add_gallery.svg';
import icDelete from '../../assets/images/ic_delete.svg';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { isBlank, type Media } from '../common/Media.ts';
import { AddImageWidget } from './AddImageWidget.tsx';
import { CircularIcon } from './buttons.tsx';
import { FieldLabel, useLabel } from './CustomFormTextField.tsx';
import { ErrorText } from './fields.tsx';
import { IconWidget } from './IconWidget.tsx';
import { usePicture } from './usePicture.tsx';

type Props<Values extends object> = FieldProps<Values, Media | null> & {
  label: TextKey;
  isOptional?: boolean;
  /** Says which pictures fit. */
  hint?: TextKey;
  /** What the delete button does, if it doesn't just empty the field. There is none with null. */
  onRemove?: (() => void) | null;
  /** Further buttons, each an `IconAction`. */
  children?: ReactNode;
};

/** A square picture in a form, with what can be done to it beside it. */
export function PictureField<Values extends object>(props: Props<Values>) {
  const { label, isOptional, hint, children, ...field } = props;
  const translate = useTranslate();
  const labelText = useLabel({ label, isOptional });
  const { media, isPreparing, error, choose, remove } = usePicture(field);
  const { onRemove = remove } = props;
  const id = useId();
  return (
    <div role="group" aria-labelledby={id}>
      <FieldLabel id={id}>{labelText}</FieldLabel>
      <Stack inert={isPreparing} direction="row" spacing={1} sx={{ alignItems: 'center' }}>
        <AddImageWidget media={media} isLoading={isPreparing} label={translate(label)} onTap={choose} />
        <IconAction label={translate('gallery')} onTap={choose}>
          <IconWidget src={icAddGallery} />
        </IconAction>
        {children}
        {onRemove && !isBlank(media) && (
          <IconAction label={translate('delete')} onTap={onRemove}>
            <IconWidget src={icDelete} />
          </IconAction>
        )}
      </Stack>
      {hint && <Box sx={{ mt: '6px', fontSize: 12, color: 'text.secondary' }}>{translate(hint)}</Box>}
      <ErrorText error={error} />
    </div>
  );
}

/** What can be done to a picture, beside it. It gives way as far as its label lets it, so that all have room. */
export const IconAction = ({ label, onTap, children }: { label: string; onTap: () => void; children: ReactNode }) => (
  <Box sx={{ flex: '0 1 69px', minWidth: 'min-content', textAlign: 'center', fontSize: 12, color: 'text.secondary' }}>
    <CircularIcon label={label} color="var(--grey-100)" size={50} onTap={onTap}>
      {children}
    </CircularIcon>
    <Box aria-hidden sx={{ mt: '4px' }}>
      {label}
    </Box>
  </Box>
);
