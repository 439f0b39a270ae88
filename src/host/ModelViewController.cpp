#include "host/ModelViewController.h"

#include "engine/animation/AnimationManager.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/ModelLoader.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "host/AppViewController.h"
#include "host/BookViewController.h"
#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollView.h"

#include <QDir>
#include <QFileInfo>

// The form's file, by the ways in which scripts and buttons name it.
QString ModelViewController::findModel(const QString &model, const QString &appId)
{
    QString name = model;
    if (FileLib::holds(FileLib::inside(AppManager::getAppsPath(), appId), name) && QFileInfo(name).isFile())
        return QDir::cleanPath(name);
    if (name.startsWith("DB:/", Qt::CaseInsensitive))
        name.remove(0, 4);
    const QString ending = QFileInfo(name).suffix().toUpper();
    if (ending == "QPG" || ending == "QWP")
        name.chop(4);
    if (!QStringList{"QPM", "QEB", "QEBP"}.contains(ending)) // a name may hold points, as in "1. Orders"
        name += ".QPM";
    return AppManager::getModelPath(name, appId);
}

void ModelViewController::tellNoForm(const QString &name)
{
    VxLog::error("model not exists - " + name);
    VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("No Form"), name, plat::Bundle::text("OK"));
}

ModelViewController *ModelViewController::formOf(plat::Controller *screen)
{
    const auto *book = dynamic_cast<BookViewController *>(screen);
    return book ? book->currentForm() : dynamic_cast<ModelViewController *>(screen);
}

ModelViewController *ModelViewController::openModel(const FormRequest &request)
{
    const QString name = StringLib::removeVKPath(request.model).section("&&", 0, 0); // a page number may follow
    const QString path = request.appSetting ? findModel(name, request.appSetting->appId()) : QString();
    if (path.isEmpty()) {
        tellNoForm(name);
        return nullptr;
    }
    const plat::Controller *front = plat::Controller::top();
    plat::Controller *from =
        request.fromController ? request.fromController : AppHost::frontScreen(*request.appSetting);
    if (front && (!from || (front->isPrivate() && !request.isProperBntExec))) {
        VxLog::error("No form opens over this screen: " + name);
        return nullptr;
    }
    AppViewController *host = AppViewController::hostOf(from);
    if (host && request.appSetting->parentappName() == "QPM") { // a book opens a form of the app that has opened it
        FormRequest ofApp = request;
        ofApp.appSetting = host->sharedSetting();
        return openModel(ofApp);
    }
    if (name.endsWith(".QEB", Qt::CaseInsensitive))
        return BookViewController::openBookModelView(path, request, Kiss::toInt32(request.model.section("&&", 1)),
                                                     from);
    const auto form = std::make_shared<ModelViewController>(request, path, host);
    if (!form->loadDocument()) {
        tellNoForm(name);
        return nullptr;
    }

    auto *caller = dynamic_cast<ModelViewController *>(from);
    if (request.isProperBntExec && request.fromView && caller) {
        form->m_pOuter = caller;
        form->m_bOpenedLater = caller->isLoadedForm();
        caller->m_embedded.push_back(form);
        request.fromView->insert(form->view());
        if (caller->views() && request.fromView == caller->views()->page())
            caller->scrollView()->setOffset({0, 0}); // there the form begins
        form->willShow();
        form->didShow();
        return form.get();
    }
    if (host)
        host->formOpened(form);
    if (from)
        from->present(form, true);
    else
        plat::Controller::setRoot(form);
    return form.get();
}

ModelViewController::ModelViewController(FormRequest request, const QString &path, AppViewController *host)
    : m_request(std::move(request)), m_strModelPath(path), m_pEmbeddedIn(m_request.fromView)
{
    if (host)
        m_host = host->weak_from_this();
    m_calls.hear("deviceTurned", [this](const QVariantMap &) {
        static constexpr int upright = 1238;
        static constexpr int landscape = 1239;
        if (m_pDocument)
            m_pDocument->doProcessOrientationEvent(plat::Device::current().landscape ? landscape : upright);
    });
    m_calls.hear("networkChanged", [this](const QVariantMap &) {
        loadNetworkState();
        if (m_pDocument)
            m_pDocument->onCallMsgHandler(FormEvent::NetworkChanged,
                                          CVarArrayX::arguments({SystemLib::getNetworkState()}));
    });
}

