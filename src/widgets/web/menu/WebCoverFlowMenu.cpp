#include "widgets/web/menu/WebCoverFlowMenu.h"

#include "platform/controls/ImageView.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Carousel.h"
#include "widgets/web/menu/WebMenuAttrib.h"

namespace {

// The covers, each as large as leaves room for its neighbours.
class CoverFlowView : public plat::View, private plat::CarouselOwner
{
public:
    explicit CoverFlowView(const QList<QImage> &covers)
        : m_covers(covers), m_pCarousel(add<plat::Carousel>(QRectF(), plat::Carousel::Covers, owner()))
    {
        setClips(true);
    }
    void layout() override { m_pCarousel->setFrame(bounds()); }

    std::function<void(int)> onChosen;

private:
    CarouselOwner *owner() { return this; }
    int pageCount() override { return int(m_covers.size()); }
    plat::View *page(int index) override
    {
        const QImage &cover = m_covers[index];
        const QSizeF size =
            QSizeF(cover.size()).scaled(bounds().width() * 0.5, bounds().height() * 0.9, Qt::KeepAspectRatio);
        return new plat::ImageView({{0, 0}, size}, cover);
    }
    void tapped(int index) override { plat::notify(onChosen, index); }

    QList<QImage> m_covers;
    plat::Carousel *m_pCarousel; // belongs to this view
};

} // namespace

void WebCoverFlowMenu::initControl()
{
    const auto *attrib = getAttrib<WebMenuAttrib>();
    if (!attrib)
        return;
    QList<QImage> covers;
    for (int i = 0; i < attrib->menuImageInfo().getSize(); ++i) {
        const auto *info = attrib->menuImageInfo().at<MenuImageInfo>(i);
        const QImage cover = info ? plat::decoded(info->m_imageDefault) : QImage();
        covers << (cover.isNull() ? plat::Bundle::image("Default") : cover);
    }
    if (auto *view = makeControl<CoverFlowView>(covers))
        view->onChosen = [this](int index) {
            if (index < std::ssize(m_menuItemList))
                openFormOf(*m_menuItemList[index]);
        };
}
