#pragma once

#include "platform/view/View.h"

class CAtom;
class FormController;
class VudirERer;

// The form whose widgets appear on every page of a book. There is one set of them, which goes from page to page.
class PageMaster
{
public:
    explicit PageMaster(std::shared_ptr<VudirERer> document);
    ~PageMaster();
    Q_DISABLE_COPY(PageMaster)

    const std::shared_ptr<VudirERer> &document() const { return m_pDocument; }

    // Goes under the widgets of that page. The page that it leaves keeps a picture, for the time of the turn.
    void moveTo(FormController &page);
    void setPageNumberInfo(int page, int totalPages);

private:
    struct NumberSquare
    {
        std::shared_ptr<CAtom> square;
        QString title; // as loaded
    };

    void leavePicture();

    std::shared_ptr<VudirERer> m_pDocument;
    std::vector<NumberSquare> m_pageSquares;
    QPointer<plat::View> m_pMasterView; // belongs to the page that shows it
    QPointer<plat::View> m_pPicture;    // belongs to the page that shows it
};
