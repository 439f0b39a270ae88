#include "host/BookPageController.h"

#include "book/EBookNavigationBar.h"
#include "book/FolbryPageManager.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "host/BookViewController.h"
#include "platform/scroll/ScrollView.h"

#include <QFileInfo>

BookPageController::BookPageController(FormRequest request, const QString &path, AppViewController *host,
                                       BookViewController &book, int page)
    : ModelViewController(std::move(request), path, host), m_pBook(&book), m_nPageNumber(page)
{}

bool BookPageController::prepare()
{
    if (!isLoaded() && !loadVudirERer()) {
        tellNoForm(QFileInfo(ModelPath()).fileName());
        return false;
    }
    view();
    m_pBook->pageManager().showPageMaster(*this);
    if (m_pBook->frame()->isNavigationBar())
        showNavigationBar();
    return true;
}

void BookPageController::closePage()
{
    m_pBook = nullptr;
    if (!isLoaded())
        return;
    view()->takesTouches = false; // the page's bar and list would call the book
    document()->closeModel();
}

PageTurner *BookPageController::pPageManager() const
{
    return m_pBook ? &m_pBook->pageManager() : nullptr;
}

// The book ends with the page that shows, not with one that was left.
void BookPageController::closeModel()
{
    if (m_pBook)
        m_pBook->close();
}

// The page may have been moved down or stretched to fit the screen.
int BookPageController::moveViewPosition(double height, int keyboardHeight)
{
    const double stretch = scrollView() ? scrollView()->state().pose.scaleY : 1;
    return ModelViewController::moveViewPosition(height * stretch + m_dCoverHeight / initialScale(), keyboardHeight);
}

void BookPageController::viewLoaded()
{
    view()->setClips(true);
    m_pBook->setOrientation(viewOrientation());
    m_pBook->setCurrentVC({shared_from_this(), this});
    views()->setPageMaster(m_pBook->pageManager().pageMasterInfo());
    m_pBook->setScreenAlign();
    m_dCoverHeight = m_pBook->getBookBottomCoverViewHeight();
    document()->initAtomControl(); // the page is seen while it slides in, but starts only when it has arrived
}

void BookPageController::start()
{
    if (const auto master = m_pBook ? m_pBook->pageManager().pageMasterInfo() : nullptr)
        master->setRunmode();
    document()->setRunmode();
    load();
}

bool BookPageController::loadVudirERer()
{
    if (!loadDocument())
        return false;
    const std::shared_ptr<FrameAttrib> &frame = m_pBook->frame();
    if (frame->designSize().Width() <= 0) // the book has lost the file of its frame
        frame->setDesignSize(document()->getFirstView()->getViewAttrib()->formSize());
    document()->setFrameAttrib(frame);
    return true;
}

void BookPageController::showNavigationBar()
{
    if (m_pNavigationBar)
        m_pNavigationBar->remove(); // the bar may have been folded on another page since
    m_pNavigationBar = m_pBook->pageManager().getNavigationView(*this);
    if (m_dCoverHeight == 0)
        return;
    const QRectF place = m_pNavigationBar->frame();
    const double strip = viewOrientation() == 3 ? m_dCoverHeight : 0; // on an upright page the lower strip holds it
    m_pNavigationBar->setFrame(place.translated(0, -strip - place.height()));
}
