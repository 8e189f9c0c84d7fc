import { Button, Stack } from '@mui/material';
import { useTranslate } from '../base/useTranslate.ts';
import type { RateAction } from '../common/AppReviewManager.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog } from '../widget/AppDialog.tsx';

const ACTIONS: readonly RateAction[] = ['rate', 'maybe_later', 'no_thanks'];

/** Asks whether the user would rate the application. */
export function CustomRateDialog({ close }: { close: Close<RateAction> }) {
  const translate = useTranslate();
  return (
    <AppDialog title={translate('enjoy_using_castova')} close={() => close()}>
      {translate('common_text_review_app')}
      <Stack sx={{ mt: '12px' }}>
        {ACTIONS.map((action) => (
          <Button key={action} onClick={() => close(action)}>
            {translate(action)}
          </Button>
        ))}
      </Stack>
    </AppDialog>
  );
}
