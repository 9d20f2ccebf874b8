import Capacitor
import StoreKit
import UIKit
import WebKit

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        // After the user has closed the app, it starts at home. Only one that the phone has ended has this activity. But many
        // people close all apps by habit: whoever was filling in a form finds it again (useDraft.ts).
        let leftPages = "CapacitorStorage.leftPages"
        let hasDraft = UserDefaults.standard.string(forKey: leftPages)?.contains("draft:") == true
        if session.stateRestorationActivity == nil && !hasDraft {
            UserDefaults.standard.removeObject(forKey: leftPages)
        }
        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = ViewController()
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
    }

    func stateRestorationActivity(for scene: UIScene) -> NSUserActivity? {
        NSUserActivity(activityType: "com.kestova.app.left")
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        for context in URLContexts where context.url.scheme == Alipay.scheme {
            // Without a callback here, the payment's own gets the answer.
            AlipaySDK.defaultService().processOrder(withPaymentResult: context.url, standbyCallback: nil)
        }
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        // WeChat's answer to a payment: its plugin listens for this, and the shell itself does not tell it.
        NotificationCenter.default.post(
            name: Notification.Name("capacitorContinueUserActivity"),
            object: ["userActivity": userActivity]
        )
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
    }
}

/// The pages stay upright on iPhones (Info.plist). What covers them turns with the phone: videos, documents and websites.
extension AppDelegate {
    @objc(application:supportedInterfaceOrientationsForWindow:)
    func application(_ application: UIApplication, supportedInterfaceOrientationsFor window: UIWindow?) -> UIInterfaceOrientationMask {
        .all
    }
}

/// Embedded pages, such as videos, can neither call the phone's plug-ins nor show stored files: at the app's own
/// address, these could read its storage.
class ViewController: CAPBridgeViewController {
    /// A new phone gets a backup without the pages that were installed later. Capacitor would end the app at each start.
    override func instanceDescriptor() -> InstanceDescriptor {
        let descriptor = super.instanceDescriptor()
        return FileManager.default.fileExists(atPath: descriptor.appLocation.path) ? descriptor : InstanceDescriptor()
    }

    /// Videos fill the screen in the phone's own player: after that of the page, taps would land beside their goals.
    override func webViewConfiguration(for instance: InstanceConfiguration) -> WKWebViewConfiguration {
        let configuration = super.webViewConfiguration(for: instance)
        if #available(iOS 15.4, *) { configuration.preferences.isElementFullscreenEnabled = false }
        return configuration
    }

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(Alipay())
        bridge?.registerPluginInstance(StoredFiles())
        bridge?.registerPluginInstance(Receipt())
        let handler = (bridge as! CapacitorBridge).webViewDelegationHandler
        // Takes Capacitor's own handler away, which also listens to embedded pages.
        handler.cleanUp()
        handler.contentController.add(MainPageMessages(to: handler), name: "bridge")
    }
}

class MainPageMessages: NSObject, WKScriptMessageHandler {
    private let handler: WKScriptMessageHandler

    init(to handler: WKScriptMessageHandler) {
        self.handler = handler
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        if message.frameInfo.isMainFrame { handler.userContentController(controller, didReceive: message) }
    }
}

/// Not for the pages: Capacitor asks each plug-in which addresses may load.
class StoredFiles: CAPInstancePlugin, CAPBridgedPlugin {
    let identifier = "StoredFiles"
    let jsName = "StoredFiles"
    let pluginMethods: [CAPPluginMethod] = []

    override func shouldOverrideLoad(_ action: WKNavigationAction) -> NSNumber? {
        let isStored = action.request.url?.scheme == bridge?.config.localURL.scheme
        return isStored && action.targetFrame?.isMainFrame == false ? true : nil
    }
}

class Alipay: CAPInstancePlugin, CAPBridgedPlugin {
    /// Also in Info.plist: the payment app comes back by it.
    static let scheme = "alikestova"
    let identifier = "Alipay"
    let jsName = "Alipay"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "pay", returnType: CAPPluginReturnPromise)]

    @objc func pay(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            // Phones without the payment app show its web page there.
            AlipaySDK.defaultService().targetWindow = self.webView?.window
            AlipaySDK.defaultService().payOrder(call.getString("order"), fromScheme: Self.scheme) { answer in
                call.resolve(["status": answer?["resultStatus"] ?? ""])
            }
        }
    }
}

/// Loads Apple's receipt again: the purchase plug-in only reads the phone's copy.
class Receipt: CAPInstancePlugin, CAPBridgedPlugin, SKRequestDelegate {
    let identifier = "Receipt"
    let jsName = "Receipt"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "refresh", returnType: CAPPluginReturnPromise)]
    private var calls: [SKRequest: CAPPluginCall] = [:]

    @objc func refresh(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            let request = SKReceiptRefreshRequest()
            self.calls[request] = call
            request.delegate = self
            request.start()
        }
    }

    func requestDidFinish(_ request: SKRequest) {
        DispatchQueue.main.async { self.calls.removeValue(forKey: request)?.resolve() }
    }

    func request(_ request: SKRequest, didFailWithError error: Error) {
        DispatchQueue.main.async { self.calls.removeValue(forKey: request)?.reject(error.localizedDescription) }
    }
}
