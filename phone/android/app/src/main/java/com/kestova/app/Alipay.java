package com.kestova.app;

import com.alipay.sdk.app.PayTask;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

@CapacitorPlugin(name = "Alipay")
public class Alipay extends Plugin {

    @PluginMethod
    public void pay(PluginCall call) {
        // It waits for the user, and all plug-ins share one thread.
        new Thread(() -> {
            var answer = new PayTask(getActivity()).payV2(call.getString("order"), true);
            call.resolve(new JSObject().put("status", answer.get("resultStatus")));
        }).start();
    }
}
