#include "widgets/shape/Shape.h"

#include "engine/widget/Events.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "widgets/shape/RecordPen.h"
#include "widgets/shape/ShapeLetters.h"
#include "widgets/shape/ShapeView.h"
#include "widgets/shape/SquareAttrib.h"

Shape::Shape()
    : m_effects({.view = [this] { return control(); },
                 .coverColour = [this] { return brushColour(); },
                 .buildLabels = [this] { return makeWaveAnimationTextView(); }})
{}

void Shape::initControl()
{
    std::unique_ptr<plat::View> letters = m_pLetters ? m_pLetters->take() : nullptr; // only they hold the text
    auto *view = makeControl<ShapeView>();
    if (!view)
        return;
    view->draw = [this, view](QPainter &painter) { draw(painter, view->bounds()); };
    if (letters)
        view->insert(letters.release());
}

void Shape::drawItem()
{
    Look::drawItem();
    if (auto *view = control())
        view->redraw();
}

// It may have grown with another widget.
void Shape::refreshControl()
{
    if (auto *view = control())
        view->setFrame(getRectangle().getRect().normalized());
    else
        initControl();
    Look::refreshControl();
}

void Shape::draw(QPainter &painter, const QRectF &rect) const
{
    const auto *attrib = getAttrib<SquareAttrib>();
    if (!attrib || !attrib->isVisible())
        return;
    drawShape(&painter, rect, borderPen(*attrib), attrib->getBrushFill() ? brushColour() : QColor());

    if (const ObjectFont *font = attrib->getFont(attrib->getGDIKey(Attrib::FontKind)))
        Draw::drawText(&painter, rect, getDisplayValue(), textFont(font->getFont()), font->getColor().getColor(),
                       attrib->text().alignment, attrib->text().lineAlignment);
}

QColor Shape::brushColour() const
{
    const auto *attrib = getAttrib<LookAttrib>();
    const ObjectBrush *brush = attrib ? attrib->getBrush(attrib->getBrushKey()) : nullptr;
    return brush ? brush->getColor().getColor() : QColor(Qt::transparent);
}

QString Shape::getDisplayValue() const
{
    const auto *attrib = getAttrib<SquareAttrib>();
    if (!attrib)
        return "";
    const ShapeText &text = attrib->text();
    if (!StringLib::isNumber(text.title))
        return text.title;
    if (text.notZero && Kiss::toInt32(text.title) == 0)
        return "";
    QString value = text.title;
    if (text.notZero || text.insertComma || Kiss::toInt32(text.prime) != 0)
        value = StringLib::handlePeriod(value, text.prime);
    return text.insertComma ? StringLib::insertComma(value) : value;
}

bool Shape::hitTestEnded(const plat::Fingers &touches)
{
    const Stay stay(this);
    Look::hitTestEnded(touches);
    for (const plat::Finger &touch : touches) {
        if (isAtomTouchContainsPoint(touch.in(getMainView()))) {
            raiseEvent(WidgetEvent::Click);
            return true;
        }
    }
    return false;
}

// Animations of the text

void Shape::playTypingAnimation(const Run &run)
{
    if (m_effects.hasLabels() || !getContentString(false).isEmpty())
        m_effects.playTypingAnimation(run);
    else if (run.animationWillStop)
        run.animationWillStop();
}

void Shape::playWaveAnimation(const Run &run, int waveHeight, bool reverse)
{
    m_effects.playWaveAnimation(run, waveHeight, reverse);
}

LetterEffects::Labels Shape::makeWaveAnimationTextView()
{
    auto *attrib = getAttrib<SquareAttrib>();
    const ObjectFont *font = attrib ? attrib->getFont(attrib->getGDIKey(Attrib::FontKind)) : nullptr;
    if (!font || !control())
        return {};
    m_pLetters = control()->add(control()->bounds().adjusted(1, 1, -1, -1));
    m_pLetters->setClips(true);
    const LetterEffects::Labels labels = placeLetters(*m_pLetters, getDisplayValue(), *font, attrib->text());
    attrib->shapeText()->title = "";
    control()->redraw();
    return labels;
}

// Scripts

const ScriptMember<Shape> Shape::s_members[] = {
    // short number, id, read, write
    {0, 203, &Shape::get_RectProperty, &Shape::set_RectProperty},  // value
    {1, 279, &Shape::get_RectProperty, &Shape::set_RectProperty},  // title
    {2, 323, &Shape::get_RectProperty, &Shape::set_RectProperty},  // alignment
    {3, 431, &Shape::get_RectProperty, &Shape::set_RectProperty},  // vertical alignment
    {4, 337, &Shape::get_RectProperty, &Shape::set_RectProperty},  // thousands separators
    {5, 338, &Shape::get_RectProperty, &Shape::set_RectProperty},  // shows no zero
    {6, 316, &Shape::get_RectProperty, &Shape::set_RectProperty},  // decimal places
    {7, 286, &Shape::get_GdiProperty, &Shape::set_GdiProperty},    // hidden
    {8, 287, nullptr, &Shape::set_GdiProperty},                    // vanish
    {9, 432, &Shape::get_RectProperty, &Shape::set_RectProperty},  // is filled
    {10, 263, &Shape::get_RectProperty, &Shape::set_RectProperty}, // background colour
    {12, 288, &Shape::get_GdiProperty, &Shape::set_GdiProperty},   // font
    {13, 426, &Shape::get_LineProperty, &Shape::set_LineProperty}, // border colour
    {14, 427, &Shape::get_LineProperty, &Shape::set_LineProperty}, // has a border
    {15, 428, &Shape::get_LineProperty, &Shape::set_LineProperty}, // dash style
    {16, 429, &Shape::get_LineProperty, &Shape::set_LineProperty}, // border width
    {18, 302, &Shape::get_RefProperty, nullptr},                   // variable name
    {19, 303, &Shape::get_RefProperty, &Shape::set_RefProperty},   // reference variable
    {21, 305, &Shape::get_RefProperty, &Shape::set_RefProperty},   // formula
    {22, 251, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // place
    {23, 300, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // width
    {24, 301, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // height
    {26, 272, &Shape::get_GdiProperty, &Shape::set_GdiProperty},   // text colour
};

const ScriptAction<Shape> Shape::s_actions[] = {{25, 306, &Shape::raw_MoveAtom}};

bool Shape::serves(int number) const
{
    const ScriptMember<Shape> *member = findMember(s_members, number);
    return member && !lacksMember(member->id);
}

ScriptResult Shape::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return serves(id) ? readMember(*this, s_members, id, args, value) : ScriptResult::NotServed;
}

ScriptResult Shape::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return serves(id) ? writeMember(*this, s_members, id, args, value) : ScriptResult::NotServed;
}

ScriptResult Shape::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}
