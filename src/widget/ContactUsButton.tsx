import { useBaseState } from '../base/useBaseState.ts';
import { openEmail } from '../common/NavHelper.ts';
import { ToolbarTextButton } from './ToolbarButton.tsx';

/** The action of an app bar that starts an e-mail to the support. */
export function ContactUsButton() {
  const { config, translate, showSnackBar } = useBaseState();
  const write = async () => {
    const isOpened = await openEmail(config, '[Enter your query here]', 'Query regarding Castova');
    if (!isOpened) showSnackBar(translate('no_email_app_found_on_device'), { isError: true });
  };
  return <ToolbarTextButton label={translate('contact_us')} onTap={() => void write()} />;
}
