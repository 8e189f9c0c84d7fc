import Campaign from '@mui/icons-material/CampaignOutlined';
import Facebook from '@mui/icons-material/Facebook';
import Laptop from '@mui/icons-material/Laptop';
import Map from '@mui/icons-material/MapOutlined';
import Star from '@mui/icons-material/StarBorder';
import { Box, Divider, ListItemButton } from '@mui/material';
import type { ReactNode } from 'react';
import type { AnalyticsEvent } from '../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLogin } from '../base/useLogin.ts';
import { useLaunchURL } from '../widget/useLaunchURL.ts';
import type { DashboardSelection } from './useTargets.ts';

/** What leads to the community, the news and the product's other forms. */
export function HomeFooter({ onOpen }: { onOpen: (selection: DashboardSelection) => void }) {
  const { config, translate } = useBaseState();
  const launchURL = useLaunchURL();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const track = (event: AnalyticsEvent) => analytics.track(event, { Location: 'Home Screen Footer' });
  const openCommunity = () => {
    track('CLICKED_JOIN_FACEBOOK_GROUP');
    void launchURL(`${config.webSiteUrl}community`);
  };
  /** In the browser, since the phone hands this address back to the application. */
  const openWebApp = async () => {
    track('CLICKED_CASTOVA_FOR_PC');
    if (!(await config.phone.openInBrowser(config.webAppUrl))) await launchURL(config.webAppUrl);
  };
  return (
    <Box component="footer" sx={{ mx: -2, bgcolor: 'white' }}>
      <DashboardListItemWidget
        icon={<Facebook />}
        title={translate('join_our_facebook_group')}
        subtitle={translate('common_text_get_community_help')}
        onTap={openCommunity}
      />
      <Divider />
      <DashboardListItemWidget
        icon={<Map />}
        title={translate('road_map')}
        subtitle={translate('common_text_product_progress')}
        onTap={() => onOpen('road_map')}
      />
      <DashboardListItemWidget
        icon={<Campaign />}
        title={translate('whats_new')}
        subtitle={translate('common_text_latest_updates')}
        onTap={() => onOpen('whats_new')}
      />
      <DashboardListItemWidget
        icon={<Laptop />}
        title={translate('castova_for_pc')}
        subtitle={`${translate('visit')} ${new URL(config.webAppUrl).host}`}
        onTap={openWebApp}
      />
      {config.phone.hasStoreListing && (
        <DashboardListItemWidget
          icon={<Star />}
          title={translate('rate_us')}
          subtitle={translate('common_text_feedback')}
          onTap={() => onOpen('rate_us')}
        />
      )}
      <Divider />
    </Box>
  );
}

type RowProps = { icon: ReactNode; title: string; subtitle: string; onTap: () => void };

const DashboardListItemWidget = ({ icon, title, subtitle, onTap }: RowProps) => (
  <ListItemButton
    onClick={onTap}
    sx={{ gap: 2, minHeight: 60, color: 'text.secondary', '& svg': { fontSize: 26, color: 'grey.400' } }}
  >
    {icon}
    <span>
      <Box component="span" sx={{ display: 'block', fontSize: 14, color: 'text.primary' }}>
        {title}
      </Box>
      <span style={{ fontSize: 12 }}>{subtitle}</span>
    </span>
  </ListItemButton>
);
