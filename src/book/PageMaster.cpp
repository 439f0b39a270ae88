#include "book/PageMaster.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "platform/controls/ImageView.h"
#include "platform/screen/Screen.h"

namespace {

const QLatin1String pageMark("<#>");
const QLatin1String totalMark("<##>");
constexpr double largestPicture = 2560 * 1600; // square units of a form; a larger page slides out without its master

// Holds the master's widgets. Touches beside them belong to the page.
class Layer : public plat::View
{
public:
    using View::View;
    plat::View *hit(QPointF point) override
    {
        plat::View *view = View::hit(point);
        return view == this ? nullptr : view;
    }
};

} // namespace

PageMaster::PageMaster(std::shared_ptr<VudirERer> document) : m_pDocument(std::move(document))
{
    for (CAtom *atom : *m_pDocument->getOrderAtom()) {
        const QString title = isExactly(atom, AtomKind::Square) ? atom->getContentString(false) : QString();
        if (title.contains(pageMark) || title.contains(totalMark))
            m_pageSquares.push_back({shared(atom), title});
    }
}

PageMaster::~PageMaster()
{
    m_pDocument->setUIViewController(nullptr);
}

void PageMaster::moveTo(FormController &page)
{
    plat::View *formView = page.document()->getUIView(0);
    if (!formView || (m_pMasterView && m_pMasterView->parentView() == formView))
        return;
    m_pDocument->setUIViewController(&page);
    if (m_pMasterView) {
        leavePicture();
        formView->insert(m_pMasterView, 0);
        return;
    }
    m_pMasterView = new Layer(formView->bounds());
    formView->insert(m_pMasterView, 0);
    m_pDocument->setUIView(m_pMasterView, 0);
    m_pDocument->initAtomControl();
}

void PageMaster::setPageNumberInfo(int page, int totalPages)
{
    for (const NumberSquare &number : m_pageSquares) {
        QString title = number.title;
        title.replace(pageMark, QString::number(page)).replace(totalMark, QString::number(totalPages));
        number.square->setContentString(title, false);
    }
}

void PageMaster::leavePicture()
{
    if (m_pPicture)
        m_pPicture->remove();
    const QRectF area = m_pMasterView->frame();
    if (area.isEmpty() || area.width() * area.height() > largestPicture)
        return;
    m_pPicture = new plat::ImageView(area, plat::Screen::picture(m_pMasterView));
    m_pMasterView->parentView()->insert(m_pPicture, 0);
}
