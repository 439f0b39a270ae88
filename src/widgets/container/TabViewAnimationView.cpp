/*
 * Moves between pages by sliding them, turning them like faces of a box, fading them or switching
 * at once. movePage() places the old and the new page and, after a delay, sorts the remaining ones
 * to their sides before it calls the completion. placeHolder() computes where a page belongs from
 * the current bounds, and place() applies that.
 */
#include "widgets/container/TabViewAnimationView.h"

#include "widgets/container/TabViewAttrib.h"

#include <numbers>

namespace {

using Kind = TabViewAttrib::SlidingStyle;

constexpr double EyeDistance = 2000;
constexpr double MoveTime = 1, CompletionTime = 0.7; // seconds

} // namespace

TabViewAnimationView::TabViewAnimationView(const QRectF &frame, const std::vector<plat::View *> &pages,
                                           int animationType)
    : View(frame), m_animationType(animationType)
{
    setClips(true);
    setPerspective(EyeDistance);
    for (plat::View *page : pages) {
        // True for the first page alone, as insert() follows. Its alpha becomes the full value of
        // a fade, and with Fade the later pages start invisible.
        if (views().empty())
            m_dAlpha = page->state().alpha;
        else if (m_animationType == Kind::Fade)
            page->setAlpha(0);
        insert(page);
    }
    setupViews();
}

void TabViewAnimationView::movePage(int page, bool isLeftmove, std::function<void()> completion)
{
    // The completion runs here too, because the caller may have set a flag that only it clears.
    if (page < 0 || page >= int(views().size()) || page == m_currentIndex) {
        completion();
        return;
    }
    m_beforeIndex = std::exchange(m_currentIndex, page);
    const auto change = [&] {
        place(m_beforeIndex, isLeftmove ? Left : Right);
        place(m_currentIndex, Centre);
        if (m_animationType == Kind::Fade) {
            views()[m_beforeIndex]->setAlpha(0);
            views()[m_currentIndex]->setAlpha(m_dAlpha);
        }
    };
    const bool isAnimated =
        m_animationType == Kind::Slide || m_animationType == Kind::Box || m_animationType == Kind::Fade;
    if (isAnimated)
        plat::animate({.duration = MoveTime}, change);
    else
        change();
    // Runs 0.7 seconds into a move of 1 second. After a move from page 0 to 2, page 1 still waits
    // on the right; it must go to the left, or a later move back to it would bring it in from the
    // wrong side.
    m_calls.after(isAnimated ? CompletionTime : 0, [this, completion = std::move(completion)] {
        setSidePositionLayer();
        completion();
    });
}

void TabViewAnimationView::setFrame(const QRectF &frame)
{
    View::setFrame(frame);
    setupViews();
}

void TabViewAnimationView::setupViews()
{
    // Sizes come before places.
    for (plat::View *page : views())
        page->setBounds(bounds());
    if (!views().empty())
        place(m_currentIndex, Centre);
    setSidePositionLayer();
}

plat::State TabViewAnimationView::placeHolder(Side side) const
{
    constexpr double behind = 10;
    const double width = bounds().width();
    plat::State state;
    state.position = bounds().center();
    // With Fade all pages lie on top of each other, and only their alpha tells them apart.
    if (side == Centre || m_animationType == Kind::Fade)
        return state;
    const double way = side == Left ? -1 : 1;
    if (m_animationType != Kind::Box) {
        // In bounds 300 wide the centre is at 150, so a page waits at -150 on the left or 450 on
        // the right, just out of sight.
        state.position.rx() += way * width;
        return state;
    }
    // The side faces of a box whose front is the page that shows.
    state.position.rx() += way * width / 2;
    state.depth = -behind;
    // For a width of 300 the side faces stand at x 0 and 300, turned a quarter, with z at -10 -
    // 150 = -160.
    state.pose = {.turnY = way * std::numbers::pi / 2, .z = -behind - width / 2};
    return state;
}

// A page that is already on its way to that side goes on.
void TabViewAnimationView::place(int page, Side side)
{
    const plat::State target = placeHolder(side);
    plat::View &view = *views()[page];
    if (view.state().position == target.position && view.state().pose.z == target.pose.z)
        return;
    view.setPosition(target.position);
    view.setDepth(target.depth);
    view.setPose(target.pose);
}

void TabViewAnimationView::setSidePositionLayer()
{
    for (int page = 0; page < int(views().size()); ++page) {
        if (page != m_currentIndex)
            place(page, page < m_currentIndex ? Left : Right);
    }
}
