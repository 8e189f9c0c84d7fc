import { createTheme } from '@mui/material';

/** The colours that stand in several places. The higher a number, the darker the colour. */
const palette = {
  primary: { 50: '#EEF1FF', 100: '#E6ECFE', 200: '#DBE4FF', main: '#304FFE', dark: '#233BDA' },
  secondary: { main: '#E5E7EB', dark: '#D1D5DB', contrastText: '#4B5563' }, // text.secondary would be hard to read on it
  /** For what should be noticed. */
  accent: { 50: '#FFF3E0', light: '#FD9827', main: '#F67F29', dark: '#C2410C' },
  error: { 50: '#FEF2F2', main: '#EF4444', 600: '#DC2626' },
  warning: { main: '#EAB308' },
  success: { main: '#22C55E' },
  text: { primary: '#111827', secondary: '#6B7280', hint: '#8188B1' },
  grey: {
    50: '#F9FAFB',
    75: '#F5F5F5',
    100: '#F3F4F6',
    200: '#E5E7EB',
    250: '#E0E0E0',
    300: '#D1D5DB',
    400: '#9CA3AF',
    450: '#90A4AE',
    600: '#4B5563',
  },
};

/** For style sheets and `style`: "grey.100" of `sx` is "var(--grey-100)" there, and "primary.main" is "var(--primary)". */
const variables = Object.fromEntries(
  Object.entries(palette).flatMap(([name, shades]) =>
    Object.entries(shades).map(([shade, color]) => [`--${name}-${shade}`.replace(/-(main|primary)$/, ''), color]),
  ),
);

export const theme = createTheme({
  palette: { ...palette, divider: palette.grey[200] },
  typography: {
    fontFamily: "'Inter Variable', Roboto, sans-serif",
    h5: { fontSize: 24, fontWeight: 600 },
    h6: { fontSize: 16, fontWeight: 500 },
    body1: { fontSize: 16 },
    body2: { fontSize: 14 },
    caption: { fontSize: 12, color: palette.text.secondary },
    button: { fontSize: 14, fontWeight: 500, lineHeight: 1.3, textTransform: 'none' },
  },
  motion: { reducedMotion: 'system' },
  components: {
    MuiCssBaseline: {
      styleOverrides: {
        // So much is kept free beside every page, dialog and sheet: what the phone's camera and buttons cover, and in a wide
        // window what is left of it beside a column as wide as a phone.
        ':root': {
          ...variables,
          '--side': '0px',
          '--left': 'max(var(--side), env(safe-area-inset-left, 0px))',
          '--right': 'max(var(--side), env(safe-area-inset-right, 0px))',
        },
        // With the keyboard open, a turned phone has room for little more than the field that is typed in.
        '@media (max-height: 260px)': {
          ':is(header, footer, .MuiTabs-root):not(:has(.MuiInputBase-root))': { display: 'none !important' },
          textarea: { maxHeight: 48 },
        },
        // What counts is the screen: a keyboard takes half of the window.
        '@media (min-width: 900px) and (min-device-height: 500px)': {
          ':root': { '--side': 'calc(50vw - 206px)' },
          ':root body': { backgroundColor: 'var(--grey-200)' },
        },
        // A mouse needs no bar for what its wheel scrolls, and a thin one for what lies sideways.
        '@media (pointer: fine)': {
          '::-webkit-scrollbar': { width: 0, height: 8 },
          '::-webkit-scrollbar-thumb': {
            borderTop: '4px solid transparent',
            backgroundClip: 'padding-box',
            backgroundColor: 'var(--grey-300)',
          },
        },
        body: { overscrollBehavior: 'none', overflowWrap: 'break-word', WebkitTapHighlightColor: 'transparent' },
        // Whoever wants less motion sees only that something is running.
        '@media (prefers-reduced-motion)': {
          '*, ::before, ::after': {
            transition: 'none !important',
            animation: 'none !important',
            scrollBehavior: 'auto !important',
          },
          '.MuiCircularProgress-indeterminate': { animation: 'turn 1.4s linear infinite !important' },
          '.MuiLinearProgress-indeterminate': { animation: 'pulse 1.4s linear infinite alternate !important' },
        },
        '@keyframes turn': { to: { rotate: '360deg' } },
        '@keyframes pulse': { to: { opacity: 0.3 } },
        // A field that scrolls into sight brings its box and the message under it along.
        'input, textarea': { scrollMarginBlock: 36 },
      },
    },
    MuiButtonBase: {
      defaultProps: { disableRipple: true },
      styleOverrides: {
        root: {
          fontFamily: 'inherit',
          '&.Mui-focusVisible': { outline: '2px solid var(--primary)', outlineOffset: -2 },
        },
      },
    },
    MuiButton: { defaultProps: { disableElevation: true }, styleOverrides: { root: { minHeight: 44 } } },
    MuiDialog: {
      styleOverrides: {
        container: {
          padding: 'env(safe-area-inset-top, 0px) var(--right) env(safe-area-inset-bottom, 0px) var(--left)',
        },
        paper: { margin: 12, maxHeight: 'calc(100% - 24px)', borderRadius: 8, width: '100%' },
      },
    },
    MuiDrawer: {
      styleOverrides: {
        paper: {
          insetInline: 'var(--left) var(--right)',
          maxHeight: 'min(90%, 100% - env(safe-area-inset-top, 0px))',
          borderRadius: '14px 14px 0 0',
          paddingBottom: 'env(safe-area-inset-bottom)',
        },
      },
    },
    MuiPopover: {
      styleOverrides: {
        paper: {
          maxHeight: 'calc(100% - 32px - env(safe-area-inset-top, 0px) - env(safe-area-inset-bottom, 0px))',
          maxWidth: 'calc(100% - 32px - var(--left) - var(--right))',
        },
      },
    },
    // It keeps the room of what it stands for, also in a column that scrolls.
    MuiSkeleton: { defaultProps: { animation: 'wave' }, styleOverrides: { root: { flexShrink: 0 } } },
    MuiTabs: {
      styleOverrides: { indicator: { boxSizing: 'border-box', padding: '0 14px', backgroundClip: 'content-box' } },
    },
    MuiTab: { styleOverrides: { root: { fontWeight: 400, '&, &.Mui-selected': { color: palette.text.primary } } } },
    MuiIconButton: { styleOverrides: { root: { color: palette.grey[400] } } },
    MuiInputBase: {
      styleOverrides: {
        input: {
          height: 'auto', // grows with the phone's letters, which an em doesn't
          minHeight: '1.4375em',
          '&::placeholder': { color: palette.text.secondary, opacity: 1 },
        },
      },
    },
  },
});
