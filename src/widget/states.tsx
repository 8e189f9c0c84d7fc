import CheckCircle from '@mui/icons-material/CheckCircleOutlined';
import ErrorIcon from '@mui/icons-material/Error';
import { Backdrop, Box, Button, CircularProgress, Skeleton, Stack, Typography } from '@mui/material';
import type { ReactNode } from 'react';
import noData from '../../assets/images/no_products_data.png';
import { useTranslate } from '../base/useTranslate.ts';
import { CustomButton } from './buttons.tsx';
import { useRolePermission } from './useRolePermission.ts';

/** An error that takes the place of a page's content. */
export function ErrorPage({ error, onRetry }: { error?: string; onRetry?: () => void }) {
  const translate = useTranslate();
  return (
    <Box role="alert" sx={{ m: 'auto', p: 3, textAlign: 'center' }}>
      <ErrorIcon sx={{ fontSize: 40, color: '#BDBDBD' }} />
      <Typography sx={{ mt: '12px' }}>{error ?? translate('common_text_generic_error')}</Typography>
      {onRetry && <Button onClick={onRetry}>{translate('try_again')}</Button>}
    </Box>
  );
}

/** An error among other content, with another try. */
export function ErrorRowWidget({ error, onRetry }: { error?: string; onRetry: () => void }) {
  const translate = useTranslate();
  return (
    <Box role="alert" sx={{ display: 'flex', alignItems: 'center', gap: '12px', p: '12px 16px' }}>
      <ErrorIcon sx={{ color: '#BDBDBD' }} />
      <Typography sx={{ flex: 1 }}>{error ?? translate('common_text_generic_error')}</Typography>
      <Button onClick={onRetry}>{translate('try_again')}</Button>
    </Box>
  );
}

type NoDataProps = {
  title: string;
  description?: string;
  /** What can be done about it, if anything. */
  button?: string;
  onTap?: () => void;
  image?: string;
};

/** The picture has its room before it is there, and leaves some for the text in a low window. */
const pictureStyle = { width: 255, height: 'min(190px, 30vh)', objectFit: 'contain' } as const;

/** What a page shows while there is nothing to show. */
export function NoDataWidget({ title, description, button, onTap = () => {}, image = noData }: NoDataProps) {
  const ifAllowed = useRolePermission();
  return (
    <Box sx={{ flex: 1, overflowY: 'auto', px: '30px', py: 'min(100px, 11vh)', textAlign: 'center' }}>
      <img src={image} alt="" style={pictureStyle} />
      <Typography sx={{ mt: 'min(70px, 8vh)', mb: '12px', fontSize: 17 }}>{title}</Typography>
      <Typography sx={{ color: 'text.hint', fontSize: 12.7, whiteSpace: 'pre-line' }}>{description}</Typography>
      {button && (
        <Box sx={{ mt: '20px', mb: '10px' }}>
          <CustomButton onPressed={ifAllowed('upsert', onTap)}>{button}</CustomButton>
        </Box>
      )}
    </Box>
  );
}

/** The same for one card of a page. */
export const NoDataFoundWidget = ({ message }: { message: string }) => (
  <Box sx={{ p: 3, textAlign: 'center' }}>
    <img src={noData} alt="" style={pictureStyle} />
    <Typography sx={{ mt: '20px', mb: '12px', fontSize: 20, fontWeight: 600 }}>{message}</Typography>
  </Box>
);

/** What a dialog shows when it has done its work, and what comes next. */
export const DoneWidget = ({ title, children }: { title: string; children: ReactNode }) => (
  <Box role="status" sx={{ textAlign: 'center', textWrap: 'balance' }}>
    <CheckCircle color="success" />
    <Typography sx={{ my: 1, fontWeight: 700, color: 'success.dark' }}>{title}</Typography>
    {children}
  </Box>
);

/** Covers what it stands in, a page or a part of it, while something runs. */
export const Loader = ({ message }: { message: string }) => (
  <Backdrop open role="status" sx={{ position: 'absolute', zIndex: 1, color: 'white', fontSize: 18 }}>
    {/* The message can be read whatever is behind it. */}
    <Stack spacing="15px" sx={{ m: 2, p: 2, alignItems: 'center', borderRadius: 2, bgcolor: 'rgb(0 0 0 / 70%)' }}>
      <CircularProgress color="inherit" />
      <span>{message}</span>
    </Stack>
  </Backdrop>
);

/** Placeholders in the shape of the rows that are loading. */
export const CardShimmerWidget = ({ count = 3, height = 60 }): ReactNode => (
  <Box aria-busy="true" sx={{ flex: 'none', overflow: 'hidden' }}>
    {Array.from({ length: count }, (_, index) => (
      <Skeleton key={index} variant="rectangular" height={height} sx={{ mt: '1px' }} />
    ))}
  </Box>
);

/** The same for the tabs above them. */
export const TabBarShimmer = () => (
  <Stack
    direction="row"
    spacing={2}
    sx={{ flex: 'none', p: '13px 16px 12px', borderBottom: '1px solid var(--grey-450)' }}
  >
    {[1, 2, 3].map((tab) => (
      <Skeleton key={tab} variant="rounded" width={100} height={24} />
    ))}
  </Stack>
);

/** The same for a form: three fields under their labels. */
export const FormWidgetShimmer = () => (
  <Stack aria-busy="true" spacing={2} sx={{ p: 2 }}>
    {[1, 2, 3].map((field) => (
      <Stack key={field} spacing="10px">
        <Skeleton variant="rounded" width={80} height={30} />
        <Skeleton variant="rounded" height={40} />
      </Stack>
    ))}
  </Stack>
);
