/*
 * Shows a review read-only and lets the store edit two things about it: the reply and whether it
 * is published. The bloc turns the review into these two form values, and turns them back into a
 * request on save. Saving and deleting go through the same repo with the same store and review id.
 * `EditorView` drives the bloc, while the sections above the fields read straight from the
 * `review` prop.
 */
import { Box } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { CustomImage } from '../../widget/CustomImage.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { lines } from '../../widget/lines.ts';
import { ProductPicture } from '../product/ProductItemWidget.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import type { Review } from './Review.ts';
import { ReviewRepo } from './ReviewRepo.ts';
import { StarRating } from './StarRating.tsx';

/**
 * The editable part of a review. The status text of the service becomes a boolean here, so that a
 * switch can be bound to it.
 */
type Answer = { adminReply: string; isPublished: boolean };

/**
 * Connects the generic editor to one existing review. There is no path for a new one, since
 * customers write the reviews; hence `item` is set from the start and nothing has to be loaded.
 */
class AddReviewBloc extends EditorBloc<Review, Answer> {
  constructor(login: LoginModule, storeData: StoreData, review: Review) {
    const { addReview, deleteStoreReview } = login.get(ReviewRepo);
    // Shared by save and delete, so that both name the same store and review.
    const request = { ...storeVariables(storeData), id: review.id };
    super(login, {
      item: review,
      // Without an argument the values come from the review that the page was opened with. Only
      // the exact text "published" turns the switch on: "unpublished", or an empty status, gives
      // false.
      values: ({ adminReply, status } = review) => ({ adminReply, isPublished: status === 'published' }),
      untrimmed: ['adminReply'],
      // The reverse of `values`: true is sent as "published" and false as "unpublished". The reply
      // travels along each time, so changing only the switch sends the current reply again.
      save: ({ adminReply, isPublished }) =>
        addReview({ ...request, input: { adminReply, status: isPublished ? 'published' : 'unpublished' } }),
      // The request is fixed when the bloc is made, so the item needn't be passed in.
      move: () => deleteStoreReview(request),
      kind: 'PRODUCT_REVIEW',
      // `customer` and `product` are taken apart from the rest because they are reported by name
      // only. A customer without a name is reported by the international form of the number, and a
      // missing rating as 0.
      properties: ({ customer, product, ...about }) => ({
        'Product Review Id': about.id,
        'Product Review Rating': about.rating ?? 0,
        'Product Review Text': about.review,
        'Product Review Reply': about.adminReply,
        'Product Review Reply Date': about.adminReplyDate,
        'Product Review Created At': about.createdAt,
        'Product Review Status': about.status,
        'Product Review Customer': customer.name || customer.mobileNumber.internationalFormat,
        'Product Review Product': product.name,
      }),
    });
  }
}

type Props = { storeData: StoreData; review: Review; close: Close<Review> };

/** One review, with the store's answer to it. Closes with what was done. */
export function ReviewDetailPage({ storeData, review, close }: Props) {
  const { translate } = useBaseState({ name: 'review-detail-page', className: 'ReviewDetailPage', module: 'REVIEW' });
  const bloc = useBloc((login) => new AddReviewBloc(login, storeData, review));
  const { customer, product, rating } = review;
  // Decides the second line under the author. With a name and a number both are shown, with a name
  // alone just the name, with a number alone just the number, and with neither the line reads
  // "Anonymous".
  const number = customer.mobileNumber.number;
  return (
    <EditorView
      bloc={bloc}
      title="reviews"
      saveRight="read"
      actions={{ delete: ['delete_review', 'reviews_text_confirm_delete', 'delete'] }}
      close={close}
    >
      <Section label="rating">
        <StarRating rating={rating} size={28} />
      </Section>
      <Section label="review">
        <Box sx={{ height: 100, overflowY: 'auto', p: '12px', borderRadius: 1, bgcolor: 'grey.100' }}>
          {review.review}
        </Box>
      </Section>
      <Section label="author">
        <Pictured picture={<CustomImage width={60} />}>
          {customer.name && <div>{customer.name}</div>}
          {(number || !customer.name) && <Box sx={{ color: 'text.secondary' }}>{number || 'Anonymous'}</Box>}
        </Pictured>
      </Section>
      <Section label="product">
        <Pictured picture={<ProductPicture product={product} width={60} />}>
          <div style={lines(1)}>{product.name}</div>
          <Box sx={{ color: 'text.secondary' }}>{`${translate('rated')} ${rating ?? 0}/5`}</Box>
        </Pictured>
      </Section>
      <CustomFormTextField form={bloc} name="adminReply" label="reply" lines={5} />
      <CommonStatusWidget form={bloc} name="isPublished" label="publish" note="reviews_text_publish" />
    </EditorView>
  );
}

/**
 * Puts a translated label above content that isn't a form field, so that it looks like the
 * labelled fields below it.
 */
function Section({ label, children }: { label: TextKey; children: ReactNode }) {
  const translate = useTranslate();
  return (
    <div>
      <FieldLabel>{translate(label)}</FieldLabel>
      {children}
    </div>
  );
}

/**
 * Puts a picture beside some lines of text. `minWidth: 0` lets the text column shrink below its
 * content's width; without it a long product name would push the row wider instead of being cut.
 */
const Pictured = ({ picture, children }: { picture: ReactNode; children: ReactNode }) => (
  <Box sx={{ display: 'flex', alignItems: 'center', gap: 2, fontSize: 14 }}>
    {picture}
    <Box sx={{ minWidth: 0, lineHeight: 1.6 }}>{children}</Box>
  </Box>
);
