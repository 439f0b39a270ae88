#include "widgets/picture/field/Scan.h"

#include "engine/roles/FormController.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/ObjectImage.h"
#include "platform/drawing/Drawing.h"
#include "widgets/picture/field/PictureDisplay.h"
#include "widgets/picture/field/ScanInput.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"
#include "widgets/picture/layer/ScanLayerView.h"
#include "widgets/picture/signature/UISignatureView.h"
#include "widgets/picture/signature/VxColorPicker.h"

// What the image input shows.

void Scan::setRunmode()
{
    Touch::setRunmode();
    if (!record() || record()->imagePath().isEmpty() || !m_watermarkPath.isEmpty())
        return;
    m_watermarkPath = record()->imagePath();
    record()->setObjectImage(pathInApp(m_watermarkPath));
    record()->setImagePath(m_watermarkPath); // the copies in a list look it up again
}

void Scan::initControl()
{
    takeInput();
    std::optional<DrawObjects> marks; // also those that the value lacks
    if (m_scanLayerView)
        marks = m_scanLayerView->drawView().exchangeObjects({});
    PictureField::initControl();
    if (marks && showLayer())
        m_scanLayerView->drawView().exchangeObjects(std::move(*marks));
    setScreenGuard();
}

void Scan::removeControl()
{
    removePad();
    removeLayerView();
    PictureField::removeControl();
}

void Scan::drawItem()
{
    Touch::drawItem();
    if (!record() || record()->isHidden())
        return;
    resolveText();
    PictureDisplay *display = framedDisplay();
    if (!display)
        return;
    const QByteArray bytes = photo();
    if (bytes.isEmpty() || record()->rotateType() != 0) // a turned picture fills the designed height
        fitWidth({});
    const bool hasPad = inputType() == PictureInputType::SignaturePad && bytes.isEmpty() && !isLocked();
    if (!hasPad || m_nPadRow != m_value.row())
        removePad();
    if (!showLayer())
        removeLayerView();

    if (!hasPad && !hasLayer()) {
        drawPicture(*display, bytes);
        return;
    }
    display->show({});
    display->setWatermark({});
    if (hasPad)
        showPad();
}

void Scan::drawPicture(PictureDisplay &display, const QByteArray &bytes)
{
    constexpr int fitMargin = 10;
    const ScanAttrib &attrib = *record();
    const double border = attrib.getBorderStyle() != 0;
    const bool isPlain = !bytes.isEmpty() && attrib.rotateType() == 0;
    PictureDisplay::Look look{.bytes = bytes};
    look.inset = isPlain ? QMarginsF(border, border, 0, 0) : QMarginsF(2, 2, 2, 2) * border;
    if (bytes.isEmpty()) {
        look.placeholder = attrib.isReadOnly() ? "" : PictureInputType::placeholder(inputType());
    } else if (isPlain && attrib.displayType() == PictureDisplay::FitsWidth) {
        fitWidth(plat::sizeOf(bytes), fitMargin);
        look.displayMode = Draw::Stretch;
    } else {
        look.alignment = attrib.imageAlign();
        const bool isTurned = attrib.displayType() == PictureDisplay::FitsWidth; // and stays within the designed place
        look.displayMode = isTurned ? int(Draw::Fit) : attrib.displayType();
        look.orientation = Draw::getOrientation(attrib.rotateType(), attrib.flipType());
        look.moves = isPlain;
        look.zooms = isPlain && attrib.displayType() == PictureDisplay::Zooms;
    }
    display.show(look);

    const ObjectImage *mark = attrib.imagePath().isEmpty() ? nullptr : attrib.getImage(attrib.getImageKey());
    if (mark && m_watermark.isNull())
        m_watermark = mark->getImage();
    display.setWatermark(isPlain ? m_watermark : QImage());
}

// The pad or the layer view.
template <class Canvas> Canvas *Scan::addCanvas()
{
    auto *canvas = control()->add<Canvas>(control()->bounds().adjusted(1, 1, -1, -1));
    canvas->setBorder(1, Qt::black);
    canvas->setScrollable = [this](bool on) {
        if (FormController *form = getUIViewController())
            form->setScrollable(on);
    };
    canvas->showColorPicker = [this](Canvas &asker) {
        if (plat::Controller *form = screen())
            VxColorPicker::openFor(*form, asker);
    };
    return canvas;
}

void Scan::showPad()
{
    if (m_signatureView)
        return; // the pad keeps its strokes until a new record or value comes
    m_nPadRow = m_value.row();
    m_signatureView = addCanvas<UISignatureView>();
    m_signatureView->saveSignatureImage = [this](const QImage &image) { ScanInput::saveSignatureImage(*this, image); };
}

void Scan::removePad()
{
    if (!m_signatureView)
        return;
    m_signatureView->stop();
    m_signatureView->remove();
    m_signatureView = nullptr;
}

bool Scan::isSigned() const
{
    return m_signatureView && !m_signatureView->image().isNull();
}

ScanLayerView *Scan::showLayer()
{
    if (!hasLayer() || !control())
        return nullptr;
    if (!m_scanLayerView) {
        m_scanLayerView = addCanvas<ScanLayerView>();
        m_scanLayerView->getMainViewController = [this] { return screen(); };
        m_scanLayerView->setLayerObjectData = [this](const QByteArray &blob) {
            setLayerData(blob);
            raiseChangeLater();
        };
    }
    m_scanLayerView->setBackground(record()->getColorBack().getColor());
    m_scanLayerView->setLocked(isLocked());
    m_scanLayerView->show(photo(), layerData());
    return m_scanLayerView;
}

void Scan::removeLayerView()
{
    if (!m_scanLayerView)
        return;
    m_scanLayerView->hideToolbar(); // an open toolbar keeps the form from scrolling
    m_scanLayerView->remove();
    m_scanLayerView = nullptr;
}
