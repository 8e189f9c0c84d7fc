import { useBaseState } from '../base/useBaseState.ts';

/** Copies a text, and says that this was done, or that it failed. */
export function useCopy() {
  const { config, translate, showSnackBar } = useBaseState();
  return async (text: string, done = translate('common_text_copied_to_clipboard')) => {
    const isCopied = await config.phone.copy(text);
    showSnackBar(isCopied ? done : translate('common_text_generic_error'), { isError: !isCopied });
  };
}