ModelViewController::~ModelViewController()
{
    ScreenGuardManager::sharedInstance()->removeDelegate(this);
    limitShownWaits(0);
    m_pViews.reset(); // before the document whose pages they show
    if (m_pDocument)
        m_pDocument->setUIViewController(nullptr);
}

bool ModelViewController::loadDocument()
{
    m_pDocument = ModelLoader().load(m_strModelPath, m_request.appSetting);
    if (!m_pDocument || !m_pDocument->getFrameAttrib() || !m_pDocument->getFirstView())
        return false;
    FrameAttrib *frame = m_pDocument->getFrameAttrib(); // the file of a book's page holds none
    if (frame->designSize().Width() <= 0)
        frame->setDesignSize(m_pDocument->getFirstView()->getViewAttrib()->formSize());
    m_pDocument->setExeFormName(m_request.model);
    m_pDocument->setUIViewController(this);
    m_pDocument->initDocQueryMgr();
    return true;
}

void ModelViewController::loadView()
{
    loadNetworkState();
    const QSizeF upright = plat::Device::current().screen; // the device turns only when the view is there
    const QSizeF screen = viewOrientation() == 3 ? upright.transposed() : upright;
    const QSizeF size = properBntExec() && m_pEmbeddedIn ? m_pEmbeddedIn->bounds().size() : screen;
    auto root = std::make_unique<plat::View>(QRectF({0, 0}, size));
    root->setBackground(Qt::black);
    m_pViews = std::make_unique<FormViews>(*m_pDocument, *root, properBntExec());
    setView(std::move(root));
    m_pViews->showWidgets();
    if (m_pDocument->getFrameAttrib()->isPreventCapture())
        ScreenGuardManager::sharedInstance()->addDelegate(this);
}

void ModelViewController::willShow()
{
    if (m_bStarted)
        return;
    m_bStarted = true;
    showWaitView(); // the document hides it when it is loaded
    m_pDocument->setRunmode();
}

void ModelViewController::didShow()
{
    if (!m_pOuter)
        keepScreenOn(m_pDocument->getFrameAttrib()->isKeepScreenOn());
    if (m_pDocument->modelStatus() == VudirERer::Closed) { // the form closed while it slid in, or below another screen
        closeCovered();
        return;
    }
    if (m_bLoaded) {
        if (isOpen())
            m_pDocument->setRunmodeForMediaAtom();
        return;
    }
    m_bLoaded = true;
    start();
}

void ModelViewController::start()
{
    if (m_request.appSetting)
        m_request.appSetting->bookmarkManager()->OpenModelHistory(m_strModelPath, 1);
    load();
}

void ModelViewController::load()
{
    if (properBntExec())
        m_pDocument->onLoad(m_request.refAtomList, m_request.parentDoc);
    else
        m_pDocument->onLoadAsync(m_request.refAtomList, m_request.parentDoc);
}

void ModelViewController::didHide()
{
    keepScreenOn(false);
    limitShownWaits(0); // a form that was covered before it showed starts only when it is in front
}

int ModelViewController::orientations() const
{
    return viewOrientation() == 3 ? Landscape : Portrait;
}

bool ModelViewController::hidesStatusBar() const
{
    return !m_pDocument->getFrameAttrib()->isUsedInfoBar();
}

void ModelViewController::screenGuardDetectRecordStarted()
{
    if (view())
        view()->setHidden(true);
}

void ModelViewController::screenGuardDetectRecordEnded()
{
    if (view())
        view()->setHidden(false);
}

void ModelViewController::setParameterToInputEndEvent(const QString &text)
{
    m_pDocument->setParameterToInputEndEvent(text);
}

