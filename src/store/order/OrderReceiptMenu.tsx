/*
 * Offers copying, sending and downloading of an order's receipt and invoice from one popup menu.
 * The menu component holds the work as closures and hands them to two bottom sheets, which only
 * pick one and close themselves. The text goes through getReceipt, which asks for the order's
 * current state first; the file goes through waitFor, which shows a download sheet and resolves
 * with what that sheet closes with. A missing receipt or file ends an action without a further
 * step. Analytics events are sent along the way, before it is known whether the user finishes.
 */
import ContentCopy from '@mui/icons-material/ContentCopy';
import PictureAsPdf from '@mui/icons-material/PictureAsPdf';
import ReceiptLong from '@mui/icons-material/ReceiptLong';
import Send from '@mui/icons-material/Send';
import Share from '@mui/icons-material/Share';
import Sms from '@mui/icons-material/Sms';
import type { ReactNode } from 'react';
import { defer, type Observable } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLogin } from '../../base/useLogin.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { downloadFile, type DownloadData } from '../../common/FileDownloader.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { BaseBottomSheet } from '../../widget/BaseBottomSheet.tsx';
import { ChoiceList } from '../../widget/ChoiceList.tsx';
import { CustomPopupMenuWidget } from '../../widget/CustomPopupMenuWidget.tsx';
import { DownloadSheet } from '../../widget/DownloadSheet.tsx';
import { useCopy } from '../../widget/useCopy.ts';
import { usePermission } from '../../widget/usePermission.ts';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { useShare } from '../../widget/useShare.ts';
import { useUpToDate } from '../../widget/useUpToDate.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import { downloadInvoicePDF } from './DownloadUtils.ts';
import type { OrderDetailsData } from './Order.ts';
import type { OrderDetailsMainBloc } from './OrderDetailsMainBloc.ts';
import { ViewOrderReceiptScreen } from './ViewOrderReceiptScreen.tsx';

type Props = { order: OrderDetailsData; bloc: OrderDetailsMainBloc };

/** Hands out the receipt of an order, which is a text, and its invoice, which is a file for some kind of paper. */
export function OrderReceiptMenu({ order, bloc }: Props) {
  const { config, translate, navigate, showBottomSheet, showSnackBar } = useBaseState();
  const { phone } = config;
  const analytics = useLogin().app.get(AnalyticsHelper);
  const ifAllowed = useRolePermission();
  const askPermission = usePermission();
  const copy = useCopy();
  const openWhatsApp = useWhatsApp();
  const share = useShare();
  const getUpToDate = useUpToDate();
  const { id, orderId, invoiceUrl, customer, storeData } = order;
  // The three forms of the number have different uses: the text receipt goes to the international
  // format, or to the bare number if that is empty, while the invoice file goes to a number put
  // together from calling code and number.
  const { internationalFormat, callingCode, number } = customer.mobile;

  /** Nobody is sent the receipt of what the order was before, nor from a menu that was opened then. */
  const getReceipt = async () => (await getUpToDate(bloc.details.upToDate()))?.receipt;
  // Undefined means that no current order was got, so nothing is tracked or copied. An empty
  // receipt is different: the tap is tracked, but the clipboard is left alone.
  const copyReceipt = async () => {
    const receipt = await getReceipt();
    if (receipt === undefined) return;
    analytics.track('CLICKED_ORDER_RECEIPT_COPY', { 'Order Id': id, 'Order Receipt': receipt });
    if (receipt) await copy(receipt, translate('order_text_receipt_copied'));
  };
  // Sent before a file is fetched, so a share counts even if the user then closes the download or
  // it fails.
  const reportShare = (type: string) =>
    analytics.track('CLICKED_SHARE_INVOICE', { 'Order Id': id, 'Share Type': type });
  // Makes the same distinction as copyReceipt: undefined stops at once, while an empty receipt is
  // reported but doesn't open WhatsApp.
  const sendReceipt = async () => {
    const receipt = await getReceipt();
    if (receipt === undefined) return;
    reportShare('WhatsApp Receipt Share');
    if (receipt) await openWhatsApp(receipt, internationalFormat || number);
  };

  // The promise settles when the sheet is closed. Callers take a falsy result as "no file" and
  // stop there.
  const waitFor = (download: Observable<DownloadData>) =>
    showBottomSheet(DownloadSheet, {
      title: translate('downloading_invoice'),
      failure: translate('could_not_download_invoice'),
      download,
    });
  // A refused permission gives undefined, just as a sheet closed without a file does, so callers
  // need one check for both. The size goes into the query and not into the file name: for order 57
  // and '80mm', the address ends in ?size=80mm and the file is 57.pdf.
  const fetchInvoice = async (size: string) => {
    if (!(await askPermission('storage'))) return undefined;
    return waitFor(downloadFile(config, `${invoiceUrl}?size=${size}`, `${orderId}.pdf`));
  };
  // Takes the narrow 80mm form, while sendInvoice takes a4.
  const shareInvoice = async () => {
    reportShare('Default Share');
    const file = await fetchInvoice('80mm');
    if (file) await share('', [file]);
  };
  /** WhatsApp takes a file only for a number; otherwise the user picks who gets it. */
  const sendInvoice = async () => {
    // Checked first, so that without WhatsApp there is neither an event nor a download, only the
    // message.
    if (!(await phone.canOpenUrl('whatsapp://send')))
      return showSnackBar(translate('common_text_install_whatsapp'), { isError: true });
    reportShare('WhatsApp Invoice Share');
    const file = await fetchInvoice('a4');
    if (!file) return;
    // With calling code 91 and number 5550100 the file goes to +915550100. An empty number makes
    // isSent falsy without asking the phone, and a falsy answer from the phone does the same; both
    // lead to the general share below, with the file already fetched.
    const isSent = number && (await phone.shareImageOnWhatsApp('', file, `+${callingCode}${number}`));
    if (!isSent) await share('', [file]);
  };
  // The kind is a paper size, or empty for the invoice from Zoho: 'a4' gives ?size=a4, and ''
  // gives ?integration=zoho. The empty string is therefore a real choice here and mustn't be
  // treated as a missing argument.
  const saveInvoice = async (kind: string) => {
    if (!(await askPermission('storage'))) return;
    const url = `${invoiceUrl}?${kind ? `size=${kind}` : 'integration=zoho'}`;
    // With defer, nothing is tracked or fetched until somebody subscribes, and each further
    // subscription tracks and fetches anew. Without it, the event would be sent once while the
    // download is being put together.
    const download = defer(() => {
      analytics.track('CLICKED_DOWNLOAD_INVOICE', { 'Order Id': id, 'Invoice Type': kind, 'Invoice URL': url });
      return downloadInvoicePDF(config, url, order, storeData.business, kind);
    });
    // The message appears only if the sheet closed with a result. A tap on it opens the same url
    // that was downloaded, so the user sees the same kind of invoice.
    if (await waitFor(download))
      showSnackBar(`${translate('invoice')} #${orderId} ${translate('download_successful')}`, {
        onTap: () => void navigate(ViewOrderReceiptScreen, { url, orderNumber: orderId }),
      });
  };

  return (
    <CustomPopupMenuWidget
      label={translate('menu')}
      entries={[
        { label: translate('copy_receipt'), icon: <ContentCopy />, onTap: () => void copyReceipt() },
        {
          label: translate('send_invoice'),
          icon: <Send />,
          onTap: () => void showBottomSheet(ShareOrderReceiptBottomSheet, { sendReceipt, sendInvoice, shareInvoice }),
        },
        {
          label: translate('download_receipt'),
          icon: <ReceiptLong />,
          onTap: ifAllowed(
            'read',
            () => void showBottomSheet(DownloadOrderReceiptBottomSheet, { bloc, save: saveInvoice }),
            'ORDER_INVOICE',
          ),
        },
      ]}
    />
  );
}

