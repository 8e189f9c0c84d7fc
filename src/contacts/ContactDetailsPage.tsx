/*
 * Shows one contact as four tabs: activity, profile, orders and reviews. One search box in the
 * title serves both activity and orders: the typed text goes to the main bloc, which hands it on
 * to a second bloc that also holds the order filters. Reviews have a bloc of their own, already
 * narrowed to this contact. Orders and reviews need a store, so without a store id both tabs show
 * a placeholder and lose their toolbar buttons.
 */
import { useState } from 'react';
import icSearch from '../../assets/images/ic_search.svg';
import { ListMainBloc } from '../base/ListMainBloc.ts';
import { ScreenConstants } from '../base/ScreenConstants.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useKnown } from '../base/useKnown.ts';
import { noFilter } from '../store/order/Order.ts';
import { OrderFilterPage } from '../store/order/OrderFilterPage.tsx';
import type { AppliedReviewFilter } from '../store/reviews/Review.ts';
import { ReviewFilterPage } from '../store/reviews/ReviewFilterPage.tsx';
import { ReviewsTab } from '../store/reviews/ReviewListView.tsx';
import type { StoreData } from '../store/Store.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useStream } from '../toolkit/streams.ts';
import { AppBarSearchWidget } from '../widget/AppBarSearchWidget.tsx';
import { FilterButton } from '../widget/FilterButton.tsx';
import { IconWidget } from '../widget/IconWidget.tsx';
import { NoDataWidget } from '../widget/states.tsx';
import { TabbedPage } from '../widget/TabbedPage.tsx';
import { ToolbarButton } from '../widget/ToolbarButton.tsx';
import { ContactActivityPage } from './ContactActivityPage.tsx';
import { ContactOrdersPage } from './ContactOrdersPage.tsx';
import type { ContactProfile } from './ContactProfile.ts';
import { ContactProfileBloc, ContactProfilePage } from './ContactProfilePage.tsx';

/**
 * Takes the place in the reviews tab that an entry of ScreenConstants has in the other three tabs.
 */
const CONTACT_REVIEWS_PAGE = {
  name: 'contact-reviews-page',
  className: 'ContactReviewsPage',
  module: 'REVIEW',
} as const;

/** What the user looks for in the tabs: the same search goes through notes and orders. */
class ContactDetailsMainBloc extends ListMainBloc<object> {
  /**
   * Separate from the outer bloc because orders have filters, which start from noFilter, while
   * notes have none. The search text is what the two share.
   */
  readonly orders = new ListMainBloc(noFilter);

  constructor() {
    super({});
    // The text flows one way, from here to the orders. A search started on the orders bloc itself
    // would not reach the notes.
    this.sought.subscribe(({ search }) => this.orders.search(search));
  }
}

type Props = { storeData: StoreData; contact: ContactProfile; close: Close<ContactProfile> };

/** A customer, with notes, orders and reviews. */
export function ContactDetailsPage({ storeData, contact, close }: Props) {
  const { translate } = useBaseState(ScreenConstants.CONTACT_DETAILS_PAGE);
  // The initializer runs once per mounted page, so the search text and the order filters survive
  // rerenders.
  const [main] = useState(() => new ContactDetailsMainBloc());
  // Held by the page and handed to the profile tab, so the form does not depend on that tab
  // staying mounted.
  const profile = useBloc((login) => new ContactProfileBloc(login, contact));
  // Built once from the first contact. A different contact passed to the same mounted page would
  // not change this filter.
  const [reviews] = useState(
    () => new ListMainBloc<AppliedReviewFilter>({ contactId: contact.id, contactName: contact.name }),
  );
  const searchMode = useStream(main.searchMode);
  const searchText = useStream(main.sought, ({ search }) => search);
  // Falls through on empty text, not just on null, hence || and not ??. A name of two spaces trims
  // to '' and gives way to the mobile number, and without a number the translated word for a
  // contact is shown.
  const name = useKnown('CONTACT', contact).name.trim() || contact.mobile.number || translate('contact');
  // False while searching, so the button is gone as long as the box stands in the title.
  const search = !searchMode && (
    <ToolbarButton label={translate('search')} icon={<IconWidget src={icSearch} />} onTap={main.startSearch} />
  );
  // Either false or the placeholder element. That lets noStore || page choose a tab's content and
  // !noStore && actions drop its buttons by the same test.
  const noStore = !storeData.store.id && <NoDataWidget title={translate('store_title_no_data')} />;
  return (
    <TabbedPage
      title={{ text: searchMode ? <AppBarSearchWidget searchText={searchText} onSearch={main.search} /> : name }}
      onBack={searchMode ? main.endSearch : undefined}
      tabs={[
        {
          label: 'activity',
          screen: ScreenConstants.CONTACT_ACTIVITY_PAGE,
          page: <ContactActivityPage contact={contact} main={main} />,
          actions: search,
        },
        {
          label: 'profile',
          screen: ScreenConstants.CONTACT_PROFILE_PAGE,
          page: <ContactProfilePage bloc={profile} close={close} />,
        },
        {
          label: 'orders',
          screen: ScreenConstants.CONTACT_ORDERS_PAGE,
          page: noStore || <ContactOrdersPage contact={contact} storeData={storeData} main={main.orders} />,
          actions: !noStore && (
            <>
              {search}
              <FilterButton main={main.orders} filterPage={OrderFilterPage} />
            </>
          ),
        },
        {
          label: 'reviews',
          screen: CONTACT_REVIEWS_PAGE,
          page: noStore || <ReviewsTab main={reviews} storeData={storeData} about="contact" />,
          actions: !noStore && (
            <FilterButton
              main={reviews}
              filterPage={(sheet) => <ReviewFilterPage {...sheet} storeData={storeData} />}
            />
          ),
        },
      ]}
    />
  );
}
