import image from '../../assets/images/not_accessible.png';
import { useBaseState } from '../base/BaseState.ts';
import { launchURL } from '../common/links.ts';
import { DravikAppBar } from './DravikAppBar.tsx';
import { NoDataWidget } from './states.tsx';

/** Stands for a feature that is set up in the web application only; `url` explains it. */
export function WebFeatureScreen({ title, url }: { title: string; url: string }) {
  const { config, translate, showSnackBar } = useBaseState();
  const open = async () => {
    if (!(await launchURL(config, url))) showSnackBar(translate('unable_to_open_url'));
  };
  return (
    <>
      <DravikAppBar title={title} />
      <NoDataWidget
        image={image}
        title={translate('feature_not_accessible_from_mobile_app')}
        description={translate('common_text_configure_from_web')}
        button={translate('know_more')}
        onTap={open}
      />
    </>
  );
}