type ShareProps = {
  sendReceipt: () => Promise<void>;
  sendInvoice: () => Promise<void>;
  shareInvoice: () => Promise<void>;
  close: Close<undefined>;
};

/** It stays open under a download. */
function ShareOrderReceiptBottomSheet({ sendReceipt, sendInvoice, shareInvoice, close }: ShareProps) {
  const translate = useTranslate();
  // The text needs no download sheet, so this sheet can go first. Sending carries on after that,
  // because sendReceipt belongs to the menu and not to this sheet.
  const sendAndClose = () => {
    close();
    void sendReceipt();
  };
  return (
    <BaseBottomSheet title={translate('share_order_invoice')} close={close}>
      <ChoiceList
        choices={[
          { label: translate('send_text_receipt'), icon: <Sms />, onTap: sendAndClose },
          { label: translate('send_invoice'), icon: <PictureAsPdf />, onTap: () => void sendInvoice() },
          { label: translate('share_invoice'), icon: <Share />, onTap: () => void shareInvoice() },
        ]}
      />
    </BaseBottomSheet>
  );
}

type SaveProps = Pick<Props, 'bloc'> & { save: (kind: string) => Promise<void>; close: Close<undefined> };

function DownloadOrderReceiptBottomSheet({ bloc, save, close }: SaveProps) {
  const translate = useTranslate();
  // Adds the Zoho choice only while this is truthy, so the list has three entries or four.
  const isZohoInvoiceEnabled = useStream(bloc.isZohoInvoiceEnabled);
  // The kind is passed on to save as it is, and saveInvoice turns it into the query of the
  // address.
  const choice = (label: TextKey, icon: ReactNode, kind: string) => ({
    label: translate(label),
    icon,
    // Closes before saving, unlike the file choices of the share sheet, so the download sheet
    // doesn't open on top of this one.
    onTap: () => {
      close();
      void save(kind);
    },
  });
  return (
    <BaseBottomSheet title={translate('download_receipt')} close={close}>
      <ChoiceList
        choices={[
          choice('download_a4_receipt', <PictureAsPdf />, 'a4'),
          choice('download_80mm_receipt', <ReceiptLong />, '80mm'),
          choice('download_58mm_receipt', <ReceiptLong />, '58mm'),
          ...(isZohoInvoiceEnabled ? [choice('download_zoho_invoice', <PictureAsPdf />, '')] : []),
        ]}
      />
    </BaseBottomSheet>
  );
}
