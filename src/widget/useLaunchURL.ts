import { useBaseState } from '../base/useBaseState.ts';
import { launchURL } from '../common/links.ts';

/** Opens an address outside the application. When nothing can open it, the user is told. */
export function useLaunchURL() {
  const { config, translate, showSnackBar } = useBaseState();
  return async (url: string) => {
    if (!(await launchURL(config, url))) showSnackBar(translate('unable_to_open_url'), { isError: true });
  };
}
