package app.castova.mobile;

import android.content.ClipData;
import android.content.Intent;
import android.net.Uri;
import android.telephony.TelephonyManager;
import androidx.core.content.FileProvider;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.util.ArrayList;
import java.util.List;

/** What src/phone/ShareChannel.ts calls, but for the orders that light up the screen. */
@CapacitorPlugin(name = "share")
public class ShareChannel extends Plugin {

    /** Many sellers have the first for themselves and the second for the shop: then they choose who sends. */
    private static final String[] WHATSAPP = { "com.whatsapp", "com.whatsapp.w4b" };

    @PluginMethod
    public void shareImageOnWhatsApp(PluginCall call) {
        String path = call.getString("filePath");
        String phone = call.getString("phone", "").replaceAll("\\D", "");
        Intent intent = new Intent(Intent.ACTION_SEND).setType("text/plain");
        intent.putExtra(Intent.EXTRA_TEXT, call.getString("text"));
        if (!phone.isEmpty()) intent.putExtra("jid", phone + "@s.whatsapp.net");
        try {
            if (path != null) {
                String files = getContext().getPackageName() + ".fileprovider";
                Uri file = FileProvider.getUriForFile(getContext(), files, new File(path));
                intent.setType(getContext().getContentResolver().getType(file));
                intent.putExtra(Intent.EXTRA_STREAM, file).addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION);
                intent.setClipData(ClipData.newRawUri(null, file)); // lets a chooser show it, too
            }
            List<Intent> choices = new ArrayList<>();
            for (String name : WHATSAPP) {
                Intent choice = new Intent(intent).setPackage(name);
                if (choice.resolveActivity(getContext().getPackageManager()) != null) choices.add(choice);
            }
            if (choices.isEmpty()) {
                call.unavailable("There is no WhatsApp");
                return;
            }
            Intent first = choices.remove(0);
            Intent[] others = choices.toArray(new Intent[0]);
            getActivity().startActivity(
                others.length == 0
                    ? first
                    : Intent.createChooser(first, null).putExtra(Intent.EXTRA_INITIAL_INTENTS, others)
            );
            call.resolve();
        } catch (RuntimeException error) {
            call.reject(error.toString());
        }
    }

    @PluginMethod
    public void simCountry(PluginCall call) {
        try {
            TelephonyManager telephony = getContext().getSystemService(TelephonyManager.class);
            call.resolve(new JSObject().put("value", telephony.getSimCountryIso()));
        } catch (RuntimeException noTelephony) {
            call.unavailable();
        }
    }
}
