package com.kestova.app;

import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        // Pages reach under the status bar on older phones too.
        EdgeToEdge.enable(this);
        // After the user has closed the app, it starts at home. Only one that the phone has ended has a saved state.
        if (savedInstanceState == null) {
            getSharedPreferences("CapacitorStorage", MODE_PRIVATE).edit().remove("leftPages").apply();
        }
        super.onCreate(savedInstanceState);
    }
}
