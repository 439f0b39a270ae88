/*
 * Serves a widget's colours and border to scripts, and supplies the border, font and picture it is
 * drawn with, all from its record. Scripts count border styles from 1146, the record from 0, so
 * the getter adds that start and the setter takes it away. Without a record, drawing falls back on
 * a default font and an empty picture.
 */
#include "engine/widget/bases/RectX.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/values/VariantX.h"
#include "platform/drawing/Drawing.h"
#include "platform/view/View.h"

namespace {

constexpr int FirstBorderStyle = 1146; // what scripts call border style 0; 1 and 2 follow

} // namespace

ScriptResult RectX::get_WindowProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<LandAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::BackColour:
        value.setValueWithInt(attrib->getColorBack().toArgb());
        return ScriptResult::Done;
    case MemberId::TextColour:
        value.setValueWithInt(attrib->getColorFore().toArgb());
        return ScriptResult::Done;
    case MemberId::BorderStyle:
        // Style 1 is told as 1147. A file may hold a style outside 0 to 2, and value is then left
        // alone.
        if (attrib->getBorderStyle() >= 0 && attrib->getBorderStyle() <= 2)
            value.setValueWithInt(FirstBorderStyle + attrib->getBorderStyle());
        return ScriptResult::Done;
    case MemberId::BorderColour:
        // A form without a border colour gives the default Color here, not the grey that
        // drawBorder() uses.
        value.setValueWithInt(attrib->getColorBorder().value_or(Color()).toArgb());
        return ScriptResult::Done;
    }
    return ScriptResult::NotServed;
}

ScriptResult RectX::set_WindowProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LandAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    switch (id) {
    case MemberId::BackColour:
        attrib->setBackColor(Color(number));
        break;
    case MemberId::TextColour:
        attrib->setForeColor(Color(number));
        break;
    case MemberId::BorderStyle:
        // 1148 becomes 2. Any other number outside the three keeps the old style, though the
        // answer is still Done.
        if (number >= FirstBorderStyle && number <= FirstBorderStyle + 2)
            attrib->setNBorderStyle(number - FirstBorderStyle);
        break;
    case MemberId::BorderColour:
        attrib->setBoderColor(Color(number));
        break;
    default:
        return ScriptResult::NotServed;
    }
    refresh();
    return ScriptResult::Done;
}

void RectX::drawBorder()
{
    plat::View *view = control();
    const auto *attrib = getAttrib<LandAttrib>();
    if (!view || !attrib)
        return;
    // Styles 1 and 2 look the same here; only 0 differs.
    view->setBorder(attrib->getBorderStyle() == 0 ? 0 : 1, attrib->borderOrGrey().getColor());
    // Only a LabelAttrib has a radius; for other records the view's corner is not touched.
    if (const auto *label = getAttrib<LabelAttrib>())
        view->setCorner(label->borderRadius());
    view->setClips(true);
}

QFont RectX::getFont() const
{
    const Attrib *attrib = getAttrib();
    const ObjectFont *object = attrib ? attrib->getFont(attrib->getGDIKey(Attrib::FontKind)) : nullptr;
    // The default has no name, so it ends at the system font below.
    const Font font = object ? object->getFont() : Font({}, 0, 13);
    const QString face = font.name().isEmpty() ? QString() : font.getFontName(font.style());
    if (!face.isEmpty())
        return Font::fontOfFace(face, font.getPixelSize());
    // Reached when no face is known. Of the style only bold and italic are passed on.
    return plat::systemFont(font.getPixelSize(), font.style() & (Font::Bold | Font::Italic));
}

QImage RectX::getPicture(int key, QSizeF size) const
{
    const Attrib *attrib = getAttrib();
    const ObjectImage *image = attrib ? attrib->getImage(key) : nullptr;
    // An unknown key gives a null QImage, which a caller can test with isNull().
    return image ? image->getImage(size) : QImage();
}
