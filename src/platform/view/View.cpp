/*
 * Holds the tree of views and passes changes on to what paints, animates and lays them out. Most
 * setters of animatable values go through change(), which marks the damage, stores the new state
 * and lets Motions make a run of it inside a block. state() is therefore the final value, while
 * shown() lays the runs over it and is what hit() goes by. redraw() and relayout() leave marks and
 * hand the view to Frame if it is on the screen; insert() and setMask() hand over whole subtrees
 * that come onto it. A view owns its inner views, its mask and its gestures.
 */
#include "platform/view/View.h"

#include "platform/core/Turn.h"
#include "platform/screen/Screen.h"
#include "platform/touch/Touches.h"
#include "platform/view/Damage.h"
#include "platform/view/Frame.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

// The size that a view of this pose needs to fill a box of its parent.
QSizeF sizeToFill(QSizeF box, const State &state)
{
    const Pose &pose = state.pose;
    // A turn around one axis makes the view look shorter along the other, by the cosine of the
    // angle.
    const double scaleX = std::abs(pose.scaleX * std::cos(pose.turnY));
    const double scaleY = std::abs(pose.scaleY * std::cos(pose.turnX));
    if (scaleX < 1e-6 || scaleY < 1e-6)
        return state.bounds.size(); // seen from the edge, it fills nothing
    const double along = std::abs(std::cos(pose.turnZ)), across = std::abs(std::sin(pose.turnZ));
    // A size w by h, turned by an angle, fills a box of w * along + h * across by w * across + h *
    // along. These lines solve that for w and h. For a quarter turn and a box of 100 by 50, along
    // is 0, across 1 and the determinant -1, which gives 50 by 100.
    const double determinant = along * along - across * across;
    const double width = (along * box.width() - across * box.height()) / determinant;
    const double height = (along * box.height() - across * box.width()) / determinant;
    // At 45 degrees the determinant is 0 and the two results above mean nothing, so they are used
    // only after this check.
    if (std::abs(determinant) < 1e-6 || width < -1e-6 || height < -1e-6)
        return state.bounds.size(); // no size fits at this angle
    return {std::max(0.0, width) / scaleX, std::max(0.0, height) / scaleY};
}

} // namespace

QPointF Finger::in(const View *view) const
{
    return view ? Screen::root().map(at, view) : at;
}

QPointF Finger::beforeIn(const View *view) const
{
    return view ? Screen::root().map(before, view) : before;
}

View::View(const QRectF &frame) : m_pData(new Data)
{
    // The frame itself is not stored. One at 10, 20 with a size of 100 by 50 becomes bounds at 0,
    // 0 of that size and the position 60, 45.
    m_pData->state.bounds = {{0, 0}, frame.size()};
    m_pData->state.position = frame.center();
}

View::~View()
{
    // Motions and Touches are told first, while the data that they look into still exists.
    Motions::forget(*this);
    for (const auto &gesture : m_pData->gestures)
        Touches::forget(*gesture);
    Damage::placed(*this);
    if (View *parent = m_pData->parent)
        std::erase(parent->m_pData->views, this);
    // The list is emptied and each parent link cut before the deletion, so that the destructor of
    // an inner view does not search and change the list that is being walked.
    for (View *view : std::exchange(m_pData->views, {})) {
        view->m_pData->parent = nullptr;
        delete view;
    }
    m_pData->mask.reset(); // while this view can still be asked
}

void View::insert(View *view, int index)
{
    // A view must not come to lie inside itself, or walks up the tree would not end. This is
    // checked in debug builds only.
    for (const View *v = this; v; v = v->m_pData->above())
        Q_ASSERT(v != view);
    // Taking the view out first means that the index counts without it: with a, b, c inside,
    // inserting a at 1 gives b, a, c.
    if (view->m_pData->parent)
        view->detach();
    auto &views = m_pData->views;
    views.insert(index < 0 || index >= int(views.size()) ? views.end() : views.begin() + index, view);
    view->m_pData->parent = this;
    Motions::timesChanged();
    Damage::placed(*view);
    // While they were off the screen, redraw() and relayout() only left marks on these views, so
    // Frame has to hear of them now.
    if (isOnScreen(*this))
        Frame::addAll(*view);
}

