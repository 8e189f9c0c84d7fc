/*
 * Draws how the votes of a poll are spread over its options, with some figures below. The page
 * follows the loading state in `bloc.details`, while LoadedPoll supplies the poll that was loaded
 * last, so a reload or its failure is shown along with the results and doesn't replace them.
 * PollResult finds the highest number of votes once and tells each option the total and whether it
 * leads. Votes arrive as text and are made numbers before they are compared or divided.
 */
import { Box, CircularProgress, Stack } from '@mui/material';
import { useNow } from '../../base/useNow.ts';
import { useLanguage, useTranslate } from '../../base/useTranslate.ts';
import { firstCapital, getRelativeTime } from '../../toolkit/formats.ts';
import { PullToRefresh } from '../../toolkit/PullToRefresh.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { RowNumber } from '../../widget/ListRow.tsx';
import { ErrorRowWidget } from '../../widget/states.tsx';
import { LoadedPoll } from './LoadedPoll.tsx';
import type { Option, Poll } from './Poll.ts';
import type { PollDetailBloc } from './PollDetailBloc.ts';
import { PrivacyMark } from './PrivacyMark.tsx';

/** How a poll stands. */
export function PollResultPage({ bloc }: { bloc: PollDetailBloc }) {
  // As long as no poll has been loaded, LoadedPoll leaves waiting and errors to UiStateWidget. The
  // error row and the refresh mark below are for the loads after that.
  const { state, reload } = bloc.details;
  const latest = useStream(state);
  return (
    <LoadedPoll bloc={bloc}>
      {(poll) => (
        <>
          {latest.state === 'error' && <ErrorRowWidget error={latest.error} onRetry={reload} />}
          <PullToRefresh onRefresh={reload} isRefreshing={latest.state === 'loading'}>
            <PollResult poll={poll} />
          </PullToRefresh>
        </>
      )}
    </LoadedPoll>
  );
}

function PollResult({ poll }: { poll: Poll }) {
  const translate = useTranslate();
  const now = useNow();
  const language = useLanguage();
  const { question, options, voteCount, status, multipleVotes, privacy, createdAt } = poll;
  // Options with equal votes share the lead: 7, 7 and 2 give 7, and the first two are marked.
  // Without options this is -Infinity, which does no harm, as there is no row to compare with it.
  const highest = Math.max(...options.map(({ votes }) => Number(votes)));
  // The keys are also the words to be translated for the headings, and their order is the order of
  // the cards.
  const figures = {
    total_votes: voteCount,
    status: firstCapital(status),
    multiple_votes: firstCapital(multipleVotes),
    privacy: <PrivacyMark privacy={privacy} />,
    created: createdAt && getRelativeTime(createdAt, now, language),
  };
  return (
    <Stack spacing={1} sx={{ p: 2, '& > h2': { m: 0, pt: 1, fontSize: 14, fontWeight: 400, color: 'text.secondary' } }}>
      <h2>{translate('question')}</h2>
      <Box sx={{ fontWeight: 600, whiteSpace: 'pre-line' }}>{question}</Box>
      <h2>{translate('options')}</h2>
      {options.map((option, index) => (
        <ResultItemOptionWidget
          key={option.id}
          option={option}
          index={index}
          totalVotes={Number(voteCount)}
          isLeader={Number(option.votes) === highest}
        />
      ))}
      <h2>{translate('analytics')}</h2>
      <Box sx={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 1 }}>
        {Object.entries(figures).map(([name, value]) => (
          <Box key={name} sx={card}>
            <Box sx={{ mb: '4px', fontSize: 12, color: 'text.secondary' }}>
              {translate(name as keyof typeof figures)}
            </Box>
            <Box sx={{ fontWeight: 600, color: 'primary.main' }}>{value}</Box>
          </Box>
        ))}
      </Box>
    </Stack>
  );
}

type OptionProps = { option: Option; index: number; totalVotes: number; isLeader: boolean };

/** An option with its share of all votes. The one with the most votes is green. */
function ResultItemOptionWidget({ option: { label, votes }, index, totalVotes, isLeader }: OptionProps) {
  const translate = useTranslate();
  // A total of 0 gives 0 here and spares the division by zero. With 3 votes of 8 the share is
  // 37.5, shown as 37.50%. The ring takes at most 100, the text isn't limited: 5 votes of 4 would
  // fill the ring and read 125.00%. When nobody has voted, each option equals the highest, but a
  // share of 0 makes the ring grey before the lead is considered.
  const share = totalVotes && (Number(votes) * 100) / totalVotes;
  return (
    <Box sx={{ ...card, display: 'flex', alignItems: 'center', gap: '12px' }}>
      <RowNumber>{index + 1}</RowNumber>
      <Box sx={{ flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}>
        {label}
        <Box sx={{ fontSize: 12, color: 'text.secondary' }}>
          {votes} {translate('votes')}
        </Box>
      </Box>
      <Box sx={{ flex: 'none', display: 'grid', placeItems: 'center', fontSize: 12, '& > *': { gridArea: '1 / 1' } }}>
        <CircularProgress
          aria-hidden // the share stands in it
          variant="determinate"
          enableTrackSlot
          size="9ch" // as large texts need it
          thickness={3}
          value={Math.min(share, 100)}
          sx={{ color: !share ? 'grey.400' : isLeader ? 'success.main' : 'primary.main' }}
        />
        <span>{share ? `${share.toFixed(2)}%` : '0%'}</span>
      </Box>
    </Box>
  );
}

/**
 * Shared by the options and the figures. The padding is text with a unit because `sx` multiplies a
 * bare number by the theme's spacing: 12 would become 96px with the default of 8px.
 */
const card = { p: '12px', borderRadius: 2, border: '1px solid', borderColor: 'divider' };
