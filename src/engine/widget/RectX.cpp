/*
 * Keeps the platform control of a widget in line with its attribute record. placeControl() takes
 * over a new control and sets its place, opacity and visibility; drawControl() later renews order,
 * visibility, border and corners. Fonts and pictures are looked up through the record's keys, with
 * fallbacks where the record or the resource is missing.
 */
#include "engine/widget/RectX.h"

#include "engine/widget/LabelAttrib.h"
#include "foundation/ObjectFont.h"
#include "foundation/ObjectImage.h"
#include "platform/Drawing.h"

RectX::~RectX()
{
    // The class is named because a destructor does not reach overrides in subclasses, whose parts
    // are gone by now.
    RectX::removeControl();
}

void RectX::removeControl()
{
    if (m_pControl)
        m_pControl->remove();
    m_pControl = nullptr;
}

void RectX::placeControl(plat::View *control)
{
    m_pControl = control;
    fitControl();
    control->setHidden(isControlHidden());
}

void RectX::fitControl()
{
    if (!m_pControl)
        return;
    m_pControl->setFrame(getRectangle().getRect());
    // Opacity is a percentage: 50 becomes an alpha of 0.5.
    if (const Attrib *attrib = getAttrib())
        m_pControl->setAlpha(attrib->getOpacity() / 100.0);
}

void RectX::drawControl()
{
    if (!m_pControl)
        return;
    if (becomeFirst())
        m_pControl->toFront();
    m_pControl->setHidden(isControlHidden());
    if (const auto *attrib = getAttrib<LandAttrib>()) {
        const Color grey(204, 204, 204);
        // Style 0 gives a width of 0 and any other style a width of 1; a record without a border
        // colour gets the grey.
        m_pControl->setBorder(attrib->getBorderStyle() == 0 ? 0 : 1,
                              attrib->getColorBorder().value_or(grey).getColor());
    }
    if (const auto *attrib = getAttrib<LabelAttrib>())
        m_pControl->setCorner(attrib->borderRadius());
    m_pControl->setClips(true);
}

// Widgets beside the form's frame only show where something can scroll or turn to them.
bool RectX::isControlHidden() const
{
    const Attrib *attrib = getAttrib();
    // An invisible record hides the control in any case. A visible one, or none at all, still
    // needs a widget that is in view or can move out of bounds.
    return (attrib && !attrib->isVisible()) || !(isContainedAtomInView() || canMoveOutOfBound());
}

QFont RectX::getFont() const
{
    const Attrib *attrib = getAttrib();
    const ObjectFont *object = attrib ? attrib->getFont(attrib->getGDIKey(Attrib::FontKind)) : nullptr;
    // Without a record or font object, the text gets a nameless font of size 13, which leads to
    // the system font below.
    const Font font = object ? object->getFont() : Font({}, 0, 13);
    const QString face = font.name().isEmpty() ? QString() : font.getFontName(font.style());
    if (!face.isEmpty())
        return Font::fontOfFace(face, font.getPixelSize());
    // Only bold and italic are passed on from the style.
    return plat::systemFont(font.getPixelSize(), font.style() & (Font::Bold | Font::Italic));
}

QImage RectX::getPicture(int key, QSizeF size) const
{
    const Attrib *attrib = getAttrib();
    // A negative key means no picture and is never looked up.
    ObjectImage *image = attrib && key >= 0 ? attrib->getImage(key) : nullptr;
    if (!image)
        return {};
    if (image->imageData().isNull()) {
        // Loads the picture at its first use; later calls find the data and skip this.
        image->initObjectGDI();
        if (image->imageData().isNull())
            image->setImageData(""); // not there: nobody looks for it at every drawing
    }
    return image->getImage(size);
}