void View::remove()
{
    if (m_pData->parent)
        Turn::discard(take());
}

std::unique_ptr<View> View::take()
{
    if (View *parent = m_pData->parent) {
        Damage::placed(*this);
        std::erase(parent->m_pData->views, this);
        m_pData->parent = nullptr;
        Motions::timesChanged();
    }
    // The caller becomes the owner, whether or not there was a parent.
    return std::unique_ptr<View>(this);
}

void View::detach()
{
    // Gives up ownership without deleting, so whoever calls this has to take care of the view.
    // insert() does so by putting it into its list.
    static_cast<void>(take().release());
}

void View::toFront()
{
    if (m_pData->parent)
        m_pData->parent->insert(this);
}

void View::toBack()
{
    if (m_pData->parent)
        m_pData->parent->insert(this, 0);
}

View *View::parentView() const
{
    return m_pData->parent;
}

const std::vector<View *> &View::views() const
{
    return m_pData->views;
}

View *View::tagged(int tag) const
{
    // Looks at the direct inner views only, and the first match wins.
    const auto &views = m_pData->views;
    const auto found = std::find_if(views.begin(), views.end(), [tag](const View *view) { return view->tag == tag; });
    return found == views.end() ? nullptr : *found;
}

Controller *View::controller() const
{
    // The nearest controller counts, beginning with the view's own.
    for (const View *view = this; view; view = view->m_pData->parent)
        if (view->m_pData->controller)
            return view->m_pData->controller;
    return nullptr;
}

void View::setController(Controller *controller)
{
    m_pData->controller = controller;
}

const State &View::state() const
{
    return m_pData->state;
}

State View::shown() const
{
    State shown = m_pData->state;
    if (m_pData->runs.empty())
        return shown;
    const qint64 now = Motions::localTime(*this);
    // Runs are applied in the order in which they were added, so of two runs with the same key the
    // later one shows. Each also gets the untouched state, for ends that were left open.
    for (const Run &run : m_pData->runs)
        run.apply(shown, m_pData->state, now);
    return shown;
}

// A change of the view's own state; inside a block it is animated.
void View::change(Key key, const std::function<void(State &)> &set)
{
    State next = m_pData->state;
    set(next);
    const Value before = valueOf(m_pData->state, key), after = valueOf(next, key);
    // Only the values of this key are compared, so `set` must not alter anything else: a
    // difference elsewhere would be missed. An equal value leaves a run that is under way alone.
    if (std::equal(std::begin(before.part), std::end(before.part), std::begin(after.part)))
        return;
    Damage::placed(*this);
    // Has to be read before the state is replaced. If alpha is on its way and shows 0.4, a change
    // to 0 inside a block fades from 0.4.
    const Value shownBefore = valueOf(shown(), key);
    // Comes before Motions::changed(), which reads the final value from the state.
    m_pData->state = next;
    Motions::changed(*this, key, shownBefore);
}

void View::setFrame(const QRectF &frame)
{
    setBounds({bounds().topLeft(), sizeToFill(frame.size(), state())});
    // The frame is asked again after the new size is set, and the position moves by what its
    // centre is off. So the anchor needs no sum of its own: if the centre came out at 40, 50 and
    // 50, 50 is wanted, the position moves by 10, 0.
    setPosition(state().position + frame.center() - state().frame().center());
}

void View::setBounds(const QRectF &bounds)
{
    const QRectF before = this->bounds();
    if (bounds == before)
        return;
    change(Key::Bounds, [&](State &state) { state.bounds = bounds; });
    Damage::drawn(*this);
    // A new origin alone shifts what is inside but leaves its layout as it is.
    if (bounds.size() != before.size())
        relayout();
}

