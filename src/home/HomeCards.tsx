import HelpOutline from '@mui/icons-material/HelpOutlineOutlined';
import { Badge, Box, ButtonBase, IconButton } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useShared } from '../base/useLogin.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { HandleOrderCountBloc } from '../store/order/HandleOrderCountBloc.ts';
import type { Store } from '../store/Store.ts';
import { useStream } from '../toolkit/streams.ts';
import { CustomAnimatedScale } from '../widget/cards.tsx';
import { businessTiles, crmTiles, otherTiles, storeTiles, type Tile } from './tiles.ts';
import type { DashboardSelection } from './useTargets.ts';

type CardProps = { onSelect: (selection: DashboardSelection) => void };

type BaseCardProps = CardProps & {
  title: TextKey;
  help: readonly [label: TextKey, opens: DashboardSelection];
  tiles: readonly Tile[];
  /** Takes the place of the tiles. */
  children?: ReactNode;
};

/** A group of features, each with its tile. */
function BaseCardWidget({ title, help: [helpLabel, help], tiles, onSelect, children }: BaseCardProps) {
  const translate = useTranslate();
  return (
    <Box component="section" sx={{ borderRadius: 2, bgcolor: 'white' }}>
      <Box sx={{ display: 'flex', alignItems: 'center', pl: 2, borderBottom: '1px solid var(--grey-100)' }}>
        <Box component="h2" sx={{ flex: 1, my: 0, fontSize: 18, fontWeight: 700 }}>
          {translate(title)}
        </Box>
        <IconButton aria-label={translate(helpLabel)} onClick={() => onSelect(help)}>
          <HelpOutline />
        </IconButton>
      </Box>
      {children || (
        <div style={gridStyle}>
          {tiles.map(([label, icon, selection]) => (
            <CustomAnimatedScale key={selection} onTap={() => onSelect(selection)}>
              <GridColumnWidget
                icon={selection === 'ORDER' ? <OrdersIcon icon={icon} /> : <TileIcon icon={icon} />}
                label={translate(label)}
              />
            </CustomAnimatedScale>
          ))}
        </div>
      )}
    </Box>
  );
}

/** Four in a row, or fewer where large text needs more room for a word. */
const gridStyle = {
  display: 'grid',
  gridTemplateColumns: 'repeat(auto-fill, minmax(max(9.5ch, 24%), 1fr))',
  fontSize: 13,
  alignItems: 'start',
  rowGap: 10,
  padding: '8px 4px',
};

const GridColumnWidget = ({ icon, label }: { icon: ReactNode; label: string }) => (
  <div style={{ padding: '10px 0', lineHeight: 1.3, textAlign: 'center' }}>
    {icon}
    <div style={{ marginTop: 8, overflowWrap: 'break-word', hyphens: 'auto' }}>{label}</div>
  </div>
);

/** It stands in the page itself: for each picture of its own, the browser would make a whole document. */
const TileIcon = ({ icon }: { icon: string }) => (
  <span aria-hidden dangerouslySetInnerHTML={{ __html: icon.replace(SIZE, 'width="32" height="32"') }} />
);
const SIZE = /width="\d+" height="\d+"/;

/** With the number of open orders. */
function OrdersIcon({ icon }: { icon: string }) {
  const count = useStream(useShared(HandleOrderCountBloc).orderCount);
  return (
    <Badge badgeContent={count} max={99} color="error">
      <TileIcon icon={icon} />
    </Badge>
  );
}

export function StoreCardWidget({ store, onSelect }: CardProps & { store: Store }) {
  const translate = useTranslate();
  return (
    <BaseCardWidget title="store" help={['store_help', 'store_help']} tiles={storeTiles} onSelect={onSelect}>
      {!store.id && (
        <ButtonBase
          onClick={() => onSelect('add_store')}
          sx={{ width: 1, height: 180, whiteSpace: 'pre-line', fontSize: 16, lineHeight: 1.5 }}
        >
          {`${translate('store_title_no_data')}\n${translate('store_text_no_data')}`}
        </ButtonBase>
      )}
    </BaseCardWidget>
  );
}

export const CrmCardWidget = (props: CardProps) => (
  <BaseCardWidget {...props} title="crm" help={['crm_help', 'crm_help']} tiles={crmTiles} />
);

export const MyBizCardWidget = (props: CardProps) => (
  <BaseCardWidget {...props} title="settings" help={['my_biz_help', 'biz_help']} tiles={businessTiles} />
);

export const OtherBizCardWidget = (props: CardProps) => (
  <BaseCardWidget {...props} title="others" help={['poll_help', 'other_help']} tiles={otherTiles} />
);
