package app.castova.mobile;

import android.Manifest;
import android.content.ContentProviderOperation;
import android.content.ContentProviderOperation.Builder;
import android.content.ContentResolver;
import android.database.Cursor;
import android.net.Uri;
import android.provider.ContactsContract;
import android.provider.ContactsContract.CommonDataKinds.Email;
import android.provider.ContactsContract.CommonDataKinds.Organization;
import android.provider.ContactsContract.CommonDataKinds.Phone;
import android.provider.ContactsContract.CommonDataKinds.StructuredName;
import android.provider.ContactsContract.Contacts;
import android.provider.ContactsContract.Data;
import android.provider.ContactsContract.PhoneLookup;
import android.provider.ContactsContract.RawContacts;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import java.util.ArrayList;
import java.util.LinkedHashMap;
import java.util.Map;
import java.util.Objects;
import java.util.concurrent.Callable;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/**
 * What src/phone/AddressBookChannel.ts calls. Android shows one contact for what several accounts know about somebody,
 * and keeps each name, company, number and address in a row of its own. An entry here is such a contact, under the id
 * that it has in the account from which its name comes. That is where a new name or company goes.
 */
@CapacitorPlugin(
    name = "addressBook",
    permissions = @Permission(
        alias = "contacts",
        strings = { Manifest.permission.READ_CONTACTS, Manifest.permission.WRITE_CONTACTS }
    )
)
public class AddressBookChannel extends Plugin {

    @PluginMethod
    public void findContact(PluginCall call) {
        answer(call, () -> {
            Uri number = Uri.withAppendedPath(PhoneLookup.CONTENT_FILTER_URI, Uri.encode(call.getString("number")));
            String[] columns = { PhoneLookup.DISPLAY_NAME, PhoneLookup.PHOTO_THUMBNAIL_URI };
            JSObject contact = new JSObject();
            try (Cursor found = resolver().query(number, columns, null, null, null)) {
                if (found.moveToLast()) contact.put("name", found.getString(0)).put("picture", found.getString(1));
            }
            return contact;
        });
    }

    @PluginMethod
    public void getEntries(PluginCall call) {
        answer(call, () -> {
            Map<String, JSObject> entries = new LinkedHashMap<>();
            String[] columns = { Contacts._ID, Contacts.NAME_RAW_CONTACT_ID, Contacts.DISPLAY_NAME };
            try (Cursor contact = resolver().query(Contacts.CONTENT_URI, columns, null, null, null)) {
                while (contact.moveToNext()) {
                    String name = Objects.toString(contact.getString(2), "");
                    JSObject entry = new JSObject().put("id", contact.getString(1)).put("name", name);
                    entry.put("company", "").put("emails", new JSArray()).put("phones", new JSArray());
                    entries.put(contact.getString(0), entry);
                }
            }
            String[] details = { Data.CONTACT_ID, Data.RAW_CONTACT_ID, Data.MIMETYPE, Data._ID, Data.DATA1 };
            String[] types = { Phone.CONTENT_ITEM_TYPE, Email.CONTENT_ITEM_TYPE, Organization.CONTENT_ITEM_TYPE };
            String wanted = Data.MIMETYPE + " IN (?, ?, ?) AND " + Data.DATA1 + " IS NOT NULL";
            try (Cursor row = resolver().query(Data.CONTENT_URI, details, wanted, types, Data._ID)) {
                while (row.moveToNext()) {
                    JSObject entry = entries.get(row.getString(0));
                    if (entry == null) continue;
                    String type = row.getString(2);
                    String value = row.getString(4);
                    if (!type.equals(Organization.CONTENT_ITEM_TYPE)) {
                        String list = type.equals(Phone.CONTENT_ITEM_TYPE) ? "phones" : "emails";
                        entry.getJSONArray(list).put(new JSObject().put("id", row.getString(3)).put("value", value));
                    } else if (row.getString(1).equals(entry.getString("id")) && entry.getString("company").isEmpty()) {
                        entry.put("company", value);
                    }
                }
            }
            return new JSObject().put("entries", new JSArray(entries.values()));
        });
    }

