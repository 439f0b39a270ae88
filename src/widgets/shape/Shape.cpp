/*
 * Gives the shapes their common behaviour. The control's view calls draw(), which takes pen, brush
 * and text from the record and leaves the outline to drawShape(). The text lives in the record's
 * title until an animation moves it into labels on top of the control; drawItem() goes back to
 * painting once there is a title again. Script access runs through one table, which lacksMember()
 * narrows for the single kinds.
 */
#include "widgets/shape/Shape.h"

#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "widgets/shape/RecordPen.h"
#include "widgets/shape/ShapeLetters.h"
#include "widgets/shape/ShapeView.h"
#include "widgets/shape/SquareAttrib.h"

#include <QPainter>

// The effects get their labels through this callback, so the text is not split into letters when
// the shape is made.
Shape::Shape() : m_effects([this] { return makeWaveAnimationTextView(); }) {}

void Shape::initControl()
{
    // The letters are taken out before makeControl() and put into the new control afterwards. As
    // the same view is kept, m_pLetters and the labels known to m_effects stay valid.
    std::unique_ptr<plat::View> letters = m_pLetters ? m_pLetters->take() : nullptr; // only the letters hold the text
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
    // The title was emptied when the labels were made, so a text here means that a new one has
    // been set. The effects let go of the labels before the view that holds them is removed.
    if (m_pLetters && !getContentString(false).isEmpty()) { // the letters show the text before
        m_effects.setLabels({});
        m_pLetters->remove();
        m_pLetters = nullptr;
    }
    if (auto *view = control())
        view->redraw();
}

// The shape may have grown with another widget.
void Shape::refreshControl()
{
    // A rectangle stored with a negative width or height is turned into the same area with
    // positive sides, as a frame needs.
    if (auto *view = control())
        view->setFrame(getRectangle().getRect().normalized());
    else
        initControl();
    Look::refreshControl();
}

void Shape::draw(QPainter &painter, const QRectF &rect) const
{
    const auto *attrib = getAttrib<SquareAttrib>();
    if (!attrib || attrib->isHidden())
        return;
    // Half of a thick border lies outside, as does a text that has no room. That is cut off, but thin borders lie inside,
    // and without need a clip would leave jagged edges on a turned shape.
    const Draw::Pen pen = borderPen(*attrib);
    // An unchanged result of getCorrectedRect() is the sign that the border was not moved inside
    // and has to be clipped.
    if (pen.width > 0 && Draw::getCorrectedRect(rect, pen.width) == rect)
        painter.setClipRect(rect, Qt::IntersectClip);
    // An invalid colour stands for no filling. A record that asks for a filling but has no brush
    // gets a transparent colour from brushColour() instead.
    drawShape(&painter, rect, pen, attrib->getBrushFill() ? brushColour() : QColor());
    painter.setClipRect(rect, Qt::IntersectClip);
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
    // A title that is not a number is shown as it is, whatever the format says.
    if (!StringLib::isNumber(text.title))
        return text.title;
    // With notZero set, a title of "0" shows nothing. The test comes before the formatting, which
    // could turn the title into a longer text.
    if (text.notZero && Kiss::toInt32(text.title) == 0)
        return "";
    QString value = text.title;
    // With both flags off and a prime of "0" the title keeps the decimals it was written with. As
    // soon as one of the flags is set, a prime of "0" is applied too.
    if (text.notZero || text.insertComma || Kiss::toInt32(text.prime) != 0)
        value = StringLib::handlePeriod(value, text.prime);
    // The commas come last, so that handlePeriod() is given a number without them.
    return text.insertComma ? StringLib::insertComma(value) : value;
}

bool Shape::hitTestEnded(const plat::Fingers &touches)
{
    // The base sees the touches too, but its answer is not used. The first finger inside raises
    // the click and ends the search, so two fingers on the shape make one click.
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
    // Once labels exist the title is empty, so they have to be asked for as well. With neither
    // there is nothing to type, and the callback is called at once so that whoever waits for the
    // end can go on.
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
    // Without a font or a control the title is left alone, so the text goes on being painted.
    if (!font || !control())
        return {};
    // The letters get a margin of 1 on all sides: a control of 100 by 40 leaves them 98 by 38.
    m_pLetters = control()->add(control()->bounds().adjusted(1, 1, -1, -1));
    m_pLetters->setClips(true);
    const LetterEffects::Labels labels = placeLetters(*m_pLetters, getDisplayValue(), *font, attrib->text());
    // This must follow placeLetters(), whose text comes from the title. Emptying the title and
    // redrawing keeps the text from showing twice, painted and as labels.
    attrib->shapeText()->title = "";
    control()->redraw();
    return labels;
}

// Scripts

const ScriptMember<Shape> Shape::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {1, MemberId::Title, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {2, MemberId::Alignment, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {3, MemberId::VerticalAlignment, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {4, MemberId::ThousandsSeparators, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {5, MemberId::HidesZero, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {6, MemberId::DecimalPlaces, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {7, MemberId::Hidden, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
    {8, MemberId::Vanish, nullptr, &Shape::set_GdiProperty},
    {9, MemberId::IsFilled, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {10, MemberId::BackColour, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {12, MemberId::Font, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
    {13, MemberId::BorderColour, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {14, MemberId::HasBorder, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {15, MemberId::DashStyle, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {16, MemberId::BorderWidth, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {18, MemberId::VariableName, &Shape::get_RefProperty, nullptr},
    {19, MemberId::ReferenceVariable, &Shape::get_RefProperty, &Shape::set_RefProperty},
    {21, MemberId::Formula, &Shape::get_RefProperty, &Shape::set_RefProperty},
    {22, MemberId::Place, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {23, MemberId::Width, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {24, MemberId::Height, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {26, MemberId::TextColour, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
};

const ScriptAction<Shape> Shape::s_actions[] = {{25, MemberId::Move, &Shape::raw_MoveAtom}};

// The lookup takes a short number or an id, but lacksMember() is asked with the id found. A
// refused member is thus refused under both: for an Oval, 26 as well as MemberId::TextColour.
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
    // Actions do not pass through serves(), so lacksMember() has no effect on them.
    return runAction(*this, s_actions, id, args, value);
}
