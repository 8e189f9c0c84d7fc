/*
 * Shows a sheet for choosing the period of the dashboard. The choice is kept as a draft inside the
 * sheet and reaches the caller only through the apply button. Named periods replace the whole
 * draft, while the custom entry has two date boxes that change one end at a time.
 */
import { Box, ButtonBase } from '@mui/material';
import { useId, useState } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLanguage, useTranslate } from '../../base/useTranslate.ts';
import { getDateTimesFor, getDateToDisplay } from '../../common/FilterHelper.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { BaseBottomSheet } from '../../widget/BaseBottomSheet.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { dayText } from '../../widget/CustomDateField.tsx';
import { PickerBox } from '../../widget/PickerBox.tsx';
import { dashboardDurations, type DashboardFilter } from './PeriodBloc.ts';

type Props = { filter: DashboardFilter; close: Close<DashboardFilter> };

/** Lets the user choose a period: one that has a name, or any days. */
export function DashboardFilterWidget({ filter, close }: Props) {
  const { translate, config } = useBaseState();
  const language = useLanguage();
  // The given filter is only the starting value; a different one passed in later does not change
  // the draft.
  const [chosen, choose] = useState(filter);
  const { startDate, endDate } = chosen;
  const now = config.now();
  // Local midnight on 1 January of next year, so any day in 2024 gives 1 January 2025. It is the
  // latest day on offer unless the chosen end date sets another limit.
  const newYear = new Date(now.getFullYear() + 1, 0, 1);
  return (
    <BaseBottomSheet
      title={translate('period')}
      close={close}
      footer={<CustomButton onPressed={() => close(chosen)}>{translate('apply')}</CustomButton>}
    >
      {dashboardDurations.map(({ id, name }) => {
        const isChosen = chosen.duration === id;
        const label = <Box sx={{ fontWeight: 600, color: isChosen ? 'primary.main' : 'black' }}>{name}</Box>;
        // Picking either day switches the draft to 'custom' and keeps the other day, so a named
        // period can serve as a starting point. The texts carry no time zone and are read as local
        // time: a start on 2024-03-05 means 00:00 and an end on that day 23:59:59, so the last day
        // is included in full. Each box also limits the other, which keeps the start from passing
        // the end.
        if (id === 'custom')
          return (
            <Box key={id} sx={{ display: 'grid', gap: 1, py: '14px' }}>
              {label}
              <DayBox
                label="start_date"
                value={startDate}
                max={endDate ?? newYear}
                onPicked={(day) => choose({ ...chosen, duration: id, startDate: new Date(`${day}T00:00`) })}
              />
              <DayBox
                label="end_date"
                value={endDate}
                min={startDate}
                // A week may end after New Year's Day.
                max={endDate && endDate > newYear ? endDate : newYear}
                onPicked={(day) => choose({ ...chosen, duration: id, endDate: new Date(`${day}T23:59:59`) })}
              />
            </Box>
          );
        // A named period takes both of its dates from getDateTimesFor, so days picked earlier are
        // dropped. The dates and the text shown beside the name use the same moment.
        return (
          <ButtonBase
            key={id}
            aria-pressed={isChosen}
            onClick={() => choose({ duration: id, ...getDateTimesFor(id, now) })}
            sx={{ ...rowStyle, color: isChosen ? 'primary.main' : 'grey.450' }}
          >
            {label}
            {getDateToDisplay(id, now, language)}
          </ButtonBase>
        );
      })}
    </BaseBottomSheet>
  );
}

const rowStyle = {
  display: 'flex',
  justifyContent: 'space-between',
  width: 1,
  minHeight: 44,
  fontSize: 14,
  borderBottom: '1px solid var(--grey-200)',
};

/**
 * The limits are dates, but the picked day is handed over as text, since the caller adds the time
 * of day that suits a start or an end.
 */
type DayProps = {
  label: TextKey;
  value: Date | null;
  /**
   * Without a lower limit, or with null, the box starts at 1970-01-01.
   */
  min?: Date | null;
  max: Date;
  onPicked: (day: string) => void;
};

/**
 * Wraps a labelled date picker and converts its dates to day texts. Clearing the picker yields an
 * empty text, which is not passed on, so the earlier day stays in the draft and no invalid date is
 * built from it.
 */
function DayBox({ label, value, min, max, onPicked }: DayProps) {
  const translate = useTranslate();
  // The sheet shows two of these boxes at once, and a separate id for each ties the label to its
  // own input.
  const id = useId();
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', fontSize: 14, color: 'text.secondary' }}>
      <Box component="label" htmlFor={id} sx={{ width: 100 }}>
        {translate(label)}
      </Box>
      <PickerBox
        id={id}
        type="date"
        value={dayText(value)}
        min={min ? dayText(min) : '1970-01-01'}
        max={dayText(max)}
        onPicked={(day) => day && onPicked(day)}
      />
    </Box>
  );
}
