/*
 * Lists the user's businesses, keeps the tapped one in the bloc and saves it when the footer
 * button is pressed. The page holds no state itself: the selection and the progress of saving both
 * come from streams of the bloc. Once saving is through, the user is taken to the home screen.
 */
import CheckCircle from '@mui/icons-material/CheckCircle';
import { Box, List, ListItemAvatar, ListItemButton, ListItemText } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useUiState } from '../../base/useUiState.ts';
import { MyBizBloc } from '../../business/MyBizBloc.ts';
import { useStream } from '../../toolkit/streams.ts';
import { CustomButton } from '../../widget/buttons.tsx';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { CardShimmerWidget } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';

/** Lets a user with several businesses choose the one to work in. */
export function SelectStorePage() {
  const { translate, pushNamedAndRemoveUntil } = useBaseState({ name: 'select-store', className: 'SelectStore' });
  // One bloc serves the list, the selection and the saving, so the button needs no argument: it
  // saves what the last tap put into `selectedBusiness`.
  const bloc = useBloc((login) => new MyBizBloc(login));
  // Rows are compared with this by identity, not by id. It has to be the very object from the
  // loaded list; an equal copy would leave every row unmarked. While it is empty, the button is
  // disabled.
  const selected = useStream(bloc.selectedBusiness);
  // While this is true the list is inert, which blocks clicks and focus, so the choice can't
  // change under a running save. The route call is the follow-up to saving and clears the pages
  // behind it, so going back doesn't lead here again.
  const isSaving = useUiState(bloc.saving.states, () => pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: true }));
  return (
    <>
      <DravikAppBar title="Select Business" onBack="none" />
      <UiStateWidget loaded={bloc.businesses} placeholder={<CardShimmerWidget />}>
        {(businesses) => (
          <>
            <Box inert={isSaving} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
              <List
                component="div"
                disablePadding
                sx={{ borderRadius: 2, border: '1px solid var(--grey-200)', overflow: 'hidden' }}
              >
                {businesses.map((business, index) => (
                  <ListItemButton
                    key={business.id}
                    divider={index < businesses.length - 1}
                    selected={business === selected}
                    aria-pressed={business === selected}
                    onClick={() => bloc.selectedBusiness.next(business)}
                  >
                    <ListItemAvatar>
                      <ProfilePicture media={business.logo} name={business.name} />
                    </ListItemAvatar>
                    <ListItemText primary={business.name} />
                    {business === selected && <CheckCircle color="primary" />}
                  </ListItemButton>
                ))}
              </List>
            </Box>
            <Box component="footer" sx={{ m: 2 }}>
              <CustomButton isLoading={isSaving} isDisabled={!selected} onPressed={bloc.saveSelectedBusiness}>
                {translate('continue')}
              </CustomButton>
            </Box>
          </>
        )}
      </UiStateWidget>
    </>
  );
}