void View::setPosition(QPointF anchor)
{
    change(Key::Position, [&](State &state) { state.position = anchor; });
}

void View::setAnchor(QPointF share)
{
    // The anchor has no key, so this takes effect at once even inside a block.
    Damage::placed(*this);
    m_pData->state.anchor = share;
}

void View::setPose(const Pose &pose)
{
    change(Key::Pose, [&](State &state) { state.pose = pose; });
}

void View::setDepth(double depth)
{
    change(Key::Depth, [&](State &state) { state.depth = depth; });
}

void View::setPerspective(double eyeDistance)
{
    // Marked before and after the change, as the inner views may cover different areas in the two
    // perspectives. setClips() and setShadow() do the same.
    Damage::drawn(*this);
    m_pData->eyeDistance = eyeDistance;
    placesChanged();
    Damage::drawn(*this);
}

QPointF View::map(QPointF point, const View *to) const
{
    // Goes by way of the window, so the two views need not lie inside each other. Without a target
    // the result stays in window coordinates.
    const QPointF inWindow = toWindow(*this).map(point);
    return to ? toWindow(*to).inverted().map(inWindow) : inWindow;
}

void View::setAlpha(double alpha)
{
    change(Key::Alpha, [&](State &state) { state.alpha = alpha; });
}

void View::setBackground(const QColor &colour)
{
    change(Key::Background, [&](State &state) { state.background = colour; });
    Damage::drawn(*this);
}

void View::setPattern(const QBrush &brush)
{
    m_pData->pattern = brush;
    Damage::drawn(*this);
}

void View::setHidden(bool hidden)
{
    if (hidden == m_pData->hidden)
        return;
    Damage::placed(*this);
    m_pData->hidden = hidden;
}

bool View::isHidden() const
{
    return m_pData->hidden;
}

void View::setClips(bool clips)
{
    Damage::drawn(*this);
    m_pData->clips = clips;
    placesChanged();
    Damage::drawn(*this);
}

void View::setCorner(double radius)
{
    m_pData->corner = radius;
    Damage::drawn(*this);
}

void View::setBorder(double width, const QColor &colour)
{
    m_pData->borderWidth = width;
    m_pData->borderColour = colour;
    Damage::drawn(*this);
}

void View::setShadow(double alpha, QPointF offset, double blur)
{
    // Setting the same shadow again must not cost the blurred picture that is dropped below.
    if (alpha == m_pData->shadowAlpha && offset == m_pData->shadowOffset && blur == m_pData->shadowBlur)
        return;
    Damage::drawn(*this);
    m_pData->shadowAlpha = alpha;
    m_pData->shadowOffset = offset;
    m_pData->shadowBlur = blur;
    // Renderer compares the box, the scale and the outline of the kept picture, but not the blur
    // it was made with.
    m_pData->shadow = {};
    placesChanged();
    Damage::drawn(*this);
}

void View::setMask(std::unique_ptr<View> mask)
{
    if (m_pData->mask)
        Turn::discard(std::move(m_pData->mask));
    m_pData->mask = std::move(mask);
    if (m_pData->mask) {
        // The mask has no parent; this link is its way to the view that it covers.
        m_pData->mask->m_pData->maskOf = this;
        if (isOnScreen(*this))
            Frame::addAll(*m_pData->mask);
    }
    Damage::drawn(*this);
}

void View::setGuarded(bool guarded)
{
    m_pData->guarded = guarded;
}

View *View::mask() const
{
    return m_pData->mask.get();
}

void View::redraw(const QRectF &part)
{
    Damage::drawn(*this, part);
    if (m_pData->isRefreshing)
        return; // what refresh() marks on its own view is being refreshed already
    m_pData->refreshDue = true;
    // An empty part stands for the whole view.
    m_pData->refreshAll |= part.isEmpty();
    // Parts add up to one rectangle around them: 10 by 10 at 0, 0 and again at 90, 90 become 100
    // by 100.
    m_pData->refreshPart |= part;
    if (isOnScreen(*this))
        Frame::add(*this);
}

