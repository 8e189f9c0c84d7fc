/*
 * Leads through a survey one question at a time. SurveyBloc holds the place and the chosen
 * options; the page follows both as streams and draws the question at that place. Continue, Skip
 * and Back move the place, and on the last question Finish sends the answers. The page closes with
 * the submitted survey, or with nothing if the last question is skipped.
 */
import { Box, Button, LinearProgress, Typography } from '@mui/material';
import { useBloc } from '../base/useBloc.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { focusTitle, leaveFocus } from '../toolkit/PageFrame.tsx';
import { useStream } from '../toolkit/streams.ts';
import { CustomButton } from '../widget/buttons.tsx';
import { OptionWidget } from './OptionWidget.tsx';
import type { SubmittedSurvey, Survey } from './Survey.ts';
import { SurveyBloc } from './SurveyBloc.ts';

type Props = {
  /** It has at least one question. */
  survey: Survey;
  email: string;
  close: Close<SubmittedSurvey>;
};

/** Asks one question at a time, and sends all answers at the end. */
export function SurveyPage({ survey, email, close }: Props) {
  const bloc = useBloc((login) => new SurveyBloc(login, survey, email));
  // The page is busy while the answers are sent; close is what receives the submitted survey.
  const isSubmitting = useUiState(bloc.submitForm.states, close);
  const index = useStream(bloc.index);
  const { description, fields } = survey;
  // The index stays in range because the bloc itself doesn't check it: Back is shown only above 0,
  // and on the last question neither button calls loadNext.
  const field = fields[index]!;
  // Nothing is stored for a question before its first choice, hence the empty list. Options are
  // compared by identity further down, which works because the bloc keeps the very objects of this
  // survey.
  const chosen = useStream(bloc.selections, (selections) => selections[field.id]) ?? [];
  // With 5 questions, index 4 is the last: the button says Finish and the bar is at 100. At index
  // 0 the bar is at 20.
  const isLast = index + 1 === fields.length;
  /** The next question gets the focus, so that it is said. */
  const turn = (load: () => void) => () => {
    // Focus is let go before the index changes. The new field.id is the key of the box, so React
    // builds the box anew, and focusTitle runs for the new heading.
    leaveFocus();
    load();
  };
  const loadNext = turn(bloc.loadNext);
  // While sending, "inert" keeps taps and focus away from the whole page. The footer stops a click
  // in the capture phase, before a button gets it, if its detail is above 1; a key press counts as
  // 0 and passes. Skip on the last question closes without sending, so earlier answers aren't sent
  // either. A question that has rules, but not "required", shows no Skip and can still be
  // continued without a choice.
  return (
    <Box inert={isSubmitting} sx={{ flex: 1, minHeight: 0, display: 'flex', flexDirection: 'column' }}>
      <Box key={field.id} sx={{ flex: 1, overflowY: 'auto', px: 2, py: 3 }}>
        <Typography
          component="h1"
          ref={index ? undefined : focusTitle}
          sx={{ mb: 3, fontSize: 24, fontWeight: 700, lineHeight: 1.3, color: '#00838F' }}
        >
          {description}
        </Typography>
        <Typography component="h2" ref={focusTitle} sx={{ fontSize: 18, fontWeight: 700 }}>
          {field.name}
        </Typography>
        <Typography variant="body2" sx={{ mt: 1, mb: 3, color: 'text.secondary' }}>
          {field.note}
        </Typography>
        {field.options.map((option) => (
          <OptionWidget
            key={option.hash}
            type={field.type}
            text={option.text}
            isSelected={chosen.includes(option)}
            onTap={() => bloc.addSelection(field, option)}
          />
        ))}
      </Box>
      {/* The second tap of a double tap isn't meant for the next question. */}
      <Box
        component="footer"
        onClickCapture={(event) => event.detail > 1 && event.stopPropagation()}
        sx={{ p: 2, pt: 1 }}
      >
        <Box
          sx={{
            display: 'grid',
            gridTemplateColumns: '64px 1fr 64px',
            alignItems: 'center',
            minHeight: 44,
            mx: -2,
            mb: 1,
          }}
        >
          {index > 0 && <Button onClick={turn(bloc.loadBack)}>Back</Button>}
          <Box sx={{ gridColumn: 2, px: 2, textAlign: 'center', fontSize: 13, color: 'text.secondary' }}>
            {index + 1} of {fields.length}
            <LinearProgress
              aria-hidden
              variant="determinate"
              value={((index + 1) / fields.length) * 100}
              sx={{ mt: '4px', borderRadius: 2 }}
            />
          </Box>
          {field.canBeSkipped && <Button onClick={isLast ? () => close() : loadNext}>Skip</Button>}
        </Box>
        <CustomButton
          isLoading={isSubmitting}
          isDisabled={field.isRequired && !chosen.length}
          onPressed={isLast ? bloc.submitForm.start : loadNext}
        >
          {isLast ? 'Finish' : 'Continue'}
        </CustomButton>
      </Box>
    </Box>
  );
}
