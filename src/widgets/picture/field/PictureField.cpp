#include "widgets/picture/field/PictureField.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "engine/widget/LateTarget.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/device/SystemLib.h"
#include "platform/screen/Controller.h"
#include "widgets/picture/field/PictureDisplay.h"
#include "widgets/picture/viewer/ScanImageView.h"

#include <cmath>

namespace {

constexpr double kMostFittedHeight = 20000;

} // namespace

PictureField::~PictureField()
{
    closeScanImageView();
}

void PictureField::initControl()
{
    if (auto *display = makeControl<PictureDisplay>())
        display->onTap = [this] { tap(); };
}

void PictureField::closeAtom()
{
    closeScanImageView();
}

bool PictureField::hitTestEnded(const plat::Fingers &touches)
{
    for (const plat::Finger &touch : touches) {
        if (takesTouch({touch})) {
            click(&touch);
            return true;
        }
    }
    return false;
}

void PictureField::tap()
{
    if (m_pAttrib && !m_pAttrib->isDisabled() && !m_pAttrib->isHidden())
        click(nullptr);
}

bool PictureField::isJSONServer() const
{
    return appSetting() && appSetting()->isJSONServer();
}

PictureDisplay *PictureField::framedDisplay() const
{
    auto *display = control<PictureDisplay>();
    const auto *attrib = getAttrib<InputScndAttrib>();
    if (!display || !attrib)
        return nullptr;
    display->setBorder(attrib->getBorderStyle(), attrib->getColorBorder().value_or(Color(0, 0, 0)).getColor());
    display->setCorner(attrib->borderRadius());
    display->setBackground(attrib->getColorBack().getColor());
    return display;
}

void PictureField::fitWidth(QSize picture, int margin)
{
    const bool isFitted = !picture.isEmpty();
    if (!control() || (!isFitted && !m_fittedHeight))
        return;
    const int width = getRectangle().Width();
    const int height = isFitted
                           ? int(qBound(1.0, double(picture.height()) * width / picture.width(), kMostFittedHeight))
                           : getOriginalRectangle().Height();
    control()->setFrame({control()->frame().topLeft(), QSizeF(width, height)});
    if (isScrollBinded() || !m_atomView)
        return; // a row has its own height

    const int diff = height - m_fittedHeight.value_or(m_rc.Height());
    m_fittedHeight = isFitted ? std::optional(height) : std::nullopt;
    m_rc.setHeight(height + (isFitted ? margin : 0));
    m_rc.calcBottomRight();
    if (const QRectF frame(m_atomView->frame().topLeft(), QSizeF(width, height)); frame != m_atomView->frame())
        m_atomView->setFrame(frame);
    if (diff != 0)
        growBy(*this, *m_pAttrib->oaBoundsStatus(), diff);
}

void PictureField::openViewer(const QByteArray &picture)
{
    plat::View *view = screenView();
    if (!view)
        return;
    closeScanImageView();
    m_scanImageView = view->add<ScanImageView>(SystemLib::getDeviceWindowRect());
    m_scanImageView->imageData = picture;
    m_scanImageView->imageRowIndex = m_value.row();
    m_scanImageView->imageColIndex = m_value.column();
    m_scanImageView->isReadOnly = m_pAttrib->isReadOnly();
    m_scanImageView->closeScanImageView = [this] { closeScanImageView(); };
    m_findShown = finder();
    m_scanImageView->deleteImage = [this](int, int) {
        if (PictureField *field = m_findShown())
            field->deleteImage();
    };
    m_scanImageView->getSwipeImageData = std::bind_front(&PictureField::getSwipeImageData, this);
    m_scanImageView->setAlpha(m_pAttrib->getOpacity() / 100.0);
    m_scanImageView->modifyLayout();
}

void PictureField::closeScanImageView()
{
    if (m_scanImageView)
        m_scanImageView->remove();
    m_scanImageView = nullptr;
}

QByteArray PictureField::getSwipeImageData(plat::Swipe::Way way, int &row, int &column)
{
    PictureField *shown = m_findShown();
    PictureField *next = shown ? shown->nextPicture(way) : nullptr;
    if (!next)
        return {};
    m_findShown = next->finder();
    row = next->m_value.row();
    column = next->m_value.column();
    return next->getImageData();
}

std::function<PictureField *()> PictureField::finder()
{
    return [target = LateTarget(*this), record = m_nRecord] {
        auto *field = target.get<PictureField>();
        return field && (field->getRowScroll() || field->m_nRecord == record) ? field : nullptr;
    };
}

void PictureField::click(const plat::Finger *touch)
{
    constexpr double inFront = 1;
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this);
    if (!takesClicks())
        return;
    const LateTarget target(*this);
    raiseEvent(WidgetEvent::Click);
    const auto *attrib = getAttrib<InputScndAttrib>();
    if (target.get() != this || !attrib) // the handler has closed the form, or deleted the row
        return;
    const VxRectangle rect = getOriginalRectangle();
    if (touch)
        clickEffect(*touch, control(), attrib->getEffectStyle(), std::hypot(rect.Width(), rect.Height()), inFront);
    if (!attrib->isReadOnly())
        loadImage();
}
