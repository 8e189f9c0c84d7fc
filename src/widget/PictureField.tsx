import { useTranslate, type TextKey } from '../base/AppLocalizations.ts';
import type { FieldProps } from '../base/useField.ts';
import type { Media } from '../common/Media.ts';
import { AddImageWidget } from './AddImageWidget.tsx';
import { ErrorText } from './fields.tsx';
import { usePicture } from './usePicture.tsx';

type Props<Values extends object> = FieldProps<Values, Media | null> & {
  label?: TextKey;
  width?: number | string;
  ratio?: number;
};

/** The picture of an item. A tap asks where to get another one from. */
export function PictureField<Values extends object>(props: Props<Values>) {
  const { label = 'add_photo', width, ratio } = props;
  const translate = useTranslate();
  const { media, error, choose, remove } = usePicture(props, ratio);
  return (
    <div>
      <AddImageWidget
        media={media}
        label={translate(label)}
        width={width}
        ratio={ratio}
        onTap={() => void choose()}
        onRemove={() => void remove()}
      />
      <ErrorText error={error} />
    </div>
  );
}