void ModelViewController::backKeyPressed()
{
    if (m_nWaits == 0) {
        closeInFront();
        return;
    }
    m_calls.after(0.1, [this] { // a button that was tapped just before acts first: it may save, or ask something
        if (formOf(plat::Controller::top()) == this && !plat::shownAlert())
            closeInFront();
    });
}

void ModelViewController::closeInFront()
{
    const auto isInFront = [page = views() ? views()->page() : nullptr](const auto &form) {
        return form->m_bOpenedLater && page && form->m_pEmbeddedIn.data() == page;
    };
    const auto inner = std::find_if(m_embedded.rbegin(), m_embedded.rend(), isInFront);
    if (inner != m_embedded.rend())
        (*inner)->closeInFront();
    else
        m_pDocument->closeModel();
}

bool ModelViewController::isOpen() const
{
    return m_pDocument->modelStatus() == VudirERer::Open;
}

bool ModelViewController::closeForHost()
{
    if (isOpen()) {
        m_pDocument->setModelStatus(VudirERer::ClosedByHost);
        m_pDocument->closeModel();
        if (isOpen())
            return false;
        recordClose();
    }
    m_bLeavesWithHost = true;
    return true;
}

AppHost *ModelViewController::pAppViewController() const
{
    return dynamic_cast<AppViewController *>(m_host.lock().get());
}

int ModelViewController::viewOrientation() const
{
    return m_pDocument->getFrameAttrib()->isHorizonalView() ? 3 : 1;
}

plat::ScrollView *ModelViewController::scrollView()
{
    return views() ? views()->scrollView() : nullptr;
}

double ModelViewController::initialScale() const
{
    return views() ? views()->initialScale() : 1;
}

void ModelViewController::showWaitView()
{
    ++m_nWaits;
    if (!m_pDocument->activityIndicator())
        return;
    ++m_nShownWaits;
    VxWaitView::sharedInstance()->showWaitView();
}

void ModelViewController::hideWaitView()
{
    m_nWaits = qMax(0, m_nWaits - 1);
    if (m_nWaits == 0)
        m_bReady = true; // the document ends its start with the counterpart of the first call
    if (m_bReady && !m_strStartParameter.isEmpty())
        m_calls.after(0, [this] { setParameterToInputEndEvent(std::exchange(m_strStartParameter, {})); });
    limitShownWaits(m_nWaits);
}

void ModelViewController::limitShownWaits(int most)
{
    for (; m_nShownWaits > most; --m_nShownWaits)
        VxWaitView::sharedInstance()->hideWaitView();
}

void ModelViewController::closeModel()
{
    if (m_pDocument->modelStatus() == VudirERer::ClosedByHost)
        return;
    recordClose();
    if (m_pOuter && view())
        view()->setHidden(true);
    m_calls.after(closingTime, [this] { leave(); });
}

void ModelViewController::closeCovered()
{
    recordClose();
    leave();
}

void ModelViewController::recordClose()
{
    if (m_request.appSetting)
        m_request.appSetting->bookmarkManager()->CloseModelHistory(m_strModelPath);
}

void ModelViewController::leave()
{
    if (m_pOuter) {
        if (view())
            view()->remove();
        plat::Turn::discard(shared_from_this());
        std::erase_if(m_pOuter->m_embedded, [this](const auto &form) { return form.get() == this; });
        return;
    }
    if (m_bLeavesWithHost || presented()) // a screen that it has opened stays; didShow() comes when that has gone
        return;
    AppHost *host = pAppViewController();
    if (host && dynamic_cast<AppViewController *>(presenter())) // the app's first form
        host->exitApp();
    else if (presenter())
        presenter()->dismiss(true);
}

void ModelViewController::exitApp()
{
    m_pDocument->animationManager()->exitWithStopAllAnimations();
    if (AppHost *host = pAppViewController())
        host->exitApp();
}

void ModelViewController::exitAppForLauncher()
{
    m_pDocument->animationManager()->exitWithStopAllAnimations();
    m_calls.after(1, [] { plat::Screen::close(); });
}

