package com.kestova.app;

import android.content.pm.ActivityInfo;
import android.os.Bundle;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebView;
import androidx.activity.EdgeToEdge;
import androidx.core.view.WindowCompat;
import androidx.core.view.WindowInsetsCompat;
import androidx.core.view.WindowInsetsControllerCompat;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.BridgeWebChromeClient;
import com.getcapacitor.BridgeWebViewClient;
import java.io.File;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        // Pages reach under the status bar on older phones too.
        EdgeToEdge.enable(this);
        // After the user has closed the app, it starts at home. Only one that the phone has ended has a saved state, but many
        // makers' battery savers remove that, too: whoever was filling in a form finds it again (useDraft.ts).
        var storage = getSharedPreferences("CapacitorStorage", MODE_PRIVATE);
        if (savedInstanceState == null && !storage.getString("leftPages", "").contains("draft:")) {
            storage.edit().remove("leftPages").apply();
        }
        removeOldFiles("Pictures");
        removeOldFiles("_doc/preview");
        removeOldFiles("_doc/package");
        registerPlugin(Alipay.class);
        super.onCreate(savedInstanceState);
        // A phone that ended the app during a video would still let it turn.
        setRequestedOrientation(ActivityInfo.SCREEN_ORIENTATION_PORTRAIT);
        if (bridge == null) return;
        bridge.getWebView().setWebChromeClient(new FullScreenClient());
        // Keeps embedded pages from showing stored files: at the app's own address, these could read its storage.
        bridge.setWebViewClient(new BridgeWebViewClient(bridge) {
            @Override
            public WebResourceResponse shouldInterceptRequest(WebView view, WebResourceRequest request) {
                // Only requests for whole pages have this header.
                var headers = request.getRequestHeaders().keySet();
                boolean isPage = headers.stream().anyMatch("Upgrade-Insecure-Requests"::equalsIgnoreCase);
                return isPage && !request.isForMainFrame() ? null : super.shouldInterceptRequest(view, request);
            }
        });
    }

    /** The camera's photos for forms, documents for other apps, installed updates: nothing else would remove them. */
    private void removeOldFiles(String folder) {
        long yesterday = System.currentTimeMillis() - 86_400_000;
        File[] files = new File(getExternalFilesDir(null), folder).listFiles((file) -> file.lastModified() < yesterday);
        if (files != null) for (File file : files) file.delete();
    }

    /** Videos fill the screen and turn with the phone. Capacitor itself ends full screen at once, which pauses them. */
    private class FullScreenClient extends BridgeWebChromeClient {

        private final ViewGroup screen = findViewById(android.R.id.content);
        private final WindowInsetsControllerCompat bars = WindowCompat.getInsetsController(getWindow(), screen);
        private View video;

        FullScreenClient() {
            super(getBridge());
            // Up to Android 11, any touch would bring them back.
            bars.setSystemBarsBehavior(WindowInsetsControllerCompat.BEHAVIOR_SHOW_TRANSIENT_BARS_BY_SWIPE);
        }

        @Override
        public void onShowCustomView(View view, CustomViewCallback callback) {
            video = view;
            screen.addView(video);
            bars.hide(WindowInsetsCompat.Type.systemBars());
            setRequestedOrientation(ActivityInfo.SCREEN_ORIENTATION_SENSOR);
        }

        @Override
        public void onHideCustomView() {
            screen.removeView(video);
            bars.show(WindowInsetsCompat.Type.systemBars());
            setRequestedOrientation(ActivityInfo.SCREEN_ORIENTATION_PORTRAIT);
        }
    }
}
