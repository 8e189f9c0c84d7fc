import Settings from '@mui/icons-material/SettingsOutlined';
import { Box, Button } from '@mui/material';
import { useState } from 'react';
import { useTranslate } from '../base/useTranslate.ts';
import { lines } from '../widget/lines.ts';
import { statusColors, StatusWidget } from '../widget/StatusWidget.tsx';
import type { Integrations } from './OtherRepo.ts';

/** An outside service, and whether the store works with it. */
export function IntegrationsItemWidget({ integration, onTap }: { integration: Integrations; onTap: () => void }) {
  const translate = useTranslate();
  const { name, logoUrl, desc, isConfigured } = integration;
  const label = translate(isConfigured === false ? 'configure' : 'edit');
  return (
    <Box sx={{ p: '20px', mb: '12px', borderRadius: 2, bgcolor: 'background.paper' }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
        <Logo url={logoUrl} />
        <div>
          <Box sx={{ mb: 0.5, fontWeight: 700 }} style={lines(2)}>
            {name}
          </Box>
          {isConfigured ? (
            <StatusWidget color={statusColors.good}>Active</StatusWidget>
          ) : (
            <StatusWidget color={isConfigured === false ? statusColors.idle : statusColors.unset}>
              {translate('not_configured')}
            </StatusWidget>
          )}
        </div>
      </Box>
      <Box sx={{ my: '12px', fontSize: 14, color: 'text.secondary' }}>{desc}</Box>
      <Button
        aria-label={`${label} ${name}`}
        color="secondary"
        variant="contained"
        startIcon={<Settings />}
        onClick={onTap}
      >
        {label}
      </Button>
    </Box>
  );
}

/** The picture comes from elsewhere. */
function Logo({ url }: { url: string }) {
  const [isBroken, setBroken] = useState(false);
  if (!url || isBroken) return <Box sx={{ fontSize: 20, fontWeight: 800 }}>Integrations</Box>;
  return (
    <img
      src={url}
      alt=""
      height={40}
      onError={() => setBroken(true)}
      style={{ maxWidth: '50%', objectFit: 'contain' }}
    />
  );
}
