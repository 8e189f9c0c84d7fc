import { Box, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { CustomButton } from '../widget/buttons.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { Form } from '../widget/Form.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import { useRunning } from '../widget/useRunning.ts';
import type { UpdateUserBloc } from './UpdateUserBloc.ts';
import type { User } from './User.ts';

type Props = {
  bloc: UpdateUserBloc<any>;
  title: TextKey;
  onSaved: () => void;
  /** The fields. */
  children: (user: User) => ReactNode;
};

/** A page on which users change their own data. */
export function UpdateUserView({ bloc, title, onSaved, children }: Props) {
  const translate = useTranslate();
  const isSaving = useRunning(bloc.saving.states, onSaved, undefined, 'common_text_update_failed');
  return (
    <>
      <DravikAppBar title={translate(title)} />
      <UiStateWidget loaded={bloc.fullData}>
        {({ user }) => (
          <Form onSubmit={bloc.saving.start} sx={{ flex: 1, minHeight: 0, display: 'flex', flexDirection: 'column' }}>
            <Stack spacing={2} inert={isSaving} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
              {children(user)}
            </Stack>
            <Box component="footer" sx={{ m: 2 }}>
              <CustomButton isLoading={isSaving}>{translate('save')}</CustomButton>
            </Box>
          </Form>
        )}
      </UiStateWidget>
    </>
  );
}
