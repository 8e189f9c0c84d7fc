import image from '../../assets/images/not_accessible.png';
import { useTranslate } from '../base/useTranslate.ts';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { NoDataWidget } from '../widget/states.tsx';
import { useLaunchURL } from '../widget/useLaunchURL.ts';

/** Stands for a feature that is set up in the web application only; `url` explains it. */
export function WebFeatureScreen({ title, url }: { title: string; url: string }) {
  const translate = useTranslate();
  const launchURL = useLaunchURL();
  return (
    <>
      <DravikAppBar title={title} />
      <NoDataWidget
        image={image}
        title={translate('feature_not_accessible_from_mobile_app')}
        description={translate('common_text_configure_from_web')}
        button={translate('know_more')}
        onTap={() => void launchURL(url)}
      />
    </>
  );
}
