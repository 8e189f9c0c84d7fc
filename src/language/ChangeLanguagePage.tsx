import CheckCircle from '@mui/icons-material/CheckCircle';
import CircleOutlined from '@mui/icons-material/CircleOutlined';
import { Box, ButtonBase, Typography } from '@mui/material';
import { useLayoutEffect } from 'react';
import picture from '../../assets/images/language_logo.svg';
import en from '../../assets/localization/en.json';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useLogin } from '../base/useLogin.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useStream } from '../toolkit/streams.ts';
import { CustomButton } from '../widget/buttons.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { LocalizationBloc } from './LocalizationBloc.ts';

const LANGUAGES = [
  { id: 'en', name: 'English', nativeName: 'English' },
  { id: 'fr', name: 'French', nativeName: 'Française' },
  { id: 'pt', name: 'Portuguese', nativeName: 'Português' },
  { id: 'es', name: 'Spanish', nativeName: 'Español' },
];

type Props = { isFromSplashScreen?: boolean; close: Close<boolean> };

/** Lets the user pick the language of the application; on the first start it comes before everything else. */
export function ChangeLanguagePage({ isFromSplashScreen = false, close }: Props) {
  const { translate } = useBaseState({ name: 'change-language-page', className: 'ChangeLanguage' });
  const { app } = useLogin();
  const bloc = useBloc((login) => new LocalizationBloc(login));
  const selected = useStream(bloc.selectedLanguage);
  const isLoading = useUiState(bloc.languageFileState, () => close(true));

  // The first start knows no texts yet.
  useLayoutEffect(() => {
    if (isFromSplashScreen) app.get(AppLocalizations).show('en', en);
  }, [app, isFromSplashScreen]);

  const save = () => {
    const language = LANGUAGES.find(({ id }) => id === selected);
    if (!isFromSplashScreen) app.get(AnalyticsHelper).track('LANGUAGE_CHANGED', { Language: language?.name });
    bloc.downloadTranslations();
  };

  return (
    <>
      <DravikAppBar title={translate('select_language')} onBack={isFromSplashScreen ? 'none' : undefined} />
      <Box sx={{ flex: 1, overflowY: 'auto', p: 2, textAlign: 'center' }}>
        <img src={picture} width={200} height={140} alt="" />
        <Typography variant="h5" component="h2" sx={{ mt: 3 }}>
          {translate('select_language')}
        </Typography>
        <Typography sx={{ my: 1, color: 'text.secondary', fontSize: 14 }}>
          {translate('language_hint_selection')}
        </Typography>
        <Box role="radiogroup" sx={{ mt: 3, display: 'grid', gap: '12px' }}>
          {LANGUAGES.map(({ id, name, nativeName }) => {
            const isSelected = id === selected;
            return (
              <ButtonBase
                key={id}
                role="radio"
                aria-checked={isSelected}
                onClick={() => bloc.selectedLanguage.next(id)}
                sx={{
                  justifyContent: 'start',
                  gap: '12px',
                  p: 2,
                  borderRadius: 1,
                  fontSize: 16,
                  border: `1px solid ${isSelected ? 'var(--primary)' : 'var(--grey-450)'}`,
                  bgcolor: isSelected ? '#D5DEFE' : 'grey.100',
                }}
              >
                {isSelected ? <CheckCircle color="primary" /> : <CircleOutlined sx={{ color: 'grey.450' }} />}
                {`${name}  (${nativeName})`}
              </ButtonBase>
            );
          })}
        </Box>
      </Box>
      <Box component="footer" sx={{ m: 2 }}>
        <CustomButton isLoading={isLoading} onPressed={save}>
          {translate(isFromSplashScreen ? 'continue' : 'save')}
        </CustomButton>
      </Box>
    </>
  );
}
