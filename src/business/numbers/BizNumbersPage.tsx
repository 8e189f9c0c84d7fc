/*
 * Lists the business's contact numbers, lets them be reordered, and leads to the editor. The
 * ListBloc loads and reorders through MobileRepo; adding and editing happen on the
 * '/addBizContact' route, which receives the number to be edited.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { MobileRepo } from './MobileRepo.ts';
import { NumberItemUpdateWidget } from './NumberItemUpdateWidget.tsx';

/** The numbers under which customers reach the business. */
export function BizNumbersPage() {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.MY_BIZ_NUMBER_PAGE);
  const bloc = useBloc((login) => {
    const { getMobiles, reOrderNumber } = login.get(MobileRepo);
    // The kind is the same as in AddMobileBloc, so list and editor go by one name for these items.
    return new ListBloc(login, {
      kind: 'CONTACT_NUMBER',
      load: getMobiles,
      reorder: reOrderNumber,
    });
  });
  const numbers = translate('numbers');
  return (
    <ListPage
      title={numbers}
      hasSearch={false}
      bloc={bloc}
      rowHeight={120}
      row={(mobile, { onEdit }) => <NumberItemUpdateWidget mobile={mobile} onTap={onEdit} />}
      opensAlways
      openEditor={(mobile) => navigateNamed('/addBizContact', { mobile })}
      missing={numbers}
      addLabel={translate('add_number')}
    />
  );
}
