import { Box } from '@mui/material';
import { useState } from 'react';
import Cropper from 'react-easy-crop';
import 'react-easy-crop/react-easy-crop.css';
import { useBaseState } from '../base/useBaseState.ts';
import { compressImage, type Area } from '../common/ImagePickerHelper.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { CustomButton } from './buttons.tsx';
import { DravikAppBar } from './DravikAppBar.tsx';

type Props = {
  picture: File;
  /** An address of the picture. */
  url: string;
  /** Width to height of the frame. */
  ratio: number;
  /** Says that the picture can't be read. */
  onFail: () => void;
  close: Close<File>;
};

/** Lets the user move and zoom a picture behind a frame; closes with what the frame shows, fit for an upload. */
export function CropPage({ picture, url, ratio, onFail, close }: Props) {
  const { translate } = useBaseState();
  const [crop, setCrop] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(1);
  const [area, setArea] = useState<Area>();
  const [isLoading, setLoading] = useState(false);
  const fail = () => {
    onFail();
    close();
  };
  const apply = () => {
    setLoading(true);
    compressImage(picture, area).then(close, fail);
  };
  return (
    <>
      <DravikAppBar title={translate('crop_photo')} />
      <Box inert={isLoading} sx={{ flex: 1, position: 'relative', bgcolor: 'black' }}>
        <Cropper
          disableAutomaticStylesInjection
          image={url}
          aspect={ratio}
          crop={crop}
          zoom={zoom}
          mediaProps={{ onError: fail }}
          onCropChange={setCrop}
          onZoomChange={setZoom}
          onCropAreaChange={(_, pixels) => setArea(pixels)}
        />
      </Box>
      <Box component="footer" inert={isLoading} sx={{ flex: 'none', m: 2 }}>
        <CustomButton isLoading={isLoading} isDisabled={!area} onPressed={apply}>
          {translate('apply')}
        </CustomButton>
      </Box>
    </>
  );
}
