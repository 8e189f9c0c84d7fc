/*
 * Shows an invoice as a PDF within the application, one page at a time. The loader fetches the
 * file and pdf.js side by side and opens the document, which then goes to a component that keeps
 * the current page number and destroys the document when it is gone. That one draws the page on a
 * canvas and, for more than one page, a footer to turn them. Page numbers start at 1 throughout,
 * as pdf.js counts them.
 */
import FirstPage from '@mui/icons-material/FirstPage';
import LastPage from '@mui/icons-material/LastPage';
import Next from '@mui/icons-material/NavigateNext';
import Previous from '@mui/icons-material/NavigateBefore';
import { Box } from '@mui/material';
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { useCallback, useState } from 'react';
import { defer } from 'rxjs';
import type { AppConfig } from '../../base/AppConfig.ts';
import { AppException } from '../../base/AppException.ts';
import { useLoaded } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useGone } from '../../toolkit/lifetime.ts';
import { CustomDropDown } from '../../widget/CustomDropDown.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';

/** An invoice, to be read in the application. What reads it is loaded with the first one. */
export function ViewOrderReceiptScreen({ url, orderNumber }: { url: string; orderNumber: string }) {
  const translate = useTranslate();
  // Translated here because the loader is a plain function, which can't call a hook.
  const failure = translate('could_not_download_invoice');
  // `defer` starts a new download for each subscription; a bare promise would give a later one the
  // same old failure.
  const loaded = useLoaded(({ app }) => defer(() => loadDocument(app.config, url, failure)));
  return (
    <>
      <DravikAppBar title={`${translate('invoice')} #${orderNumber}`} />
      <UiStateWidget loaded={loaded}>{(document) => <PdfPages document={document} />}</UiStateWidget>
    </>
  );
}

/**
 * A missing file and one that pdf.js can't open both end in the `failure` text. Other errors, such
 * as a rejected import or fetch, pass through as they are.
 */
async function loadDocument({ phone }: AppConfig, url: string, failure: string) {
  const [{ getDocument, GlobalWorkerOptions }, worker, file] = await Promise.all([
    import('pdfjs-dist/legacy/build/pdf.mjs'),
    import('pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'),
    phone.fetchFile(url, 'invoice.pdf'),
  ]);
  if (!file) throw new AppException(failure);
  // Has to be set before `getDocument`, which starts the worker from this address.
  GlobalWorkerOptions.workerSrc = worker.default;
  const content = await phone.readFile(file);
  return getDocument({ data: await content.arrayBuffer(), verbosity: 0 }).promise.catch(() => {
    throw new AppException(failure);
  });
}

function PdfPages({ document }: { document: PDFDocumentProxy }) {
  const translate = useTranslate();
  const [page, setPage] = useState(1);
  // Frees the document and its worker resources, which pdf.js holds until it is told to let go.
  useGone(() => void document.loadingTask.destroy());
  const last = document.numPages;
  const pages = Array.from({ length: last }, (_, index) => index + 1);
  // Keeps the page within 1 and `last`, so the buttons need no disabled state: on page 3 of 3,
  // Next asks for 4 and gets 3; on page 1, Previous asks for 0 and gets 1.
  const turnTo = (wanted: number) => () => setPage(Math.min(Math.max(wanted, 1), last));
  // The `key` gives each page a new component and canvas, so a page starts small and isn't drawn
  // over the previous one.
  return (
    <>
      <PdfPage key={page} document={document} page={page} />
      {last > 1 && (
        <Box component="footer" sx={{ flex: 'none', display: 'flex', alignItems: 'center', p: 1 }}>
          <ToolbarButton label={translate('First')} icon={<FirstPage />} onTap={turnTo(1)} />
          <ToolbarButton label={translate('Previous')} icon={<Previous />} onTap={turnTo(page - 1)} />
          <CustomDropDown items={pages} idOf={String} value={page} label={translate('Pick a page')} onChanged={setPage}>
            {(number) => `${number} / ${last}`}
          </CustomDropDown>
          <ToolbarButton label={translate('Next')} icon={<Next />} onTap={turnTo(page + 1)} />
          <ToolbarButton label={translate('Last')} icon={<LastPage />} onTap={turnTo(last)} />
        </Box>
      )}
    </>
  );
}

/** How much larger a tap shows a page, and how fine it is drawn for that. */
const ZOOM = 2;

/** A page as wide as the screen. A tap makes it larger, and another one small again. */
function PdfPage({ document, page: number }: { document: PDFDocumentProxy; page: number }) {
  const [isLarge, setLarge] = useState(false);
  // The callback has to stay the same between renders: React would otherwise clean up and draw the
  // page again at every tap. A tap changes only the CSS width.
  const draw = useCallback(
    (canvas: HTMLCanvasElement) => {
      let isGone = false;
      let stop = () => {};
      void document.getPage(number).then(async (page) => {
        // The canvas may be gone before the page has arrived; `stop` does nothing yet at that
        // point, so this flag prevents the drawing.
        if (isGone) return;
        const { width } = page.getViewport({ scale: 1 });
        // Fine enough for the enlarged page: a canvas 400 wide, a pixel ratio of 2 and a page 600
        // wide give 400 * 2 * 2 / 600, about 2.67, and so 1600 pixels, which are the 800 * 2 of
        // the large view.
        const viewport = page.getViewport({ scale: (canvas.clientWidth * devicePixelRatio * ZOOM) / width });
        // Comes before the rendering, since setting the size of a canvas clears it.
        Object.assign(canvas, { width: viewport.width, height: viewport.height });
        const drawing = page.render({ canvas, viewport });
        drawing.promise.catch(() => {}); // it may be cancelled
        stop = () => drawing.cancel();
        // The page's text becomes the label of the canvas, which would otherwise be a mere image
        // to a screen reader. Items without `str` are marks and carry no text.
        const { items } = await page.getTextContent();
        canvas.ariaLabel = items.map((item) => ('str' in item ? item.str : '')).join(' ');
      });
      return () => {
        isGone = true;
        stop();
      };
    },
    [document, number],
  );
  return (
    <Box sx={{ flex: 1, overflow: 'auto', bgcolor: 'grey.100' }}>
      <canvas
        ref={draw}
        role="img"
        onClick={() => setLarge(!isLarge)}
        style={{ display: 'block', width: `${isLarge ? 100 * ZOOM : 100}%` }}
      />
    </Box>
  );
}
