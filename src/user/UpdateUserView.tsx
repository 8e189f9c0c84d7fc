import { Box, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import { useTranslate, type TextKey } from '../base/AppLocalizations.ts';
import { useUiState } from '../base/BaseUiState.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';
import { CustomButton } from '../widget/buttons.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { UiStateWidget } from '../widget/UiStateWidget.tsx';
import type { UpdateUserBloc } from './UpdateUserBloc.ts';
import type { User } from './User.ts';

type Props = {
  bloc: UpdateUserBloc<any>;
  title: TextKey;
  onSaved: () => void;
  close: () => void;
  /** The fields. */
  children: (user: User) => ReactNode;
};

/** A page on which users change their own data. It can't be left before they know how the change has ended. */
export function UpdateUserView({ bloc, title, onSaved, close, children }: Props) {
  const translate = useTranslate();
  const isSaving = useUiState(bloc.saving.states, onSaved, undefined, 'common_text_update_failed');
  useBack(() => {
    if (!isSaving) close();
  });
  return (
    <>
      <DravikAppBar title={translate(title)} />
      <UiStateWidget loaded={bloc.fullData}>
        {({ user }) => (
          <Box
            component="form"
            noValidate
            onSubmit={(event) => {
              event.preventDefault();
              bloc.save();
            }}
            sx={{ flex: 1, minHeight: 0, display: 'flex', flexDirection: 'column' }}
          >
            <Stack spacing={2} inert={isSaving} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
              {children(user)}
            </Stack>
            <Box component="footer" sx={{ m: 2 }}>
              <CustomButton isLoading={isSaving}>{translate('save')}</CustomButton>
            </Box>
          </Box>
        )}
      </UiStateWidget>
    </>
  );
}
