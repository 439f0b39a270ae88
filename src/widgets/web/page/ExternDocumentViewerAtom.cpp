#include "widgets/web/page/ExternDocumentViewerAtom.h"

#include "engine/widget/WidgetPage.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/web/page/ExternDocumentViewerAttrib.h"

void ExternDocumentViewerAtom::initControl()
{
    if (auto *page = control<WidgetPage>())
        page->setFrame(getRectangle().getRect().normalized());
    else
        removeControl();
    if (isScrollBinded())
        drawItem(); // a row draws only the controls that are there
    else
        refresh();
}

void ExternDocumentViewerAtom::drawItem()
{
    CAtom::drawItem();
    const auto *attrib = getAttrib<ExternDocumentViewerAttrib>();
    if (!attrib || attrib->isHidden() || control())
        return;
    if (attrib->FilePath().contains(".hwp"))
        showRefusal();
    else
        showDocument(attrib->FilePath());
}

void ExternDocumentViewerAtom::showRefusal()
{
    auto *label = makeControl<plat::Label>(QRectF(), plat::Bundle::text("No HWP files"));
    if (!label)
        return;
    QFont font = plat::systemFont(qMax(1.0, label->bounds().height() / 7));
    font.setBold(true);
    label->setFont(font);
    label->setAlign(Qt::AlignCenter);
    label->setLines(0);
    label->setAlpha(1);
}

void ExternDocumentViewerAtom::showDocument(const QString &relativePath)
{
    auto *page = makeControl<WidgetPage>(WidgetPage::Silent);
    if (!page || !page->web())
        return;
    page->onFailed = [page] { page->showNote("No Page"); };
    const QString path = pathInApp(relativePath);
    if (path.isEmpty())
        page->onFailed();
    else
        page->openFile(path);
}