FormViews *ModelViewController::views() const
{
    return m_pViews && isLoaded() ? m_pViews.get() : nullptr;
}

void ModelViewController::setMarginViewColor()
{
    if (views())
        views()->setMarginViewColor();
}

void ModelViewController::setStatusBarBackgroundColor(const Color &color)
{
    if (views())
        views()->setStatusBarBackgroundColor(color.getColor());
}

void ModelViewController::setScrollable(bool scrollable)
{
    if (views())
        views()->setScrollable(scrollable);
}

double ModelViewController::contentHeight() const
{
    return views() ? views()->contentHeight() : 0;
}

void ModelViewController::setContentHeight(double height)
{
    if (views())
        views()->setContentHeight(height);
}

void ModelViewController::setScrollViewOffset(double height)
{
    if (views())
        views()->setScrollViewOffset(height);
}

int ModelViewController::moveViewPosition(double height, int keyboardHeight)
{
    return moveViewPosition(height, keyboardHeight, m_pDocument->selectedAtom());
}

int ModelViewController::moveViewPosition(double height, int keyboardHeight, const CAtom *selected)
{
    if (!views() || !m_pOuter || !m_pOuter->views())
        return views() ? views()->moveViewPosition(height, keyboardHeight, selected) : 0;
    // The form around this one goes up with it.
    const plat::ScrollView *around = m_pOuter->scrollView();
    const double bottom = scrollView()->map({0, height * scrollView()->zoom()}, around).y();
    return m_pOuter->moveViewPosition(bottom / around->zoom(), keyboardHeight, selected);
}

int ModelViewController::moveViewPositionForSlidingView(double height, int keyboardHeight)
{
    return views() ? views()->moveViewPositionForSlidingView(height, keyboardHeight, m_pDocument->selectedAtom()) : 0;
}

void ModelViewController::restoreViewPosition()
{
    if (m_pOuter)
        m_pOuter->restoreViewPosition();
    if (views())
        views()->restoreViewPosition();
}

void ModelViewController::makeQuickLinkAreaView(CAtom *group)
{
    if (views() && group)
        views()->makeQuickLinkAreaView(group->getOriginalRectangle().getRect());
}

void ModelViewController::addButtonAtOptionMenu(Action *button)
{
    if (button && !m_optionButtons.contains(button))
        m_optionButtons << button;
}

void ModelViewController::ativeToolbarButtonForOptionMenu()
{
    static constexpr double side = 44;
    if (m_pOptionMenu || !views())
        return;
    const QRectF place(view()->bounds().width() - side, views()->getStatusBarHeight(), side, side);
    m_pOptionMenu = view()->add<plat::Button>(place, QStringLiteral("⋮"));
    m_pOptionMenu->onTap = [this](plat::Button &) { showOptionMenu(); };
}

void ModelViewController::showOptionMenu()
{
    m_optionButtons.removeIf([this](CAtom *button) { return !m_pDocument->getOrderAtom()->contains(button); });
    plat::Alert menu{.sheet = true, .anchor = m_pOptionMenu};
    QList<Action *> offered = m_optionButtons;
    offered.removeIf([](const Action *button) { return !button->takesTaps(); });
    for (const Action *button : std::as_const(offered))
        menu.buttons << button->getTitle();
    menu.buttons << plat::Bundle::text("Cancel");
    const std::weak_ptr<Controller> self = weak_from_this();
    menu.answered = [self, offered](int choice, const QString &) {
        if (!self.expired() && choice >= 0 && choice < offered.size())
            offered[choice]->onAction();
    };
    plat::show(menu);
}

void ModelViewController::loadNetworkState()
{
    SystemLib::setNetworkState(plat::Device::current().network);
}

void ModelViewController::keepScreenOn(bool on) const
{
    if (plat::Device::current().screenStaysOn == on)
        return;
    plat::Device::current().screenStaysOn = on;
    plat::Device::changed();
}
