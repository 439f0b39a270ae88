#include "book/FolbryPageManager.h"

#include "book/BookHost.h"
#include "book/BookPage.h"
#include "book/EBookNavigationBar.h"
#include "book/FolbryPageViewController.h"
#include "book/PageDialogView.h"
#include "book/PageMaster.h"
#include "book/SpeedBenchmark.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/app/AppSetting.h"
#include "engine/app/FolbryPath.h"
#include "engine/app/ModelLoader.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/TextBox.h"

namespace {

// Nothing of a page that is left moves or sounds any more.
void close(const FolbryPageManager::Page &page)
{
    if (!page)
        return;
    if (VudirERer *document = page->form().document()) {
        document->animationManager()->exitWithStopAllAnimations();
        document->emphasisManager()->exitWithStopAllAnimations();
        document->getOrderAtom()->forEach([](CAtom *atom) { atom->stopSounds(); });
    }
    page->closePage();
}

} // namespace

FolbryPageManager::FolbryPageManager(BookHost &host, FolbryPageViewController &pageView)
    : m_host(host), m_pageView(pageView)
{}

FolbryPageManager::~FolbryPageManager()
{
    m_bStopped = true;
    m_pageView.dataSource = nullptr;
    m_pageView.delegate = nullptr;
    for (const Page &page : {m_pTempPage, m_pCurrentPage, m_pBufferPage})
        close(page);
}

void FolbryPageManager::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_nTotalPages = qBound(0, archive.toInt(), mostPages);
}

void FolbryPageManager::getPageMaster(const QString &appId)
{
    m_pMaster.reset();
    const std::shared_ptr<AppSetting> setting = m_host.getAppSetting();
    const QString path = setting->parentappName() == "QPM"
                             ? FolbryPath::getPageMasterFilePathQPM(appId, setting->appName())
                             : FolbryPath::getPageMasterFilePath(appId);
    if (auto document = path.isEmpty() ? nullptr : ModelLoader().load(path, setting))
        m_pMaster = std::make_unique<PageMaster>(std::move(document));
}

bool FolbryPageManager::openAt(int page)
{
    m_nCurrentPage = page;
    m_pCurrentPage = m_host.makePage(page);
    if (!m_pCurrentPage->prepare())
        return false;
    m_pageView.setFirstPage(m_pCurrentPage);
    return true;
}

std::shared_ptr<VudirERer> FolbryPageManager::pageMasterInfo() const
{
    return m_pMaster ? m_pMaster->document() : nullptr;
}

void FolbryPageManager::stopTurning()
{
    m_bStopped = true;
    m_pageView.cancelTurn();
}

void FolbryPageManager::showPageMaster(BookPage &page)
{
    if (!m_pMaster)
        return;
    m_pMaster->moveTo(page.form());
    m_pMaster->setPageNumberInfo(page.pageNumber(), m_nTotalPages);
}

EBookNavigationBar *FolbryPageManager::getNavigationView(BookPage &page)
{
    plat::View &pageView = *page.form().screen()->view();
    auto *bar = pageView.add<EBookNavigationBar>(pageView.bounds().size(), page.pageNumber(), m_bBarFolded);
    bar->onPrev = [this] { movePrevPage(); };
    bar->onNext = [this] { moveNextPage(); };
    bar->onPageList = [this, &pageView] { showPageList(pageView); };
    bar->onFold = [this](bool isFolded) { m_bBarFolded = isFolded; };
    return bar;
}

bool FolbryPageManager::moveToPage(int page)
{
    if (isOtherPage(page)) { // the jump takes the place of a turn that is under way
        const bool isProcess = m_bProcess;
        plat::TextBox::leaveAll(m_pageView.view());
        m_pageView.cancelTurn();
        m_bProcess = isProcess;
    }
    const Page incoming = getPageViewControllerWithPage(page);
    if (!incoming)
        return false;
    const auto direction = page < m_nCurrentPage ? PageViewController::Reverse : PageViewController::Forward;
    m_pageView.turnTo(incoming, direction, [this](bool completed) { didFinishAnimating(completed); });
    return true;
}

FolbryPageManager::Page FolbryPageManager::viewControllerBefore()
{
    return m_bPageing || m_bProcess ? nullptr : getPageViewControllerWithPage(m_nCurrentPage - 1);
}

FolbryPageManager::Page FolbryPageManager::viewControllerAfter()
{
    return m_bPageing || m_bProcess ? nullptr : getPageViewControllerWithPage(m_nCurrentPage + 1);
}

void FolbryPageManager::willTransition()
{
    m_bPageing = true;
    m_bProcess = false;
    SpeedBenchmark::shared().startWithTag("page turn");
}

void FolbryPageManager::didFinishAnimating(bool completed)
{
    m_bPageing = false;
    m_bProcess = false;
    const Page incoming = std::exchange(m_pTempPage, nullptr);
    if (completed) {
        completeTurn(incoming);
    } else {
        if (m_pCurrentPage->prepare()) // the page takes the master back
            m_pageView.setCurrentVC(m_pCurrentPage);
        if (incoming != m_pBufferPage)
            close(incoming);
    }
    SpeedBenchmark::shared().stop();
}

bool FolbryPageManager::isOtherPage(int page) const
{
    return !m_bStopped && page >= 1 && page <= m_nTotalPages && page != m_nCurrentPage;
}

bool FolbryPageManager::moveBy(int step)
{
    if (m_bPageing || m_bProcess)
        return false;
    m_bProcess = true;
    return moveToPage(m_nCurrentPage + step);
}

FolbryPageManager::Page FolbryPageManager::getPageViewControllerWithPage(int page)
{
    if (isOtherPage(page)) {
        const bool isBuffered = m_pBufferPage && m_pBufferPage->pageNumber() == page;
        if (isBuffered)
            VxLog::debug("is in bufferPage");
        const Page incoming = isBuffered ? m_pBufferPage : m_host.makePage(page);
        if (incoming->prepare())
            return m_pTempPage = incoming;
    }
    m_bProcess = false;
    return nullptr;
}

// The page that is left closes last: its script finds the book on the new page.
void FolbryPageManager::completeTurn(const Page &incoming)
{
    const Page left = std::exchange(m_pCurrentPage, incoming);
    m_nCurrentPage = incoming->pageNumber();
    const std::shared_ptr<AppSetting> setting = m_host.getAppSetting();
    setting->bookmarkManager()->ClosePageHistory(setting->appName(), left->pageNumber());
    setting->bookmarkManager()->OpenPageHistory(setting->appName(), m_nCurrentPage);

    m_pageView.setCurrentVC(incoming);
    for (plat::View *view : std::vector(incoming->form().screen()->view()->views())) {
        if (view->tag == FolbryPageViewController::stripTag || dynamic_cast<EBookNavigationBar *>(view))
            view->toFront(); // the bar comes last, and so stays over the strips
    }
    preload(m_nCurrentPage < left->pageNumber() ? -1 : 1);
    close(left);
}

// Keeps the neighbour in the direction of travel, at the ends of the book the only one.
void FolbryPageManager::preload(int step)
{
    m_pBufferPage.reset();
    m_calls.cancelAll();
    m_calls.after(0, [this, step] {
        const int page = m_nCurrentPage + (isOtherPage(m_nCurrentPage + step) ? step : -step);
        if (isOtherPage(page))
            m_pBufferPage = m_host.makePage(page);
    });
}

void FolbryPageManager::showPageList(plat::View &pageView)
{
    auto *list = pageView.add<PageDialogView>(m_nTotalPages);
    list->setFrame(pageView.bounds());
    list->onChoice = [this](int page) { moveToPage(page); };
}