    @PluginMethod
    public void saveEntries(PluginCall call) {
        answer(call, () -> {
            ArrayList<ContentProviderOperation> steps = new ArrayList<>();
            JSONArray entries = call.getArray("entries");
            for (int i = 0; i < entries.length(); i++) addSteps(steps, entries.getJSONObject(i));
            resolver().applyBatch(ContactsContract.AUTHORITY, steps);
            return new JSObject();
        });
    }

    /** Nobody is there to catch what fails in a plugin: it would end the application. */
    private static void answer(PluginCall call, Callable<JSObject> job) {
        try {
            call.resolve(job.call());
        } catch (Exception error) {
            call.reject(error.toString());
        }
    }

    private ContentResolver resolver() {
        return getContext().getContentResolver();
    }

    /** The steps that write an entry. All rows of a new one refer to the first step, which makes its id. */
    private void addSteps(ArrayList<ContentProviderOperation> steps, JSONObject entry) throws JSONException {
        String id = entry.optString("id");
        int first = steps.size();
        // It names no account, so that Android takes the one that the user has chosen for new contacts.
        if (id.isEmpty()) steps.add(
            ContentProviderOperation.newInsert(RawContacts.CONTENT_URI)
                .withValue(RawContacts.AGGREGATION_MODE, RawContacts.AGGREGATION_MODE_DEFAULT)
                .withYieldAllowed(true)
                .build()
        );

        ArrayList<Builder> rows = new ArrayList<>();
        if (entry.has("name")) rows.add(
            onlyRow(id, StructuredName.CONTENT_ITEM_TYPE)
                .withValue(StructuredName.GIVEN_NAME, entry.getString("name"))
                .withValue(StructuredName.PREFIX, null)
                .withValue(StructuredName.MIDDLE_NAME, null)
                .withValue(StructuredName.FAMILY_NAME, null)
                .withValue(StructuredName.SUFFIX, null)
        );
        String company = entry.optString("company");
        if (!company.isEmpty()) rows.add(
            onlyRow(id, Organization.CONTENT_ITEM_TYPE).withValue(Organization.COMPANY, company)
        );
        addRows(rows, id, entry.optJSONArray("phones"), Phone.CONTENT_ITEM_TYPE, Phone.TYPE_MOBILE);
        addRows(rows, id, entry.optJSONArray("emails"), Email.CONTENT_ITEM_TYPE, Email.TYPE_WORK);
        for (Builder row : rows) {
            // Android takes only so many steps without a pause. A new entry has none inside: it is written as a whole.
            if (id.isEmpty()) row.withValueBackReference(Data.RAW_CONTACT_ID, first);
            else row.withYieldAllowed(true);
            steps.add(row.build());
        }
    }

    /** Numbers or e-mail addresses: those with an id are there already. */
    private static void addRows(ArrayList<Builder> rows, String id, JSONArray list, String type, int use)
        throws JSONException {
        for (int i = 0; list != null && i < list.length(); i++) {
            String rowId = list.getJSONObject(i).optString("id");
            String value = list.getJSONObject(i).getString("value");
            Builder row = rowId.isEmpty()
                ? newRow(id, type).withValue(Data.DATA2, use)
                : oldRow(rowId).withSelection(Data.DATA1 + "<>?", new String[] { value });
            rows.add(row.withValue(Data.DATA1, value));
        }
    }

    /** The row of a type of which an entry has one, be it there or not. */
    private Builder onlyRow(String id, String type) {
        if (id.isEmpty()) return newRow(id, type);
        String wanted = Data.RAW_CONTACT_ID + "=? AND " + Data.MIMETYPE + "=?";
        String[] columns = { Data._ID };
        try (Cursor row = resolver().query(Data.CONTENT_URI, columns, wanted, new String[] { id, type }, Data._ID)) {
            return row.moveToFirst() ? oldRow(row.getString(0)) : newRow(id, type);
        }
    }

    private static Builder oldRow(String rowId) {
        return ContentProviderOperation.newUpdate(Uri.withAppendedPath(Data.CONTENT_URI, rowId));
    }

    private static Builder newRow(String id, String type) {
        return ContentProviderOperation.newInsert(Data.CONTENT_URI)
            .withValue(Data.RAW_CONTACT_ID, id)
            .withValue(Data.MIMETYPE, type);
    }
}
