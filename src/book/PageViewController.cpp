#include "book/PageViewController.h"

#include "book/BookPage.h"
#include "engine/roles/FormController.h"
#include "foundation/dialogs/VxModalView.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"
#include "platform/touch/Pan.h"

namespace {

constexpr double turnTime = 0.3; // seconds

// Leaves drags up and down to the page.
class SideDrag : public plat::Pan
{
protected:
    bool wants(QPointF moved) override { return qAbs(moved.x()) > qAbs(moved.y()); }
};

bool isInDialog(const plat::View *view)
{
    while (view && !dynamic_cast<const VxModalView *>(view))
        view = view->parentView();
    return view;
}

plat::Controller &screenOf(const PageViewController::Page &page)
{
    return *page->form().screen();
}

// The page keeps its view, which would else end with the book's.
void takeOut(const PageViewController::Page &page)
{
    if (page && screenOf(page).isLoaded())
        screenOf(page).view()->detach();
}

} // namespace

PageViewController::~PageViewController()
{
    takeOut(m_pShown);
    takeOut(m_pIncoming);
}

void PageViewController::setFirstPage(Page page)
{
    m_pShown = std::move(page);
    view()->insert(screenOf(m_pShown).view());
}

void PageViewController::turnTo(Page page, Direction direction, std::function<void(bool)> done)
{
    cancelTurn();
    beginTurn(std::move(page), direction, std::move(done));
    settle(true);
}

void PageViewController::cancelTurn()
{
    if (m_pIncoming)
        endTurn(false);
}

void PageViewController::loadView()
{
    const QSizeF upright = plat::Device::current().screen;
    setView(std::make_unique<plat::View>(QRectF({0, 0}, orientations() & Portrait ? upright : upright.transposed())));
    auto *drag = view()->addGesture<SideDrag>();
    drag->mayWatch = [this](const plat::Finger &finger) { return dataSource && !isInDialog(finger.view); };
    drag->onChange = [self = weak_from_this(), this, drag](plat::Gesture &) {
        if (!self.expired())
            follow(*drag);
    };
}

void PageViewController::didShow()
{
    if (m_pShown)
        screenOf(m_pShown).didShow();
}

void PageViewController::didHide()
{
    if (m_pShown)
        screenOf(m_pShown).didHide();
}

void PageViewController::follow(const plat::Pan &drag)
{
    static constexpr double enough = 1 / 3.0; // of the width, to complete the turn
    static constexpr double swing = 0.2;      // seconds for which the speed of the lifted finger counts on
    if (drag.phase == plat::Gesture::Began)
        beginDrag(drag.moved(view()).x() < 0 ? Forward : Reverse);
    if (!m_bDragged)
        return;
    const auto shareOf = [this](QPointF way) { return -int(m_direction) * way.x() / view()->bounds().width(); };
    const double share = shareOf(drag.moved(view()));
    place(qBound(0.0, share, 1.0));
    if (drag.phase == plat::Gesture::Ended)
        settle(share + shareOf(drag.speed(view())) * swing > enough);
    else if (drag.phase == plat::Gesture::Cancelled)
        settle(false);
}

void PageViewController::beginDrag(Direction direction)
{
    plat::TextBox::leaveAll(view());
    if (m_pIncoming || !dataSource)
        return;
    Page page = direction == Forward ? dataSource->viewControllerAfter() : dataSource->viewControllerBefore();
    if (!page)
        return;
    beginTurn(std::move(page), direction, [this](bool completed) {
        if (delegate)
            delegate->didFinishAnimating(completed);
    });
    m_bDragged = true;
    if (delegate)
        delegate->willTransition();
}

void PageViewController::beginTurn(Page page, Direction direction, std::function<void(bool)> done)
{
    m_pIncoming = std::move(page);
    m_direction = direction;
    m_done = std::move(done);
    view()->insert(screenOf(m_pIncoming).view(), 0);
    screenOf(m_pIncoming).view()->takesTouches = false; // the new page has neither its record nor its script yet
    place(0);
}

// 0: the turn has not begun, 1: the incoming page fills the screen.
void PageViewController::place(double share)
{
    const QRectF room = view()->bounds();
    const double step = int(m_direction) * room.width();
    screenOf(m_pShown).view()->setFrame(room.translated(-share * step, 0));
    if (m_pIncoming)
        screenOf(m_pIncoming).view()->setFrame(room.translated((1 - share) * step, 0));
}

void PageViewController::settle(bool completes)
{
    m_bDragged = false;
    const double from = screenOf(m_pShown).view()->frame().left();
    place(completes ? 1 : 0);
    const double way = screenOf(m_pShown).view()->frame().left() - from;
    for (const Page &page : {m_pShown, m_pIncoming}) {
        plat::View &sheet = *screenOf(page).view();
        sheet.animate("turn", {.key = plat::Key::PositionX,
                               .from = sheet.state().position.x() - way,
                               .duration = turnTime,
                               .curve = plat::Curve::EaseOut});
    }
    m_calls.after(turnTime, [this, completes] { endTurn(completes); });
}

void PageViewController::endTurn(bool completed)
{
    m_calls.cancelAll();
    m_bDragged = false;
    for (const Page &page : {m_pShown, m_pIncoming})
        screenOf(page).view()->stop("turn");
    if (completed)
        std::swap(m_pShown, m_pIncoming);
    screenOf(m_pShown).view()->takesTouches = true;
    const Page gone = std::exchange(m_pIncoming, nullptr);
    const auto done = std::exchange(m_done, {});
    plat::Turn::discard(gone); // a handler of the page may be running
    if (completed)
        screenOf(gone).didHide();
    takeOut(gone);
    place(0);
    done(completed);
    if (completed)
        screenOf(m_pShown).didShow();
}
