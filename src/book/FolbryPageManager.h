#pragma once

#include "book/PageViewController.h"
#include "engine/roles/PageTurner.h"
#include "foundation/archive/CObjectX.h"

class BookHost;
class EBookNavigationBar;
class FolbryPageViewController;
class PageMaster;
class VudirERer;

// Runs an open book: hands out its pages, keeps a neighbour ready, and finishes each turn.
class FolbryPageManager : public CObjectX,
                          public PageTurner,
                          public PageViewController::DataSource,
                          public PageViewController::Delegate
{
public:
    using Page = PageViewController::Page;
    static constexpr int mostPages = 65535; // a file that tells of more is damaged

    FolbryPageManager(BookHost &host, FolbryPageViewController &pageView);
    ~FolbryPageManager() override; // closes the pages that are still open
    Q_DISABLE_COPY(FolbryPageManager)

    // Opening, in this order
    void serialize(CArchiveX &archive) override;
    void getPageMaster(const QString &appId);
    [[nodiscard]] bool openAt(int page); // false after a message: that page cannot be read

    int currentPage() const { return m_nCurrentPage; }
    BookPage *pCurrentPageViewController() const { return m_pCurrentPage.get(); }
    BookPage *bufferPageViewcontroller() const { return m_pBufferPage.get(); } // nullptr: none is ready
    std::shared_ptr<VudirERer> pageMasterInfo() const;                         // nullptr: the book has no master
    void stopTurning();                                                        // for good: the book closes

    // What a page asks for while it is prepared
    void showPageMaster(BookPage &page);
    EBookNavigationBar *getNavigationView(BookPage &page); // a new bar, added to the page's view

    int nTotalPages() const override { return m_nTotalPages; }
    bool moveToPage(int page) override;
    bool moveNextPage() override { return moveBy(1); }
    bool movePrevPage() override { return moveBy(-1); }

    Page viewControllerBefore() override;
    Page viewControllerAfter() override;
    void willTransition() override;
    void didFinishAnimating(bool completed) override;

private:
    bool isOtherPage(int page) const;
    bool moveBy(int step);
    Page getPageViewControllerWithPage(int page);
    void completeTurn(const Page &incoming);
    void preload(int step);
    void showPageList(plat::View &pageView);

    BookHost &m_host;
    FolbryPageViewController &m_pageView;
    int m_nTotalPages = 0;
    int m_nCurrentPage = 1;
    Page m_pCurrentPage;
    Page m_pTempPage;   // the incoming one of the present turn
    Page m_pBufferPage; // the neighbour that the reader is likely to want next
    std::unique_ptr<PageMaster> m_pMaster;
    bool m_bPageing = false; // a finger turns a page
    bool m_bProcess = false; // a button or an animation does
    bool m_bStopped = false;
    bool m_bBarFolded = false;
    plat::Calls m_calls;
};
