#pragma once

#include "engine/roles/FormController.h"
#include "engine/roles/FormOpener.h"
#include "foundation/device/ScreenGuardManager.h"
#include "host/FormViews.h"
#include "platform/core/Calls.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QPointer>

#include <vector>

class AppViewController;

namespace plat {
class Button;
}

// Shows one form, from its opening to its end.
class ModelViewController : public plat::Controller,
                            public plat::BackKeyTaker,
                            public FormController,
                            private ScreenGuardDelegate
{
public:
    // Finds, reads and shows the form. nullptr after a message: there is no such form, or it cannot be read.
    static ModelViewController *openModel(const FormRequest &request);
    static QString findModel(const QString &name, const QString &appId); // the form's file, "": there is none
    static void tellNoForm(const QString &name);
    static ModelViewController *formOf(plat::Controller *screen); // the screen, or the page of a book; else nullptr

    ModelViewController(FormRequest request, const QString &path, AppViewController *host);
    ~ModelViewController() override;

    const std::shared_ptr<VudirERer> &vudirERer() const { return m_pDocument; }
    void setParameterToInputEndEvent(const QString &text);
    void setStartParameter(const QString &text) { m_strStartParameter = text; } // told once the form is loaded
    bool isLoadedForm() const { return m_bReady; }                              // the start sequence is over
    void closeInFront(); // this form or one that lies over its page, if that agrees
    void backKeyPressed() override;

    static constexpr double closingTime = 0.5; // seconds in which a form that closes may still finish its work
    bool isOpen() const;
    bool closeForHost();       // the host takes the form off the screen. false: it wants to stay
    void exitAppForLauncher(); // ends the program

    plat::Controller *screen() override { return this; }
    VudirERer *document() const override { return m_pDocument.get(); }
    AppHost *pAppViewController() const override;
    QString ModelPath() const override { return m_strModelPath; }
    int viewOrientation() const override;
    plat::ScrollView *scrollView() override;
    double initialScale() const override;
    void showWaitView() override;
    void hideWaitView() override;
    void closeModel() override;
    void exitApp();
    void setMarginViewColor() override;
    void setStatusBarBackgroundColor(const Color &color) override;
    void setScrollable(bool scrollable) override;
    double contentHeight() const override;
    void setContentHeight(double height) override;
    void setScrollViewOffset(double height) override;
    int moveViewPosition(double height, int keyboardHeight) override;
    int moveViewPositionForSlidingView(double height, int keyboardHeight) override;
    void restoreViewPosition() override;
    void makeQuickLinkAreaView(CAtom *group) override;
    void addButtonAtOptionMenu(Action *button) override;
    void ativeToolbarButtonForOptionMenu() override;
    PageTurner *pPageManager() const override { return nullptr; }

    void loadView() override;
    void willShow() override;
    void didShow() override;
    void didHide() override;
    int orientations() const override;
    bool hidesStatusBar() const override;

protected:
    [[nodiscard]] bool loadDocument();
    virtual void start(); // at the form's first showing
    void load();
    virtual void closeCovered(); // the form has closed while another screen lay over it
    FormViews *views() const;    // nullptr while there is nothing on the screen

private:
    bool properBntExec() const { return m_request.isProperBntExec; } // the form is shown inside another form
    void screenGuardDetectRecordStarted() override;
    void screenGuardDetectRecordEnded() override;
    void loadNetworkState();
    void keepScreenOn(bool on) const;
    int moveViewPosition(double height, int keyboardHeight, const CAtom *selected);
    void showOptionMenu();
    void limitShownWaits(int most);
    void leave();
    void recordClose();

    FormRequest m_request;
    QString m_strModelPath;
    QPointer<plat::View> m_pEmbeddedIn;
    ModelViewController *m_pOuter = nullptr; // the form that shows this one inside, and owns it
    bool m_bOpenedLater = false;             // not while the outer form began, whose part it would be
    std::weak_ptr<plat::Controller> m_host;  // empty: the form runs without an app's host
    std::shared_ptr<VudirERer> m_pDocument;
    std::unique_ptr<FormViews> m_pViews;
    std::vector<std::shared_ptr<ModelViewController>> m_embedded; // forms shown inside this one
    QList<Action *> m_optionButtons;                              // the form's buttons that stand in its menu
    QPointer<plat::Button> m_pOptionMenu;
    QString m_strStartParameter;
    bool m_bStarted = false;
    bool m_bLoaded = false;
    bool m_bReady = false;
    bool m_bLeavesWithHost = false; // the host takes the form off the screen
    int m_nWaits = 0;               // calls of showWaitView() without their hideWaitView()
    int m_nShownWaits = 0; // waits that the busy indicator counts: a script may switch it off and on between them
    plat::Calls m_calls;
};
