/*
 * Puts the three groups of profile fields on one page, for a new business as well as an existing
 * one. The page makes one AddBusinessMainBloc and hands it to every group, so they share their
 * values only through it. EditorView is given the same bloc and reports a save to onSaved, which
 * either closes the page or carries on with it.
 */
import { Skeleton, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { EditorView } from '../../widget/EditorView.tsx';
import type { Business } from '../Business.ts';
import { AddBusinessStepThree } from './AddBusinessStepThree.tsx';
import { AddBusinessMainBloc } from './AddBusinessMainBloc.ts';
import { AddBusinessStepOne } from './AddBusinessStepOne.tsx';
import { AddBusinessStepTwo } from './AddBusinessStepTwo.tsx';

type Props = {
  business: Business;
  title: string;
  /**
   * The bloc and the steps must get the same value: it decides which checks apply and which fields
   * are shown. If they differed, the form could demand a web address for which there is no field.
   */
  isCreateMode: boolean;
  /** Gives the business that was created. */
  close: Close<Business>;
};

/** The profile of a business, on one page. It stays open after a save. */
export function AddBizPage({ business, title, isCreateMode, close }: Props) {
  const { translate, showSnackBar } = useBaseState(ScreenConstants.MY_BIZ_CRUD_PAGE);
  const bloc = useBloc((login) => new AddBusinessMainBloc(login, business, isCreateMode));
  // A new business is handed to whoever opened the page. An existing one goes back into the bloc,
  // since the page stays open and further edits have to build on what was just saved.
  const onSaved = (saved: Business) => {
    if (isCreateMode) return close(saved);
    bloc.goOn(saved);
    showSnackBar(translate('successfully_updated_details'));
  };
  // The form counts as incomplete as long as bloc.isValid turns down its current values, which is
  // judged anew as they change.
  return (
    <EditorView
      bloc={bloc}
      title={<>{title}</>}
      placeholder={<BizCrudShimmer />}
      isIncomplete={!useStream(bloc.values, bloc.isValid)}
      onSaved={onSaved}
      close={close}
    >
      <AddBusinessStepOne form={bloc} />
      <AddBusinessStepTwo form={bloc} isCreateMode={isCreateMode} />
      <AddBusinessStepThree form={bloc} isCreateMode={isCreateMode} />
    </EditorView>
  );
}

/** In the shape of the first fields. */
const BizCrudShimmer = () => (
  <Stack aria-busy="true" spacing={2} sx={{ flex: 1, overflow: 'hidden', p: 2 }}>
    <FieldShimmer>
      <Stack direction="row" spacing="27px" sx={{ alignItems: 'center', mb: '26px' }}>
        <Skeleton variant="rounded" width={120} height={120} />
        <Skeleton variant="circular" width={50} height={50} />
      </Stack>
    </FieldShimmer>
    <FieldShimmer>
      <Skeleton variant="rounded" height="auto" sx={{ aspectRatio: 16 / 9 }} />
    </FieldShimmer>
    <FieldShimmer>
      <Skeleton variant="rounded" height={44} />
    </FieldShimmer>
    <FieldShimmer>
      <Skeleton variant="rounded" height={140} />
    </FieldShimmer>
  </Stack>
);

/**
 * The short bar stands for the label, and the children for the field below it.
 */
const FieldShimmer = ({ children }: { children: ReactNode }) => (
  <div>
    <Skeleton variant="rounded" width={90} height={16} sx={{ mt: '3px', mb: '8px' }} />
    {children}
  </div>
);
