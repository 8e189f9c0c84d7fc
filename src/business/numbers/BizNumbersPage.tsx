import type { LoginModule } from '../../base/AppModule.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useBack } from '../../toolkit/NavigatorView.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import type { Business } from '../Business.ts';
import type { Mobile } from '../Mobile.ts';
import { MobileRepo } from './MobileRepo.ts';
import { NumberItemUpdateWidget } from './NumberItemUpdateWidget.tsx';

class BizNumbersBloc extends ListBloc<Mobile, object> {
  constructor(login: LoginModule) {
    const { getMobiles, reOrderNumber } = login.get(MobileRepo);
    super(new ListMainBloc({}), { kind: 'CONTACT_NUMBER', load: getMobiles, reorder: (ids) => reOrderNumber({ ids }) });
  }

  /** Whether the business may have no numbers: while the list is loaded anew, nothing is known of them. */
  isEmpty() {
    const { state, isNext, items } = this.state.value;
    return !items.length || (!isNext && state !== 'completed');
  }
}

/** The numbers under which customers reach the business. Closes with true when there are none. */
export function BizNumbersPage({ business, close }: { business: Business; close: Close<boolean> }) {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.MY_BIZ_NUMBER_PAGE);
  const bloc = useBloc((login) => new BizNumbersBloc(login));
  useBack(() => close(bloc.isEmpty()));
  const numbers = translate('numbers');
  return (
    <ListPage
      title={numbers}
      hasSearch={false}
      bloc={bloc}
      rowHeight={120}
      row={(mobile, { onEdit }) => <NumberItemUpdateWidget mobile={mobile} onTap={onEdit} />}
      openEditor={(mobile) => navigateNamed('/addBizContact', { business, mobile })}
      missing={numbers}
      toAdd={numbers}
      addLabel={translate('add_number')}
    />
  );
}
