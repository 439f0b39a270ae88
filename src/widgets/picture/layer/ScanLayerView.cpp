#include "widgets/picture/layer/ScanLayerView.h"

#include "foundation/dialogs/VxModalView.h"
#include "foundation/io/FileLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/Slider.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/picture/layer/LayerToolbar.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"

#include <QPainter>

namespace {

constexpr double kMinScale = 1, kLeastMaxScale = 2;
constexpr double kMostSavedPixels = 64e6;

struct Overlay : plat::View, plat::BackKeyTaker
{
    explicit Overlay(const QRectF &frame) : View(frame) {}
    void backKeyPressed() override { remove(); }
};

QRectF around(QPointF centre, QSizeF size)
{
    return {centre - QPointF(size.width(), size.height()) / 2, size};
}

} // namespace

ScanLayerView::ScanLayerView(const QRectF &frame)
    : View(frame),
      m_imageScrollView(add<plat::ScrollView>(bounds())),
      m_scanImageView(m_imageScrollView->add<plat::ImageView>(bounds())),
      m_drawView(m_imageScrollView->add<ScanLayerDrawView>(bounds())),
      m_pToolbar(add<LayerToolbar>(frame.width()))
{
    m_scanImageView->setMode(plat::ImageView::Fit);
    m_imageScrollView->setContent(frame.size());
    m_imageScrollView->owner = this;
    limitZoom();
    adjustDrawViewContentOffset();

    m_drawView->setScrollable = [this](bool on) { plat::notify(setScrollable, on); };
    m_drawView->didLongPress = [this] {
        if (!m_bLocked)
            m_pToolbar->showToggle();
    };
    m_drawView->didSelectedImageTextObject = [this](bool on) { m_pToolbar->setRotateShown(on); };
    m_pToolbar->onActionForDraw = [this](int tag) { onActionForDraw(tag); };
}

ScanLayerView::~ScanLayerView()
{
    m_imageScrollView->owner = nullptr;
    if (m_pWidthOverlay)
        m_pWidthOverlay->remove();
}

void ScanLayerView::setScanImage(const QImage &image)
{
    m_scanImageView->setPicture(image);
    m_fMaxScale = std::max(kLeastMaxScale, image.width() / std::max(1.0, m_scanImageView->bounds().width()));
    limitZoom();
}

void ScanLayerView::show(const QByteArray &photo, const QByteArray &drawing)
{
    if (std::exchange(m_photo, photo) != photo)
        setScanImage(plat::decoded(photo));
    m_drawView->show(drawing);
}

QColor ScanLayerView::lineColor() const
{
    return m_drawView->lineColor();
}

void ScanLayerView::setColor(const QColor &colour)
{
    m_drawView->changeLineColor(colour);
}

void ScanLayerView::setLocked(bool locked)
{
    if (std::exchange(m_bLocked, locked) != locked && locked)
        hideToolbar();
}

void ScanLayerView::onActionForScripMode(bool showsTools)
{
    m_pToolbar->showToggle();
    m_pToolbar->onActionForOpenToolbar();
    m_pToolbar->setToolsHidden(!showsTools);
}

void ScanLayerView::hideToolbar()
{
    if (m_drawView->editMode())
        setEditing(false);
    m_pToolbar->hideAll();
}

void ScanLayerView::saveObjectDataToAtom()
{
    plat::notify(setLayerObjectData, m_drawView->getObjectData());
}

bool ScanLayerView::saveImageWithPath(const QString &path)
{
    m_imageScrollView->setZoom(1);
    const QSizeF size = m_scanImageView->bounds().size();
    if (size.isEmpty() || size.width() * size.height() * m_fMaxScale * m_fMaxScale > kMostSavedPixels)
        return false;
    const auto compose = [&](QPainter &painter) {
        const QImage photo = m_scanImageView->picture().image;
        if (!photo.isNull()) {
            const QSizeF fitted = QSizeF(photo.size()).scaled(size, Qt::KeepAspectRatio);
            painter.drawImage(around(m_scanImageView->bounds().center(), fitted), photo);
        }
        m_drawView->drawObjects(painter, 1, {});
    };
    const QByteArray bytes = plat::png(plat::drawn(size, compose, m_fMaxScale));
    return !bytes.isEmpty() && FileLib::makeFile(path, bytes);
}

