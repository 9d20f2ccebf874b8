import Capacitor
import UIKit
import WebKit

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        // After the user has closed the app, it starts at home. Only one that the phone has ended has this activity.
        if session.stateRestorationActivity == nil {
            UserDefaults.standard.removeObject(forKey: "CapacitorStorage.leftPages")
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

/// Embedded pages, such as videos, can neither call the phone's plug-ins nor show stored files: at the app's own
/// address, these could read its storage.
class ViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(StoredFiles())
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