void View::relayout()
{
    m_pData->layoutDue = true;
    if (isOnScreen(*this))
        Frame::add(*this);
}

View *View::hit(QPointF point)
{
    // The point is in the parent's coordinates. Going by the shown state, a moving view is hit
    // where it is seen.
    const State shown = this->shown();
    if (m_pData->hidden || !takesTouches || shown.alpha < 0.01)
        return nullptr;
    const QTransform transform = toParent(*this, shown);
    // A view that is scaled to nothing has no area, and no way back from the parent's coordinates
    // to its own.
    if (!transform.isInvertible())
        return nullptr;
    const QPointF inside = transform.inverted().map(point);
    // Inner views that stick out of these bounds are not hit there, even if the view does not clip
    // them.
    if (!shown.bounds.contains(inside))
        return nullptr;
    const std::vector<View *> order = inDrawingOrder(*this);
    // Backwards through the drawing order, so that the view painted last, on top, is asked first.
    for (auto view = order.rbegin(); view != order.rend(); ++view)
        if (View *found = (*view)->hit(inside))
            return found;
    return this;
}

void View::touchBegan(const Fingers &fingers)
{
    // Goes up from parent to parent and ends without effect at a view that has none. The other
    // touch methods and wheelTurned() work the same way, and points are passed on without being
    // mapped.
    if (m_pData->parent)
        m_pData->parent->touchBegan(fingers);
}

void View::touchMoved(const Fingers &fingers)
{
    if (m_pData->parent)
        m_pData->parent->touchMoved(fingers);
}

void View::touchEnded(const Fingers &fingers)
{
    if (m_pData->parent)
        m_pData->parent->touchEnded(fingers);
}

void View::touchCancelled(const Fingers &fingers)
{
    if (m_pData->parent)
        m_pData->parent->touchCancelled(fingers);
}

void View::wheelTurned(QPointF at, QPointF by, bool zooms)
{
    if (m_pData->parent)
        m_pData->parent->wheelTurned(at, by, zooms);
}

void View::removeGesture(Gesture *gesture)
{
    auto &gestures = m_pData->gestures;
    const auto found = std::find_if(gestures.begin(), gestures.end(),
                                    [gesture](const auto &candidate) { return candidate.get() == gesture; });
    if (found == gestures.end())
        return;
    // Touches has to let go of the gesture before its ownership moves on and its emptied place in
    // the list is erased.
    Touches::forget(*gesture);
    Turn::discard(std::move(*found));
    gestures.erase(found);
}

void View::animate(const QString &name, Animation animation)
{
    Motions::add(*this, {.name = name, .animation = std::move(animation)});
}

void View::stop(const QString &name)
{
    Motions::stop(*this, name);
}

void View::stopAll()
{
    // stop() erases from this very list, so a plain loop over it would break. The first run with
    // the front's name is the front itself, so each round removes one.
    while (!m_pData->runs.empty())
        Motions::stop(*this, m_pData->runs.front().name);
}

void View::pause()
{
    if (m_pData->isPaused)
        return;
    Damage::drawn(*this); // what rests is painted sharp
    // Read before the flag is set, as from then on localTime() returns pausedAt itself.
    m_pData->pausedAt = Motions::localTime(*this);
    m_pData->isPaused = true;
    Motions::timesChanged();
}

void View::resume()
{
    if (!m_pData->isPaused)
        return;
    m_pData->isPaused = false;
    // The flag is off by now, so localTime() runs again, still without this pause. Paused at 1000
    // and resumed at 1400, the view adds 400 to its pauses and goes on at 1000 without a jump.
    m_pData->pausedTime += Motions::localTime(*this) - m_pData->pausedAt;
    Motions::timesChanged();
}

void View::attach(Gesture *gesture)
{
    gesture->view = this;
    // The view owns the gesture from here on.
    m_pData->gestures.emplace_back(gesture);
}

} // namespace plat
