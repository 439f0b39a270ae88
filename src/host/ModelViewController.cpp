#include "host/ModelViewController.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/ModelLoader.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/LightDMTView.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Action.h"
#include "foundation/CVarArrayX.h"
#include "foundation/StringLib.h"
#include "foundation/SystemLib.h"
#include "foundation/VxAlertView.h"
#include "foundation/VxLog.h"
#include "foundation/VxWaitView.h"
#include "host/AppViewController.h"
#include "platform/Alert.h"
#include "platform/Bundle.h"
#include "platform/Button.h"
#include "platform/Device.h"
#include "platform/ScrollView.h"

#include <QDir>
#include <QFileInfo>

namespace {

constexpr double closingTime = 0.5; // seconds in which a form that closes may still finish its work

// The form's file, by the ways in which scripts and buttons name it.
QString pathOf(QString name, const QString &appId)
{
    const QString appFolder = QDir::cleanPath(AppManager::getAppsPath() + '/' + appId) + '/';
    if (QDir::cleanPath(name).startsWith(appFolder) && QFileInfo(name).isFile())
        return QDir::cleanPath(name);
    if (name.startsWith("DB:/", Qt::CaseInsensitive))
        name.remove(0, 4);
    const QString ending = QFileInfo(name).suffix().toUpper();
    if (ending == "QPG" || ending == "QWP")
        name.chop(4);
    if (ending.isEmpty() || ending == "QPG" || ending == "QWP")
        name += ".QPM";
    return AppManager::getModelPath(name, appId);
}

void tellNoForm(const QString &name)
{
    VxLog::error("model not exists - " + name);
    VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("No Form"), name, plat::Bundle::text("OK"));
}

} // namespace

ModelViewController *ModelViewController::openModel(const FormRequest &request)
{
    const QString name = StringLib::removeVKPath(request.model).section("&&", 0, 0); // a page number may follow
    const QString path = request.appSetting ? pathOf(name, request.appSetting->appId()) : QString();
    if (path.isEmpty()) {
        tellNoForm(name);
        return nullptr;
    }
    plat::Controller *from = request.fromController ? request.fromController : plat::Controller::top();
    AppViewController *host = AppViewController::hostOf(from);
    const auto form = std::make_shared<ModelViewController>(request, path, host);
    if (!form->loadDocument()) {
        tellNoForm(name);
        return nullptr;
    }
    if (host)
        host->formOpened(*form);

    auto *caller = dynamic_cast<ModelViewController *>(from);
    if (request.isProperBntExec && request.fromView && caller) {
        caller->m_embedded.push_back(form);
        request.fromView->insert(form->view());
        form->willShow();
        form->didShow();
    } else if (from) {
        from->present(form, true);
    } else {
        plat::Controller::setRoot(form);
    }
    return form.get();
}

ModelViewController::ModelViewController(FormRequest request, const QString &path, AppViewController *host)
    : m_request(std::move(request)), m_strModelPath(path), m_pEmbeddedIn(m_request.fromView), m_pHost(host)
{
    m_calls.hear("deviceTurned", [this](const QVariantMap &) {
        static constexpr int upright = 1238;
        static constexpr int landscape = 1239;
        m_pDocument->doProcessOrientationEvent(plat::Device::current().landscape ? landscape : upright);
    });
    m_calls.hear("networkChanged", [this](const QVariantMap &) {
        static constexpr int networkChanged = 97;
        loadNetworkState();
        CVarArrayX args;
        args.add(VariantX(1));
        args.add(VariantX(SystemLib::getNetworkState()));
        m_pDocument->onCallMsgHandler(networkChanged, args);
    });
}

ModelViewController::~ModelViewController()
{
    ScreenGuardManager::sharedInstance()->removeDelegate(this);
    if (m_pHost)
        m_pHost->formGone(*this);
    m_pViews.reset(); // before the document whose pages they show
    if (m_pDocument)
        m_pDocument->setUIViewController(nullptr);
}

bool ModelViewController::loadDocument()
{
    m_pDocument = ModelLoader().load(m_strModelPath, m_request.appSetting);
    if (!m_pDocument || !m_pDocument->getFrameAttrib() || !m_pDocument->getFirstView())
        return false;
    m_pDocument->setExeFormName(m_request.model);
    m_pDocument->setUIViewController(this);
    m_pDocument->initDocQueryMgr();
    return true;
}

void ModelViewController::loadView()
{
    const QSizeF size =
        properBntExec() && m_pEmbeddedIn ? m_pEmbeddedIn->bounds().size() : plat::Device::current().shownScreen();
    auto root = std::make_unique<plat::View>(QRectF({0, 0}, size));
    root->setBackground(Qt::black);
    m_pViews = std::make_unique<FormViews>(*m_pDocument, *root, properBntExec());
    setView(std::move(root));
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
    keepScreenOn(m_pDocument->getFrameAttrib()->isKeepScreenOn());
    const int status = m_pDocument->modelStatus();
    if (m_bLoaded) {
        if (status == VudirERer::Closed || status == VudirERer::ClosedByHost)
            leave();
        else
            m_pDocument->setRunmodeForMediaAtom();
        return;
    }
    m_bLoaded = true;
    if (m_request.appSetting)
        m_request.appSetting->bookmarkManager()->OpenModelHistory(m_strModelPath, 1);
    if (properBntExec())
        m_pDocument->onLoad(m_request.refAtomList, m_request.parentDoc);
    else
        m_pDocument->onLoadAsync(m_request.refAtomList, m_request.parentDoc);
}

