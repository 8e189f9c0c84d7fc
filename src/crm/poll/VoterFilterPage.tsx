/*
 * Lets the user narrow the voters to one option of the poll. The choices come from the poll that
 * PollDetailBloc holds, and the form keeps the whole option, of which PollRepo later sends just
 * the id.
 */
import { Skeleton } from '@mui/material';
import { useOnce } from '../../toolkit/lifetime.ts';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { LoadedPoll } from './LoadedPoll.tsx';
import type { AppliedPollVoterFilter } from './Poll.ts';
import type { PollDetailBloc } from './PollDetailBloc.ts';

type Props = FilterProps<AppliedPollVoterFilter> & { bloc: PollDetailBloc };

/** Narrows the voters to those of one option, and brings the results up to date. */
export function VoterFilterPage({ bloc, ...props }: Props) {
  // Options that were loaded before stay in sight during this reload; the placeholder is for a
  // poll not loaded yet.
  useOnce(bloc.details.reload);
  return (
    <FilterSheet {...props}>
      {(form) => (
        <LoadedPoll bloc={bloc} placeholder={<Skeleton variant="rounded" height={71} />}>
          {({ options }) => (
            <DropDownField form={form} name="option" label="options" items={options}>
              {({ label }) => label}
            </DropDownField>
          )}
        </LoadedPoll>
      )}
    </FilterSheet>
  );
}
