import CheckCircle from '@mui/icons-material/CheckCircle';
import RadioButtonUnchecked from '@mui/icons-material/RadioButtonUnchecked';
import { Box, Button, Collapse, Radio } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useTranslate } from '../base/useTranslate.ts';
import './cards.css';

/** A row of a list. */
export const CustomCardWidget = ({ children }: { children: ReactNode }) => (
  <div style={{ padding: '12px 16px', background: 'white', borderBottom: '1px solid var(--grey-100)' }}>{children}</div>
);

type NoticeProps = {
  title: string;
  icon?: ReactNode;
  /** What can be done about it, where more credits help. */
  buttons?: { onBuyNow: () => void; onKnowMore: () => void };
  children?: ReactNode;
};

/** A warning inside a page. */
export function ProCardWidget({ title, icon, buttons, children }: NoticeProps) {
  const translate = useTranslate();
  return (
    <Box sx={{ mt: buttons ? 0 : '10px', p: 2.5, borderRadius: 1, fontSize: 14, color: ORANGE, bgcolor: 'accent.50' }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: '10px', fontSize: 16, fontWeight: 600 }}>
        {icon}
        {title}
      </Box>
      <Box sx={{ my: '12px' }}>{children}</Box>
      {buttons && (
        <Box sx={{ display: 'flex', gap: '12px' }}>
          <Button fullWidth variant="contained" onClick={buttons.onBuyNow} sx={{ bgcolor: ORANGE }}>
            {translate('buy_now')}
          </Button>
          <Button fullWidth variant="outlined" onClick={buttons.onKnowMore} sx={{ color: ORANGE, borderColor: ORANGE }}>
            {translate('know_more')}
          </Button>
        </Box>
      )}
    </Box>
  );
}

/** Dark enough to be read, on the card and under white text. */
const ORANGE = 'accent.dark';

type OptionProps = {
  title: string;
  isSelected: boolean;
  onTap: () => void;
  /** What the choice means. */
  children?: ReactNode;
  /** What has to be said about it once it is chosen. */
  details?: ReactNode;
};

/** One of several choices that need an explanation. */
export const BaseWhatsAppCheckoutWidget = ({ title, isSelected, onTap, children, details }: OptionProps) => (
  <Box
    onClick={onTap}
    sx={{
      display: 'flex',
      gap: '12px',
      p: '12px',
      borderRadius: 2,
      border: `1px solid ${isSelected ? 'var(--success)' : 'var(--grey-250)'}`,
    }}
  >
    <Radio
      color="success"
      checked={isSelected}
      slotProps={{ input: { 'aria-label': title } }}
      icon={<RadioButtonUnchecked sx={{ color: 'grey.250' }} />}
      checkedIcon={<CheckCircle />}
      sx={{ alignSelf: 'start', p: 0 }}
    />
    <Box sx={{ flex: 1, minWidth: 0 }}>
      <Box sx={{ fontWeight: 600, overflowWrap: 'anywhere' }}>{title}</Box>
      {children}
      <Collapse in={isSelected} timeout={150} unmountOnExit>
        {details}
      </Collapse>
    </Box>
  </Box>
);

type ExplainedProps = {
  icon: ReactNode;
  title: string;
  /** What is to be known about it, each under its name. What is empty is left out. */
  facts: { readonly [Name in TextKey]?: string };
  onTap: () => void;
};

/** One of a few things in a dialog, which a tap chooses. */
export function ExplainedChoice({ icon, title, facts, onTap }: ExplainedProps) {
  const translate = useTranslate();
  return (
    <Box component="button" onClick={onTap} sx={explainedStyle}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: '12px', p: '13px 12px', bgcolor: 'grey.100' }}>
        {icon}
        <b>{title}</b>
      </Box>
      {Object.entries(facts).map(
        ([name, fact]) =>
          fact && (
            <Box key={name} sx={{ m: '12px', fontSize: 14 }}>
              <Box sx={{ mb: '4px', fontSize: 12, fontStyle: 'italic', color: 'text.secondary' }}>
                {translate(name as TextKey)}
              </Box>
              {fact}
            </Box>
          ),
      )}
    </Box>
  );
}

const explainedStyle = {
  p: 0,
  overflow: 'hidden',
  textAlign: 'start',
  font: 'inherit',
  color: 'inherit',
  border: '1px solid var(--grey-200)',
  borderRadius: '10px',
  bgcolor: 'white',
};

/** A value under its name, in a row of several. */
export const CustomTitleDescWidget = ({ title, description }: { title: string; description?: ReactNode }) => (
  <div style={{ flex: 1, marginRight: 1 }}>
    <div style={{ marginBottom: 4, fontSize: 12, color: 'var(--text-secondary)', overflowWrap: 'break-word' }}>
      {title}
    </div>
    <div style={{ fontSize: 14, fontWeight: 600, overflowWrap: 'anywhere' }}>{description}</div>
  </div>
);

/** A tile that gives way under the finger. It is plain HTML, since a page may have many. */
export const CustomAnimatedScale = ({ onTap, children }: { onTap: () => void; children: ReactNode }) => (
  <button className="animated-scale" onClick={onTap}>
    {children}
  </button>
);
