import { LoginSingleton, type LoginModule } from './AppModule.ts';

/** How a page is named in the screen analytics, and the permission module that it belongs to. */
export type ScreenData = {
  /** A page named "ignore" is not reported. */
  readonly name: string;
  readonly className: string;
  readonly module?: string;
  /** What the page is called in recorded sessions. */
  readonly recordedAs?: string;
};

/** The pages that are named by several features, or that belong to a module. */
export const ScreenConstants = {
  ADD_CONTACT_PAGE: { name: 'add-contact-page', className: 'AddContact', module: 'CONTACT' },
  MY_BIZ_ADD_LINK: { name: 'biz-link-add-page', className: 'BizAddLink', module: 'OTHER_LINK' },
  MY_BIZ_LINK: { name: 'biz-link-page', className: 'BizLinks', module: 'OTHER_LINK' },
  MY_BIZ_ADD_SOCIAL_LINK: { name: 'biz-add-social-link-page', className: 'BizAddSocialLink', module: 'SOCIAL_LINK' },
  MY_BIZ_SOCIAL_LINK: { name: 'biz-social-link-page', className: 'BizSocialLink', module: 'SOCIAL_LINK' },
  ADD_MOBILE_PAGE: { name: 'add-mobile-page', className: 'AddMobile', module: 'CAMPAIGN_MOBILE' },
  MY_BIZ_CRUD_PAGE: { name: 'biz-crud-page', className: 'BizCrud', module: 'CAMPAIGN' },
  MY_BIZ_NUMBER_PAGE: { name: 'biz-number-page', className: 'BizNumbers', module: 'CAMPAIGN_MOBILE' },
  ADD_CONTACT_ACTIVITY_PAGE: {
    name: 'add-contact-activity-page',
    className: 'AddContactActivityPage',
    module: 'CONTACT',
  },
  CONTACT_ACTIVITY_PAGE: { name: 'contact-activity-page', className: 'ContactActivityPage', module: 'CONTACT' },
  CONTACT_DETAILS_PAGE: { name: 'contact-details-page', className: 'ContactDetailsPage' },
  CONTACT_ORDERS_PAGE: { name: 'contact-orders-page', className: 'ContactOrdersPage', module: 'ORDER' },
  CONTACT_PROFILE_PAGE: { name: 'contact-profile-page', className: 'ContactProfilePage', module: 'CONTACT' },
  CONTACTS: { name: 'contacts', className: 'Contacts', module: 'CONTACT' },
  ADD_FUNNEL_PAGE: { name: 'add-funnel-page', className: 'AddFunnel', module: 'FUNNEL' },
  FUNNEL_PAGE: { name: 'funnels-page', className: 'Funnels', module: 'FUNNEL' },
  ADD_POLL_PAGE: { name: 'add-poll-page', className: 'AddPoll', module: 'POLL' },
  POLL_DETAIL_PAGE: { name: 'polls-detail-page', className: 'PollDetail', module: 'POLL' },
  POLL_VOTERS_PAGE: { name: 'poll-voters-page', className: 'PollVotersPage', module: 'POLL' },
  ADD_QUICK_REPLAY_PAGE: { name: 'add-quick-replay-page', className: 'AddQuickReplyPage', module: 'QUICK_REPLY' },
  ADD_QUICK_REPLY_PAGE: { name: 'add-quick-reply-page', className: 'AddQuickReply', module: 'QUICK_REPLY' },
  QUICK_REPLAY_ADD_TAB_WIDGET: {
    name: 'add-quick-replay-tab-widget',
    className: 'QuickReplayAddTabWidget',
    module: 'QUICK_REPLY',
  },
  QUICK_REPLY_MEDIA_WIDGET: {
    name: 'quick-reply-media-widget',
    className: 'QuickReplyMediaWidget',
    module: 'QUICK_REPLY',
  },
  QUICK_REPLY_PAGE: { name: 'quick-reply-page', className: 'QuickReply', module: 'QUICK_REPLY' },
  ADD_REMINDER_SCREEN: { name: 'crm-add-reminders-page', className: 'AddReminderScreen', module: 'REMINDER' },
  REMINDERS_LIST_SCREEN: { name: 'crm-reminders-page', className: 'ReminderListScreen', module: 'REMINDER' },
  ADD_TAG_PAGE: { name: 'add-tag-page', className: 'AddTag', module: 'TAG' },
  TAG_PAGE: { name: 'tags-page', className: 'Tags', module: 'TAG' },
  CRM_ADD_TICKETS_PAGE: { name: 'crm-add-tickets-page', className: 'CRM', module: 'TICKET' },
  CRM_TICKETS_PAGE: { name: 'crm-tickets-page', className: 'CRM', module: 'TICKET' },
  ADD_TICKET_PAGE: { name: 'add-ticket-page', className: 'AddTicketStatusPage', module: 'TICKET' },
  TICKET_STATUS_PAGE: { name: 'ticket-status-page', className: 'TicketStatuePage', module: 'TICKET' },
  STORE_BRANDING_PAGE: { name: 'branding-page', className: 'BrandingPage', module: 'STORE_THEME' },
  ADD_STORE_FONT_PAGE: { name: 'font-page', className: 'FontPage', module: 'STORE_THEME' },
  STORE_PRODUCT_VIEW_PAGE: { name: 'product-view-page', className: 'ProductViewPage', module: 'STORE_THEME' },
  TAB_ADD_STORE_PRODUCT_ATTRIBUTES: {
    name: 'tab-add-store-product-attributes',
    className: 'TabAddStoreProductAttributes',
    module: 'PRODUCT_ATTRIBUTE',
  },
  CUSTOMISE_ADD_STORE_PRODUCT_ATTRIBUTES: {
    name: 'customise-add-store-product-attributes',
    className: 'CustomizeAddStoreProductAttributes',
    module: 'PRODUCT_ATTRIBUTE',
  },
  ADD_PRODUCT_ATTRIBUTE_OPTION_WIDGET: {
    name: 'add-product-attribute-option-widget',
    className: 'AddProductAttributeOptionWidget',
    module: 'PRODUCT_ATTRIBUTE',
  },
  STORE_PRODUCT_ATTRIBUTES: {
    name: 'store-product-attributes',
    className: 'StoreProductAttributes',
    module: 'PRODUCT_ATTRIBUTE',
  },
  STORE_PRODUCT_ATTRIBUTES_OPTIONS: {
    name: 'store-product-attribute-options',
    className: 'StoreProductAttributeOptions',
    module: 'PRODUCT_ATTRIBUTE',
  },
  ADD_BANNER_PAGE: { name: 'add-banner-page', className: 'AddBannerPage', module: 'STORE_BANNER' },
  BANNER_PAGE: { name: 'banner-page', className: 'BannerPage', module: 'STORE_BANNER' },
  ADD_PRODUCT_CATEGORY_WIDGET: {
    name: 'add-product-category-widget',
    className: 'AddProductCategoryWidget',
    module: 'PRODUCT_CATEGORY',
  },
  ADD_STORE_CHARGE_PAGE: { name: 'add-charge-page', className: 'AddCharge', module: 'PRODUCT_CHARGE' },
  STORE_CHARGE_PAGE: { name: 'charge-page', className: 'ChargePage', module: 'PRODUCT_CHARGE' },
  CHECKOUT_ADD_ADDON_WIDGET: { name: 'add-addon-widget', className: 'AddAddOnWidget', module: 'CHECKOUT_ADDON' },
  CHECKOUT_ADD_OPTION_WIDGET: {
    name: 'add-addon-option-widget',
    className: 'AddAddOnOptionWidget',
    module: 'CHECKOUT_ADDON',
  },
  CHECKOUT_ADDON_LIST_PAGE: { name: 'addon-list-page', className: 'AddOnsListPage', module: 'CHECKOUT_ADDON' },
  CHECKOUT_ADDON_OPTIONS_LIST_WIDGET: {
    name: 'addon-options-widget',
    className: 'AddOnOptionsWidget',
    module: 'CHECKOUT_ADDON',
  },
  MIN_ORDER_WIDGET: { name: 'min-order-widget', className: 'MinOrderWidget', module: 'CHECKOUT_SETTINGS' },
  CHECKOUT_SETTINGS_WIDGET: { name: 'checkout-settings-widget', className: 'CheckoutSettingsWidget' },
  ADD_COUPON_PAGE: { name: 'add-coupon-page', className: 'ADDCOUPONPAGE', module: 'COUPON' },
  COUPONS_PAGE: { name: 'coupons-page', className: 'Coupons', module: 'COUPON' },
  NOTIFICATION_SETTING_PAGE: {
    name: 'notification-setting-page',
    className: 'NotificationSettingPage',
    module: 'NOTIFICATION_SETTINGS',
  },
  ORDER_DETAILS_PAGE: { name: 'order-details-page', className: 'OrderDetails', module: 'ORDER' },
  ADD_ORDER_ITEM_WIDGET: { name: 'add-order-item-page', className: 'AddOrderItemWidget', module: 'ORDER_INVOICE' },
  ORDER_ITEMS_PAGE: { name: 'order-items-page', className: 'OrderItems', module: 'ORDER_ITEM' },
  ORDER_BULK_ACTION_PAGE: { name: 'order-bulk-action-page', className: 'OrderBulkActionPage', module: 'ORDER' },
  ORDERS_PAGE: { name: 'orders-page', className: 'Orders', module: 'ORDER' },
  PAYMENT_FORM_PAGE: { name: 'payment-form-page', className: 'PaymentForm', module: 'PAYMENT_GATEWAY' },
  ADD_POLI_PAYMENT_FORM_PAGE: {
    name: 'add-poli-payment-form-page',
    className: 'AddPoLiPaymentForm',
    module: 'PAYMENT_GATEWAY',
  },
  PAYMENT_LIST_PAGE: { name: 'payment-list-page', className: 'PaymentList', module: 'PAYMENT_GATEWAY' },
  PAYMENT_PAGE: { name: 'payment-page', className: 'Payment', module: 'PAYMENT_GATEWAY' },
  ADD_PRODUCT_PAGE: { name: 'add-product-page', className: 'AddProduct', module: 'PRODUCT' },
  ADD_PRODUCT_WIDGET: { name: 'add-product-widget', className: 'AddProductWidget', module: 'PRODUCT' },
  PRODUCT_ATTRIBUTE_WIDGET: {
    name: 'product-attribute-widget',
    className: 'ProductAttributeWidget',
    module: 'PRODUCT_ATTRIBUTE',
  },
  PRODUCT_BADGES_WIDGET: { name: 'product-badges-widget', className: 'ProductBadgesWidget', module: 'BADGE' },
  PRODUCT_CHARGE_PAGE: { name: 'product-charge-page', className: 'ProductChargePage', module: 'PRODUCT_CHARGE' },
  PRODUCT_DETAILS_PAGE: { name: 'product-details-page', className: 'ProductDetails' },
  PRODUCT_IMAGES_PAGE: { name: 'product-images-page', className: 'ProductImages', module: 'PRODUCT' },
  ADD_PRODUCT_VARIANTS_PAGE: {
    name: 'add-product-variants-page',
    className: 'AddProductVariants',
    module: 'PRODUCT_VARIANT',
  },
  PRODUCT_VARIANT_WIDGET: {
    name: 'product-attribute-widget',
    className: 'ProductAttributeWidget',
    module: 'PRODUCT_VARIANT',
  },
  PRODUCT_TAB_PAGE: { name: 'product-tab-page', className: 'ProductTabPage', module: 'PRODUCT' },
  PRODUCT_PAGE: { name: 'product-page', className: 'Products', module: 'PRODUCT' },
  SHIPPING_LISTING_PAGE: { name: 'shipping-listing-page', className: 'ShippingListPage', module: 'SHIPPING_LOCATION' },
  SHIPPING_PAGE: { name: 'shipping-page', className: 'Shipping', module: 'SHIPPING_LOCATION' },
  INVITE_USER: { name: 'invite-user', className: 'InviteUser', module: 'INVITE_USER' },
  PRODUCT_CATEGORY_PAGE: { name: 'product-category-page', className: 'ProductCategory', module: 'PRODUCT_CATEGORY' },
} satisfies Record<string, ScreenData>;

export class AppGlobals extends LoginSingleton {
  /** The permission module of the page in front. */
  currentModule?: string;
}

export function reportScreen(login: LoginModule, { name, className, module, recordedAs }: ScreenData) {
  if (name === 'ignore') return;
  if (module) login.get(AppGlobals).currentModule = module;
  const { screens, recording } = login.app.config.phone;
  void screens.setCurrentScreen(name, className).catch(() => {});
  if (recordedAs) void recording.tagScreen(recordedAs).catch(() => {});
}
