import Description from '@mui/icons-material/DescriptionOutlined';
import Language from '@mui/icons-material/Language';
import Person from '@mui/icons-material/PersonOutlined';
import Shield from '@mui/icons-material/ShieldOutlined';
import { Box, Typography } from '@mui/material';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useStream } from '../toolkit/streams.ts';
import { MyProfileOptionTile, MyProfilePage } from '../user/MyProfilePage.tsx';
import { ContactUsButton } from '../widget/ContactUsButton.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { useLegalPage } from '../widget/useLegalPage.ts';
import { FullScreenSwitch } from './FullScreenSwitch.tsx';
import { MorePageBloc } from './MorePageBloc.ts';

/** What concerns the user and the phone rather than the business. */
export function MorePage() {
  const { translate, navigate, navigateNamed } = useBaseState({ name: 'more', className: 'More' });
  const bloc = useBloc((login) => new MorePageBloc(login));
  const appVersion = useStream(bloc.appVersion);
  const openLegalPage = useLegalPage();
  return (
    <>
      <DravikAppBar title={translate('account')} actions={<ContactUsButton />} />
      <Box className="slides-in" sx={{ flex: 1, overflowY: 'auto', p: 2, bgcolor: 'grey.100' }}>
        <Box sx={cardStyle}>
          <FullScreenSwitch bloc={bloc} />
        </Box>
        <Box sx={{ ...cardStyle, my: 2 }}>
          <MyProfileOptionTile
            icon={<Person />}
            label={translate('my_profile')}
            onTap={() => void navigate(MyProfilePage)}
          />
          <MyProfileOptionTile
            icon={<Language />}
            label={translate('languages')}
            onTap={() => void navigateNamed('/changeLanguage')}
          />
          <MyProfileOptionTile
            icon={<Shield />}
            label={translate('privacy_policy')}
            onTap={() => void openLegalPage('privacy_policy')}
          />
          <MyProfileOptionTile
            icon={<Description />}
            label={translate('terms_of_use')}
            onTap={() => void openLegalPage('terms_of_use')}
          />
        </Box>
        <Typography variant="caption" component="p" sx={{ textAlign: 'center', color: 'grey.600' }}>
          v{appVersion}
        </Typography>
      </Box>
    </>
  );
}

const cardStyle = { borderRadius: 2, overflow: 'hidden', bgcolor: 'white', '& > :last-child': { borderBottom: 0 } };
