import { Box, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import icAddGallery from '../../../assets/images/ic_add_gallery.svg';
import icDelete from '../../../assets/images/ic_delete.svg';
import { useBaseState } from '../../base/BaseState.ts';
import type { FormBloc } from '../../base/FormBloc.ts';
import { isBlank } from '../../common/Media.ts';
import { AddImageWidget } from '../../widget/AddImageWidget.tsx';
import { CircularIcon } from '../../widget/buttons.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { usePicture } from '../../widget/usePicture.tsx';
import type { BusinessValues } from './AddBusinessMainBloc.ts';

type Props = { form: FormBloc<BusinessValues> };

/** How the business presents itself: its logo, its cover and its name. */
export function AddBusinessStepOne({ form }: Props) {
  useBaseState({ name: 'add-business-step-one', className: 'AddBusinessStepOne' });
  return (
    <>
      <LogoField form={form} />
      <CoverField form={form} />
      <CustomFormTextField form={form} name="name" label="business_name" />
    </>
  );
}

function LogoField({ form }: Props) {
  const { translate } = useBaseState();
  const { media, choose, remove } = usePicture({ form, name: 'logo' });
  return (
    <div>
      <FieldLabel>{translate('profile_image')}</FieldLabel>
      <Stack direction="row" spacing="27px" sx={{ alignItems: 'center' }}>
        <AddImageWidget media={media} label={translate('profile_image')} onTap={choose} />
        <IconAction label={translate('gallery')} onTap={choose}>
          <IconWidget src={icAddGallery} />
        </IconAction>
        {!isBlank(media) && (
          <IconAction label={translate('delete')} onTap={remove}>
            <IconWidget src={icDelete} />
          </IconAction>
        )}
      </Stack>
      <Box sx={{ mt: '6px', fontSize: 12, color: 'text.secondary' }}>{translate('business_text_logo_hint')}</Box>
    </div>
  );
}

const IconAction = ({ label, onTap, children }: { label: string; onTap: () => void; children: ReactNode }) => (
  <Box sx={{ textAlign: 'center', fontSize: 12, color: 'text.secondary' }}>
    <CircularIcon label={label} color="#F3F4F6" size={50} onTap={onTap}>
      {children}
    </CircularIcon>
    <Box aria-hidden sx={{ mt: '4px' }}>
      {label}
    </Box>
  </Box>
);

/** A cover that the service keeps has to be removed before another one is chosen. */
function CoverField({ form }: Props) {
  const { translate } = useBaseState();
  const { media, select, remove } = usePicture({ form, name: 'cover' }, 16 / 9);
  return (
    <div>
      <FieldLabel>{translate('cover_image')}</FieldLabel>
      <AddImageWidget
        media={media}
        label={translate('cover_image')}
        width="100%"
        ratio={16 / 9}
        onTap={media?.id ? undefined : select}
        onRemove={remove}
      />
    </div>
  );
}
