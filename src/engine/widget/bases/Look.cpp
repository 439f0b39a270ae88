/*
 * Serves the script members of shapes that are drawn with a pen and a brush. Each getter and
 * setter first needs a record of the right kind, then handles the members that do without a text
 * or a pen, and then the rest. Pens and brushes are reached by keys, so a change is made to a
 * copy, whose key then goes into the record. Setters refresh the widget after a change and do
 * nothing for a member they don't serve.
 */
#include "engine/widget/bases/Look.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/bases/ShapeText.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/values/VariantX.h"

namespace {

// The index in this list is the text's lineAlignment, so 1144 stands for 1, the centre.
const QList<int> lineAlignments = {1187, 1144, 1188}; // what scripts call top, centre and bottom
constexpr unsigned FirstAlignment = 1143; // unsigned, like the next, since files and scripts may give any number
constexpr unsigned FirstDashStyle = 1182;

} // namespace

void Look::serialize(CArchiveX &archive)
{
    CAtom::serialize(archive);
    m_strIncludedTabOrder = archive.toStringX();
}

QString Look::getContentString(bool) const
{
    const ShapeText *text = shapeText();
    return text ? text->title : "";
}

// Null also when the record is no LookAttrib. The text belongs to the record, so a change through
// this pointer changes the record.
ShapeText *Look::shapeText() const
{
    auto *attrib = getAttrib<LookAttrib>();
    return attrib ? attrib->shapeText() : nullptr;
}

ScriptResult Look::get_RectProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<LookAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::BackColour) {
        // Without a brush, value stays as it came and the answer is still Done.
        if (const ObjectBrush *brush = attrib->getBrush(attrib->getBrushKey()))
            value.setValueWithInt(brush->getColor().toArgb());
        return ScriptResult::Done;
    }
    if (id == MemberId::IsFilled) {
        value.setValueWithBool(attrib->getBrushFill());
        return ScriptResult::Done;
    }
    const ShapeText *text = shapeText();
    // From here on a shape without a text answers NoRecord, even for a member that this family
    // does not know.
    if (!text)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
    case MemberId::Title:
        value.setValueWithString(text->title);
        return ScriptResult::Done;
    case MemberId::DecimalPlaces:
        value.setValueWithString(text->prime);
        return ScriptResult::Done;
    case MemberId::Alignment:
        // An alignment of 2 is told as 1143 + 2 = 1145; the setter takes the same start away.
        value.setValueWithInt(int(FirstAlignment + text->alignment));
        return ScriptResult::Done;
    case MemberId::ThousandsSeparators:
        value.setValueWithBool(text->insertComma);
        return ScriptResult::Done;
    case MemberId::HidesZero:
        value.setValueWithBool(text->notZero);
        return ScriptResult::Done;
    case MemberId::VerticalAlignment:
        // value() gives 0 for an index outside the list. That is none of the three numbers, so
        // value is then left alone.
        if (const int alignment = lineAlignments.value(text->lineAlignment))
            value.setValueWithInt(alignment);
        return ScriptResult::Done;
    }
    return ScriptResult::NotServed;
}

ScriptResult Look::set_RectProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LookAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    if (id == MemberId::BackColour) {
        const ObjectBrush *brush = attrib->getBrush(attrib->getBrushKey());
        if (!brush)
            return ScriptResult::Done;
        // The brush under the present key is not touched, so whatever else uses that key keeps its
        // colour.
        auto changed = std::make_shared<ObjectBrush>();
        changed->copy(*brush);
        changed->setColor(Color(number));
        attrib->setGDIKeyWithKind(Attrib::BrushKind, attrib->getKeyFromBrush(changed));
        // A new colour also fills a shape that was unfilled. The border colour has no such effect
        // on the border.
        attrib->setBrushFill(true);
        refresh();
        return ScriptResult::Done;
    }
    if (id == MemberId::IsFilled) {
        attrib->setBrushFill(value.toBool());
        refresh();
        return ScriptResult::Done;
    }
    ShapeText *text = shapeText();
    if (!text)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
    case MemberId::Title:
        text->title = value.toStringX();
        break;
    case MemberId::DecimalPlaces:
        text->prime = value.toStringX();
        break;
    case MemberId::Alignment:
        // 1145 becomes 2. The subtraction is unsigned, so an extreme number wraps round, where a
        // signed overflow would be undefined.
        text->alignment = int(number - FirstAlignment);
        break;
    case MemberId::ThousandsSeparators:
        text->insertComma = value.toBool();
        break;
    case MemberId::HidesZero:
        text->notZero = value.toBool();
        break;
    case MemberId::VerticalAlignment:
        // 1188 gives 2. For a number that is not in the list indexOf() gives -1, and the old
        // alignment stays.
        if (const int place = int(lineAlignments.indexOf(number)); place >= 0)
            text->lineAlignment = place;
        break;
    default:
        return ScriptResult::NotServed;
    }
    refresh();
    return ScriptResult::Done;
}

ScriptResult Look::get_LineProperty(int id, const CVarArrayX &, VariantX &value)
{
    // Asks for DecorAttrib, the base of LookAttrib, so a record with a pen but no brush is served
    // too.
    const auto *attrib = getAttrib<DecorAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // Handled before the pen is looked up, so it is answered even where there is no pen.
    if (id == MemberId::HasBorder) {
        value.setValueWithInt(attrib->getPenFill());
        return ScriptResult::Done;
    }
    const ObjectPen *pen = attrib->getPen(attrib->getPenKey());
    if (!pen)
        return ScriptResult::Done;
    switch (id) {
    case MemberId::BorderColour:
        value.setValueWithInt(pen->getColor().toArgb());
        return ScriptResult::Done;
    case MemberId::DashStyle:
        value.setValueWithInt(int(FirstDashStyle + pen->getDashStyle()));
        return ScriptResult::Done;
    case MemberId::BorderWidth:
        // The conversion cuts off a fraction: a width of 1.5 is told as 1.
        value.setValueWithInt(int(pen->getWidth()));
        return ScriptResult::Done;
    }
    return ScriptResult::NotServed;
}

ScriptResult Look::set_LineProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<DecorAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == MemberId::HasBorder) {
        attrib->setPenFill(value.toBool());
        refresh();
        return ScriptResult::Done;
    }
    const ObjectPen *pen = attrib->getPen(attrib->getPenKey());
    if (!pen)
        return ScriptResult::Done;
    // Only a served member gets as far as storing the copy's key. For any other the copy is
    // dropped and the record keeps its pen.
    auto changed = std::make_shared<ObjectPen>();
    changed->copy(*pen);
    switch (id) {
    case MemberId::BorderColour:
        changed->setColor(Color(value.toInt()));
        break;
    case MemberId::DashStyle:
        changed->setDashStyle(int(value.toInt() - FirstDashStyle));
        break;
    case MemberId::BorderWidth:
        changed->setWidth(float(value.toInt()));
        break;
    default:
        return ScriptResult::NotServed;
    }
    attrib->setGDIKeyWithKind(Attrib::PenKind, attrib->getKeyFromPen(changed));
    refresh();
    return ScriptResult::Done;
}
