package app.castova.mobile;

import android.os.Message;
import android.webkit.WebResourceRequest;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import com.getcapacitor.Bridge;
import com.getcapacitor.BridgeWebChromeClient;

/** Opens outside the application what a page, also one in a frame, opens in a new window. */
public class NewWindows extends BridgeWebChromeClient {

    private final Bridge bridge;

    public NewWindows(Bridge bridge) {
        super(bridge);
        this.bridge = bridge;
    }

    @Override
    public boolean onCreateWindow(WebView page, boolean isDialog, boolean isUserGesture, Message answer) {
        if (!isUserGesture) return false; // nothing opens without a tap
        // Only a window learns the address. This one is never shown.
        WebView window = new WebView(page.getContext());
        window.setWebViewClient(new WebViewClient() {
            @Override
            public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
                bridge.launchIntent(request.getUrl());
                return true;
            }
        });
        ((WebView.WebViewTransport) answer.obj).setWebView(window);
        answer.sendToTarget();
        return true;
    }
}
