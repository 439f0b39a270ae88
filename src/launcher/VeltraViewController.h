#pragma once

#include "platform/core/Calls.h"
#include "platform/screen/Controller.h"

class ModelViewController;

namespace plat {
class Button;
}

// The launcher home, the screen behind everything. It installs the package that the program carries or was given, and
// runs its app; while no app runs it shows the tabs.
class VeltraViewController : public plat::Controller
{
public:
    VeltraViewController() = default; // no app: the tabs
    explicit VeltraViewController(const QString &appName, const QString &appFileName, const QString &param = {});

    bool applicationOpenURL(const QString &address);         // a payment comes back. true: the payment page goes on
    bool applicationNotification(const QString &text) const; // for the form in front
    // `form` opens in place of the first one that the app has, when its package names none.
    [[nodiscard]] bool runApp(const QString &appId, const QString &form = {}, const QString &param = {});
    void removeApp(const QString &appId);
    static ModelViewController *frontForm(); // nullptr: no form is open

    enum Tags { TabBar = 1000, Library, Store, Membership, Settings };
    void onActionForMenu(plat::Button &tab);
    void openView(int tag);
    void openLibrary(const QString &appId);                  // with the list that holds this app or book
    void showTab(int tag, std::unique_ptr<plat::View> view); // fills the main area, whose size is mainArea()
    QRectF mainArea() const;

    void loadView() override;
    void didShow() override;

private:
    void start();
    QString installCarried() const; // the app's id, "": failed
    void addTabBar();

    QString m_strAppName; // the form to open
    QString m_strAppFileName;
    QString m_strParam; // for the start form
    QString m_strAppId;
    bool m_bStarted = false;
    QPointer<plat::View> m_pTabBar;
    QPointer<plat::View> m_pMain;
    plat::Calls m_calls;
};
