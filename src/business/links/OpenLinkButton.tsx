/*
 * Draws an icon button that reports an analytics event and then opens an address. The caller picks
 * the event and its properties, so the button isn't tied to one kind of row.
 */
import type { AnalyticsEvent } from '../../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLogin } from '../../base/useLogin.ts';
import type { EventProperties } from '../../phone/Phone.ts';
import { RowButton } from '../../widget/ListRow.tsx';
import { useLaunchURL } from '../../widget/useLaunchURL.ts';

type Props = { name: string; url: string; event: AnalyticsEvent; properties: EventProperties };

/** Stands in the row of a link and opens it in the browser. */
export function OpenLinkButton({ name, url, event, properties }: Props) {
  const { translate } = useBaseState();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const launchURL = useLaunchURL();
  const open = () => {
    // An empty address is neither tracked nor opened, so the event counts only taps that lead
    // somewhere.
    if (!url) return;
    analytics.track(event, properties);
    void launchURL(url);
  };
  // The icon is hidden from screen readers; the name in the label tells apart the buttons of
  // several rows.
  return (
    <RowButton label={`${translate('open_in_browser')} ${name}`} onTap={open}>
      <svg viewBox="0 0 24 24" aria-hidden>
        <path d="M14 3v2h3.6l-9.8 9.8 1.4 1.4L19 6.4V10h2V3zM3 5v16h16v-7h-2v5H5V7h5V5z" />
      </svg>
    </RowButton>
  );
}
