import { useBaseState } from '../base/useBaseState.ts';
import { shareOnWhatsApp } from '../common/ShareUtils.ts';

/** Opens WhatsApp with a text, for one number or for somebody whom the user picks. Without WhatsApp the user is told. */
export function useWhatsApp() {
  const { config, translate, showSnackBar } = useBaseState();
  return async (text: string, contact?: string) => {
    const isOpen = await shareOnWhatsApp(config, text, contact?.replaceAll(/[^+\d]/g, ''));
    if (!isOpen) showSnackBar(translate('common_text_install_whatsapp'), { isError: true });
    return isOpen;
  };
}
