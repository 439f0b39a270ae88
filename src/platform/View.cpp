/*
 * Each method of View and Finger passes its qualified name to notBuilt(), and the return in those
 * with a result gives a default: null, false, a point at (0, 0) or an empty object. Constructor
 * and destructor do nothing of their own. Where a reference is returned, a static object inside
 * the method backs it.
 */
#include "platform/View.h"

#include "platform/NotBuilt.h"

namespace plat {

QPointF Finger::in(const View *) const
{
    notBuilt("Finger::in");
    return {};
}

QPointF Finger::beforeIn(const View *) const
{
    notBuilt("Finger::beforeIn");
    return {};
}

View::View(const QRectF &) {}

View::~View() {}

void View::insert(View *, int)
{
    notBuilt("View::insert");
}

void View::remove()
{
    notBuilt("View::remove");
}

// Returns ownership to the caller, unlike remove(), which returns nothing. The result can be null
// and must be tested.
std::unique_ptr<View> View::take()
{
    notBuilt("View::take");
    return {};
}

void View::toFront()
{
    notBuilt("View::toFront");
}

void View::toBack()
{
    notBuilt("View::toBack");
}

View *View::parentView() const
{
    notBuilt("View::parentView");
    return {};
}

const std::vector<View *> &View::views() const
{
    notBuilt("View::views");
    // A reference to a local vector would dangle after the return, so this one is static. All
    // views share it, and it stays empty because callers get it as const.
    static std::vector<View *> nothing;
    return nothing;
}

View *View::tagged(int) const
{
    notBuilt("View::tagged");
    return {};
}

Controller *View::controller() const
{
    notBuilt("View::controller");
    return {};
}

const State &View::state() const
{
    notBuilt("View::state");
    // Static for the same reason as in views(): the caller reads it after the call has ended.
    static State nothing;
    return nothing;
}

// Returns by value, unlike state(), so the caller holds a State of its own and needs no static
// object behind it.
State View::shown() const
{
    notBuilt("View::shown");
    return {};
}

void View::setFrame(const QRectF &)
{
    notBuilt("View::setFrame");
}

void View::setBounds(const QRectF &)
{
    notBuilt("View::setBounds");
}

void View::setPosition(QPointF)
{
    notBuilt("View::setPosition");
}

void View::setAnchor(QPointF)
{
    notBuilt("View::setAnchor");
}

void View::setPose(const Pose &)
{
    notBuilt("View::setPose");
}

void View::setDepth(double)
{
    notBuilt("View::setDepth");
}

void View::setPerspective(double)
{
    notBuilt("View::setPerspective");
}

QPointF View::map(QPointF, const View *) const
{
    notBuilt("View::map");
    // This is (0, 0) for any point and any view, not the point that was passed in.
    return {};
}

void View::setAlpha(double)
{
    notBuilt("View::setAlpha");
}

void View::setBackground(const QColor &)
{
    notBuilt("View::setBackground");
}

void View::setPattern(const QBrush &)
{
    notBuilt("View::setPattern");
}

void View::setHidden(bool)
{
    notBuilt("View::setHidden");
}

bool View::isHidden() const
{
    notBuilt("View::isHidden");
    return {};
}

void View::setClips(bool)
{
    notBuilt("View::setClips");
}

void View::setCorner(double)
{
    notBuilt("View::setCorner");
}

void View::setBorder(double, const QColor &)
{
    notBuilt("View::setBorder");
}

void View::setShadow(double, QPointF, double)
{
    notBuilt("View::setShadow");
}

// The caller gives up the mask with the call; mask() hands out a plain pointer that owns nothing
// and can be null.
void View::setMask(std::unique_ptr<View>)
{
    notBuilt("View::setMask");
}

View *View::mask() const
{
    notBuilt("View::mask");
    return {};
}

void View::redraw(const QRectF &)
{
    notBuilt("View::redraw");
}

void View::relayout()
{
    notBuilt("View::relayout");
}

View *View::hit(QPointF)
{
    notBuilt("View::hit");
    // Callers must test for null before they use the view.
    return {};
}

// The four touch methods take the same list of fingers, and none of them calls another view or
// reads the list.
void View::touchBegan(const Fingers &)
{
    notBuilt("View::touchBegan");
}

void View::touchMoved(const Fingers &)
{
    notBuilt("View::touchMoved");
}

void View::touchEnded(const Fingers &)
{
    notBuilt("View::touchEnded");
}

void View::touchCancelled(const Fingers &)
{
    notBuilt("View::touchCancelled");
}

void View::removeGesture(Gesture *)
{
    notBuilt("View::removeGesture");
}

void View::animate(const QString &, Animation)
{
    notBuilt("View::animate");
}

void View::stop(const QString &)
{
    notBuilt("View::stop");
}

void View::stopAll()
{
    notBuilt("View::stopAll");
}

void View::pause()
{
    notBuilt("View::pause");
}

void View::resume()
{
    notBuilt("View::resume");
}

void View::attach(Gesture *)
{
    notBuilt("View::attach");
}

// Defined here alone, so its members can change without touching code that uses View.
struct View::Data
{};

} // namespace plat