plat::View *ScanLayerView::zoomed(plat::ScrollView &)
{
    return m_scanImageView;
}

// The canvas is not scaled: it stays over the visible part and draws its objects enlarged.
void ScanLayerView::adjustDrawViewContentOffset()
{
    const QPointF offset = m_imageScrollView->offset();
    m_drawView->setFrame({offset, m_drawView->bounds().size()});
    m_drawView->setContentOffsetPoint(offset);
    m_drawView->setScale(float(m_imageScrollView->zoom()));
    m_drawView->redraw();
}

void ScanLayerView::onActionForDraw(int tag)
{
    switch (tag) {
    case LayerToolbar::Done:
        saveObjectDataToAtom();
        break;
    case LayerToolbar::Edit:
        setEditing(!m_drawView->editMode());
        break;
    case LayerToolbar::Width:
        showLineWidthView();
        break;
    case LayerToolbar::Colour:
        plat::notify(showColorPicker, *this);
        break;
    case LayerToolbar::TextTool:
        askForText();
        break;
    case LayerToolbar::Delete:
        m_drawView->deleteObject();
        break;
    case LayerToolbar::Rotate:
        m_drawView->rotateImageTextObject();
        break;
    default:
        m_drawView->initialObject();
        m_drawView->setDrawType(DrawType(tag));
    }
}

void ScanLayerView::setEditing(bool on)
{
    m_imageScrollView->scrolls = !on;
    m_drawView->setEditMode(on);
    m_drawView->setDrawType(DrawType::Select);
    m_pToolbar->setEditing(on);
    limitZoom();
}

void ScanLayerView::limitZoom()
{
    const bool isLocked = m_drawView->editMode();
    m_imageScrollView->minZoom = isLocked ? m_imageScrollView->zoom() : kMinScale;
    m_imageScrollView->maxZoom = isLocked ? m_imageScrollView->zoom() : m_fMaxScale;
}

void ScanLayerView::askForText()
{
    const auto place = [canvas = QPointer(m_drawView)](int button, const QString &text) {
        if (button != 0 || !canvas || plat::isRemoved(*canvas))
            return;
        canvas->initialObject();
        canvas->setText(text);
        canvas->setDrawType(DrawType::Text);
    };
    plat::show({.title = plat::Bundle::text("Enter a text"),
                .buttons = {plat::Bundle::text("OK"), plat::Bundle::text("Cancel")},
                .asksText = true,
                .answered = place});
}

void ScanLayerView::showLineWidthView()
{
    plat::Controller *screen = getMainViewController ? getMainViewController() : nullptr;
    if (!screen || !screen->view() || m_pWidthOverlay)
        return;
    m_pWidthOverlay = VxModalView::placeFor(*screen)->add<Overlay>(plat::Screen::root().bounds());
    m_pWidthOverlay->setBackground(QColor::fromRgbF(0, 0, 0, 0.4f));
    const QPointF centre = m_pWidthOverlay->bounds().center();

    auto *label = m_pWidthOverlay->add<plat::Label>(around(centre - QPointF(0, 40), {50, 50}),
                                                    QString::number(m_drawView->lineWidth(), 'f', 1));
    label->setAlign(Qt::AlignCenter);
    label->setColour(Qt::white);

    auto *slider = m_pWidthOverlay->add<plat::Slider>(around(centre, {280, 30}));
    slider->setRange(0.1, 10);
    slider->setValue(m_drawView->lineWidth());
    slider->onChange = [this, label](plat::Slider &moved) {
        m_drawView->changeLineWidth(float(moved.value()));
        label->setText(QString::number(moved.value(), 'f', 1));
    };

    LayerToolbar::addButton(*m_pWidthOverlay, around(centre + QPointF(0, 50), {60, 45}), plat::Bundle::text("OK"))
        ->onTap = [](plat::Button &ok) { ok.parentView()->remove(); };
}
