#include "widgets/picture/capture/CropScreen.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"

namespace {

constexpr double kSide = 320;
constexpr double kMaxZoom = 8;

} // namespace

CropScreen::~CropScreen()
{
    if (m_pScrollView)
        m_pScrollView->owner = nullptr;
}

void CropScreen::viewLoaded()
{
    view()->setBackground(Qt::black);
    view()->setClips(true);
    resized();
}

void CropScreen::resized()
{
    if (m_pContent)
        m_pContent->remove();
    const QRectF all = view()->bounds();
    const QSizeF around = (all.size() - QSizeF(kSide, kSide)) / 2;
    const QSizeF filling = QSizeF(m_image.size()).scaled(kSide, kSide, Qt::KeepAspectRatioByExpanding);
    m_pContent = view()->add(all);

    m_pScrollView = m_pContent->add<plat::ScrollView>(all);
    m_pScrollView->owner = this;
    m_pScrollView->maxZoom = kMaxZoom;
    m_pScrollView->verticalBar = m_pScrollView->horizontalBar = false;
    m_pScrollView->setContent(filling);
    m_pScrollView->setInset({around.width(), around.height(), around.width(), around.height()});
    m_pScrollView->setOffset({(filling.width() - all.width()) / 2, (filling.height() - all.height()) / 2});
    m_pImageView = m_pScrollView->add<plat::ImageView>(QRectF({0, 0}, filling), m_image);
    addShade({around.width(), around.height(), kSide, kSide});
    addButtons();
}

void CropScreen::addShade(const QRectF &square)
{
    const QSizeF all = view()->bounds().size();
    for (const QRectF &beside :
         {QRectF(0, 0, all.width(), square.top()), QRectF(0, square.bottom(), all.width(), square.top()),
          QRectF(0, square.top(), square.left(), kSide), QRectF(square.right(), square.top(), square.left(), kSide)}) {
        plat::View *shade = m_pContent->add(beside);
        shade->setBackground(QColor(0, 0, 0, 150));
        shade->takesTouches = false;
    }
    plat::View *line = m_pContent->add(square);
    line->setBorder(1, Qt::white);
    line->takesTouches = false;
}

void CropScreen::addButtons()
{
    constexpr double width = 110, height = 60;
    const QRectF free = view()->bounds().marginsRemoved(plat::Device::current().insets);
    const auto add = [&](double left, const char *key) {
        auto *button =
            m_pContent->add<plat::Button>(QRectF(left, free.bottom() - height, width, height), plat::Bundle::text(key));
        button->setTitleColour(Qt::white);
        return button;
    };
    add(free.left(), "Cancel")->onTap = [this](plat::Button &) { end({}); };
    add(free.right() - width, "Use Crop")->onTap = [this](plat::Button &) { end(part()); };
}

QImage CropScreen::part() const
{
    const QMarginsF around = m_pScrollView->inset();
    const double pixels = m_image.width() / m_pScrollView->content().width(); // for one point
    const QPointF corner = (m_pScrollView->offset() + QPointF(around.left(), around.top())) * pixels;
    const int side = qBound(1, qRound(kSide * pixels), qMin(m_image.width(), m_image.height()));
    return m_image.copy(qBound(0, qRound(corner.x()), m_image.width() - side),
                        qBound(0, qRound(corner.y()), m_image.height() - side), side, side);
}

void CropScreen::end(const QImage &part)
{
    if (m_done) // a second tap may come while the screen goes
        dismiss(true, [done = std::exchange(m_done, {}), part] { done(part); });
}