void ModelViewController::didHide()
{
    keepScreenOn(false);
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
    m_pDocument->closeModel();
}

AppHost *ModelViewController::pAppViewController() const
{
    return m_pHost;
}

int ModelViewController::viewOrientation() const
{
    return m_pDocument->getFrameAttrib()->isHorizonalView() ? 3 : 1;
}

plat::ScrollView *ModelViewController::scrollView()
{
    return m_pViews ? m_pViews->scrollView() : nullptr;
}

double ModelViewController::initialScale() const
{
    return m_pViews ? m_pViews->initialScale() : 1;
}

void ModelViewController::showWaitView()
{
    if (m_pDocument->activityIndicator())
        VxWaitView::sharedInstance()->showWaitView();
}

void ModelViewController::hideWaitView()
{
    m_bReady = true; // the document's first call ends its start
    if (!m_strStartParameter.isEmpty())
        m_calls.after(0, [this] { setParameterToInputEndEvent(std::exchange(m_strStartParameter, {})); });
    if (m_pDocument->activityIndicator())
        VxWaitView::sharedInstance()->hideWaitView();
}

void ModelViewController::closeModel()
{
    if (m_request.appSetting)
        m_request.appSetting->bookmarkManager()->CloseModelHistory(m_strModelPath, 1);
    if (properBntExec() && isLoaded())
        view()->setHidden(true);
    m_calls.after(closingTime, [this] { leave(); });
}

void ModelViewController::leave()
{
    if (properBntExec()) {
        if (auto *caller = dynamic_cast<ModelViewController *>(m_request.fromController)) {
            if (isLoaded())
                view()->remove();
            std::erase_if(caller->m_embedded, [this](const auto &form) { return form.get() == this; });
        }
        return;
    }
    if (m_pHost && m_pHost->isFirstForm(*this))
        m_pHost->exitApp();
    else if (presenter())
        presenter()->dismiss(true);
}

void ModelViewController::exitApp()
{
    if (m_pHost)
        m_pHost->exitApp();
}

void ModelViewController::setMarginViewColor()
{
    if (m_pViews)
        m_pViews->setMarginViewColor();
}

void ModelViewController::setStatusBarBackgroundColor(const Color &color)
{
    if (m_pViews)
        m_pViews->setStatusBarBackgroundColor(color.getColor());
}

void ModelViewController::setScrollable(bool scrollable)
{
    if (m_pViews)
        m_pViews->setScrollable(scrollable);
}

double ModelViewController::contentHeight() const
{
    return m_pViews ? m_pViews->contentHeight() : 0;
}

void ModelViewController::setContentHeight(double height)
{
    if (m_pViews)
        m_pViews->setContentHeight(height);
}

void ModelViewController::setScrollViewOffset(double height)
{
    if (m_pViews)
        m_pViews->setScrollViewOffset(height);
}

int ModelViewController::moveViewPosition(double height, int keyboardHeight)
{
    return m_pViews ? m_pViews->moveViewPosition(height, keyboardHeight) : 0;
}

int ModelViewController::moveViewPositionForSlidingView(double height, int keyboardHeight)
{
    return m_pViews ? m_pViews->moveViewPositionForSlidingView(height, keyboardHeight) : 0;
}

void ModelViewController::restoreViewPosition()
{
    if (m_pViews)
        m_pViews->restoreViewPosition();
}

void ModelViewController::makeQuickLinkAreaView(CAtom *group)
{
    if (m_pViews && group)
        m_pViews->makeQuickLinkAreaView(group->getOriginalRectangle().getRect());
}

void ModelViewController::addButtonAtOptionMenu(Action *button)
{
    if (button && !m_optionButtons.contains(button))
        m_optionButtons << button;
}

void ModelViewController::ativeToolbarButtonForOptionMenu()
{
    static constexpr double side = 44;
    if (m_pOptionMenu || !isLoaded())
        return;
    const QRectF place(view()->bounds().width() - side, m_pViews->getStatusBarHeight(), side, side);
    m_pOptionMenu = view()->add<plat::Button>(place, QStringLiteral("⋮"));
    m_pOptionMenu->onTap = [this](plat::Button &) { showOptionMenu(); };
}

void ModelViewController::showOptionMenu()
{
    m_optionButtons.removeIf([this](CAtom *button) { return !m_pDocument->getOrderAtom()->contains(button); });
    plat::Alert menu{.sheet = true, .anchor = m_pOptionMenu};
    for (const Action *button : std::as_const(m_optionButtons))
        menu.buttons << button->getTitle();
    menu.buttons << plat::Bundle::text("Cancel");
    const std::weak_ptr<Controller> self = weak_from_this();
    menu.answered = [this, self](int choice, const QString &) {
        if (!self.expired() && choice >= 0 && choice < m_optionButtons.size())
            m_optionButtons[choice]->onAction();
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
