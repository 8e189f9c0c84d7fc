/*
 * Lists the numbers held by the form, with a switch for each and a button that adds one. A switch
 * goes through the shared "numbers" switches, which save it with saveMobile and report it on
 * status.saved; a new number comes from a dialog. Both ways end in onChanged, which puts a new
 * list into the form.
 */
import { Box, Button } from '@mui/material';
import type { FormBloc } from '../../base/FormBloc.ts';
import { SharedSwitches } from '../../base/SharedSwitches.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useField } from '../../base/useField.ts';
import { useShared } from '../../base/useLogin.ts';
import { useUiState } from '../../base/useUiState.ts';
import { useListen, useStream } from '../../toolkit/streams.ts';
import { CustomSwitch } from '../../widget/toggles.tsx';
import type { Mobile } from '../Mobile.ts';
import { AddMobileDialog } from '../numbers/AddMobileDialog.tsx';
import { MobileRepo } from '../numbers/MobileRepo.ts';
import type { BusinessValues } from './AddBusinessMainBloc.ts';

/** The numbers of a new business, each shown to customers or not. They are saved at once, and not with the form. */
export function DisplayedNumbers({ form }: { form: FormBloc<BusinessValues> }) {
  const { translate, showDialog, showSnackBar } = useBaseState();
  const { saveMobile, getMobilesDetails } = useShared(MobileRepo);
  const { value, onChanged } = useField(form, 'mobiles');
  // Reads the form at the moment of the call. The value from the last render could be outdated
  // once the dialog closes, and writing it back would undo a switch that was saved meanwhile.
  const current = () => form.values.value.mobiles;
  const status = useShared(SharedSwitches).of<Mobile>('numbers', saveMobile, getMobilesDetails);
  // Changes by the number's id, laid over the number below to decide how its switch stands. Where
  // there is none, spreading undefined adds nothing and the number's own status counts.
  const wanted = useStream(status.wanted);
  // The saved number takes its old place, so the order stays; one that isn't in this form changes
  // nothing.
  useListen(status.saved, (saved) => onChanged(current().map((mobile) => (mobile.id === saved.id ? saved : mobile))));
  useUiState(status.states, () => showSnackBar(translate('common_text_mobile_status_update_successfully')));

  // A dialog that gives nothing leaves the list alone, and so does a number already in it: with
  // ids 4 and 7, another 7 isn't added.
  const add = async () => {
    const added = await showDialog(AddMobileDialog);
    if (added && !current().some(({ id }) => id === added.id)) onChanged([...current(), added]);
  };
  return (
    <Box sx={{ fontSize: 14 }}>
      <Box sx={{ ...rowStyle, mx: '2px', mb: '6px', color: 'text.secondary' }}>
        {translate('whatsapp_number')}
        {value.length > 0 && <span>{translate('display')}</span>}
      </Box>
      {value.map((mobile) => (
        <Box
          key={mobile.id}
          component="label"
          sx={{ ...rowStyle, minHeight: 48, borderTop: '1px solid var(--grey-200)' }}
        >
          {mobile.internationalFormat || mobile.mobile}
          <CustomSwitch
            value={{ ...mobile, ...wanted.get(mobile.id) }.status === 'active'}
            onToggle={(isOn) => status.change(mobile, { status: isOn ? 'active' : 'inactive' })}
          />
        </Box>
      ))}
      <Button fullWidth color="secondary" variant="contained" onClick={() => void add()}>
        {`+ ${translate('add_number')}`}
      </Button>
    </Box>
  );
}

const rowStyle = { display: 'flex', alignItems: 'center', justifyContent: 'space-between' };
