package app.castova.mobile;

import android.content.Intent;
import android.os.Bundle;
import android.webkit.WebView;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        registerPlugin(AddressBookChannel.class);
        registerPlugin(ShareChannel.class);

        // Android keeps what has opened the application once, and hands it over again whenever it starts it anew.
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent(Intent.ACTION_MAIN));

        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }

    @Override
    protected void load() {
        super.load();
        WebView page = getBridge().getWebView();
        // Else Android opens links to new windows in this page, and those of pages in frames not at all.
        page.getSettings().setSupportMultipleWindows(true);
        page.setWebChromeClient(new NewWindows(getBridge()));
    }
}
