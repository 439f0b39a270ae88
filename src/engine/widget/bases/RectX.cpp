#include "engine/widget/bases/RectX.h"

#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectImage.h"
#include "platform/drawing/Drawing.h"
#include "platform/view/View.h"

void RectX::drawBorder()
{
    plat::View *view = control();
    const auto *attrib = getAttrib<LandAttrib>();
    if (!view || !attrib)
        return;
    const Color grey(204, 204, 204);
    const QColor colour = attrib->getColorBorder().value_or(grey).getColor();
    view->setBorder(attrib->getBorderStyle() == 0 ? 0 : 1, colour);
    if (const auto *label = getAttrib<LabelAttrib>())
        view->setCorner(label->borderRadius());
    view->setClips(true);
}

QFont RectX::getFont() const
{
    const Attrib *attrib = getAttrib();
    const ObjectFont *object = attrib ? attrib->getFont(attrib->getGDIKey(Attrib::FontKind)) : nullptr;
    const Font font = object ? object->getFont() : Font({}, 0, 13);
    const QString face = font.name().isEmpty() ? QString() : font.getFontName(font.style());
    if (!face.isEmpty())
        return Font::fontOfFace(face, font.getPixelSize());
    return plat::systemFont(font.getPixelSize(), font.style() & (Font::Bold | Font::Italic));
}

QImage RectX::getPicture(int key, QSizeF size) const
{
    const Attrib *attrib = getAttrib();
    ObjectImage *image = attrib && key >= 0 ? attrib->getImage(key) : nullptr;
    if (!image)
        return {};
    if (image->imageData().isNull()) {
        image->initObjectGDI();
        if (image->imageData().isNull())
            image->setImageData(""); // not there: nobody looks for it again at every drawing
    }
    return image->getImage(size);
}
