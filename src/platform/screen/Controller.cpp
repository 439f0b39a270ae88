#include "platform/screen/Controller.h"

#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Screen.h"

namespace plat {

namespace {

constexpr double kSlide = 0.3;          // seconds
constexpr double kPrivateDepth = 85000; // over the messages of apps
constexpr double kShieldDepth = 90000;  // over all screens, below alerts

// Takes the touches while the screen changes, and forgets them: the next tap is not the second one of a pair.
class Shield : public View
{
public:
    using View::View;
    void touchBegan(const Fingers &) override { Screen::cancel(); }
};

// A back key that is pressed while a screen slides away was meant for that screen, not for the one below.
class LeavingShield : public Shield, public BackKeyTaker
{
public:
    using Shield::Shield;
    void backKeyPressed() override {}
};

// The change from one screen to the next. A new change first ends the running one.
struct Transition
{
    std::function<void()> end; // all that is left to do
    QPointer<View> shield;     // takes the touches meanwhile
    Calls calls;
};

Transition &transition()
{
    static auto *running = new Transition; // outlives the static objects that hold screens
    return *running;
}

void endTransition()
{
    Transition &running = transition();
    while (running.end) {
        running.calls.cancelAll();
        const auto end = std::exchange(running.end, {});
        if (!running.shield)
            continue; // the whole tree was emptied: nobody waits any more
        running.shield->remove();
        running.shield.clear();
        end();
    }
}

void run(bool animated, bool isLeaving, std::function<void()> end)
{
    endTransition(); // a change may have begun while this one was prepared
    if (!animated) {
        end();
        return;
    }
    Transition &running = transition();
    running.end = std::move(end);
    View &root = Screen::root();
    running.shield = isLeaving ? root.add<LeavingShield>(root.bounds()) : root.add<Shield>(root.bounds());
    running.shield->setDepth(kShieldDepth);
    running.calls.after(kSlide, endTransition);
}

Animation slide(const View &view)
{
    const double y = view.state().position.y();
    return {
        .key = Key::PositionY, .from = y + view.frame().height(), .to = y, .duration = kSlide, .curve = Curve::Ease};
}

std::shared_ptr<Controller> &rootController()
{
    static auto *root = new std::shared_ptr<Controller>;
    return *root;
}

// Deletes the view after the present event, unless somebody else deletes it before.
void discard(View *view)
{
    if (view->parentView())
        view->detach();
    Turn::discard(std::shared_ptr<void>(nullptr, [view = QPointer<View>(view)](void *) { delete view; }));
}

} // namespace

Controller::~Controller()
{
    if (m_pPresented)
        m_pPresented->m_pPresenter = nullptr;
    if (!m_pView)
        return;
    m_pView->setController(nullptr);
    discard(m_pView);
}

View *Controller::view()
{
    if (!m_bLoaded) {
        m_bLoaded = true;
        loadView();
        if (!m_pView)
            Controller::loadView();
        viewLoaded();
    }
    return m_pView;
}

void Controller::loadView()
{
    auto view = std::make_unique<View>(Screen::root().bounds());
    view->setBackground(Qt::white);
    setView(std::move(view));
}

void Controller::setView(std::unique_ptr<View> view)
{
    if (m_pView)
        discard(m_pView);
    m_pView = view.release();
    if (m_pView)
        m_pView->setController(this);
}

// The controller that fills the screen: this one, or the one whose view holds this one's view.
Controller *Controller::outermost() const
{
    const Controller *outer = this;
    while (const View *around = outer->m_pView ? outer->m_pView->parentView() : nullptr) {
        const Controller *next = around->controller();
        if (!next)
            break;
        outer = next;
    }
    return const_cast<Controller *>(outer);
}

Controller *Controller::last()
{
    Controller *last = this;
    while (last->m_pPresented)
        last = last->m_pPresented.get();
    return last;
}

// The controller that the next screen lies on. One that has left the screen hands over to those that show.
Controller *Controller::lastBelow()
{
    Controller *last = outermost()->last();
    return last->isInFront() || !top() ? last : top();
}

bool Controller::allowsScreen() const
{
    return orientations() & (Device::current().landscape ? Landscape : Portrait);
}

void Controller::turnDevice()
{
    if (allowsScreen())
        return;
    Device::current().landscape = !Device::current().landscape;
    Device::changed();
}

// Puts the view onto the screen, in front of all that is there or at an index.
void Controller::enter(int index)
{
    turnDevice();
    View *view = this->view();
    if (!view)
        return;
    turnDevice(); // some screens know only now how they want to stand
    view->setHidden(false);
    view->setFrame(Screen::root().bounds());
    const View *below = m_pPresenter ? m_pPresenter->m_pView.data() : nullptr;
    view->setDepth(isPrivate() ? kPrivateDepth : below ? below->state().depth : 0); // what a private screen opens, too
    Screen::root().insert(view, index);
    m_calls.cancelAll();
    m_calls.hear("deviceChanged", [this](const QVariantMap &) { takeSize(); });
}

void Controller::leave()
{
    Turn::discard(shared_from_this()); // a handler of this screen may be running
    m_calls.cancelAll();
    if (m_pView)
        m_pView->detach();
}

void Controller::takeSize()
{
    const QRectF screen = Screen::root().bounds();
    if (!m_pView || !allowsScreen() || m_pView->frame() == screen)
        return;
    m_pView->setFrame(screen);
    resized();
}

// Whether the screen is in front of all others, and really shown.
bool Controller::isInFront() const
{
    return m_pView && m_pView->parentView() && !m_pPresented;
}

void Controller::present(std::shared_ptr<Controller> next, bool animated, std::function<void()> done)
{
    endTransition();
    if (!next || next->m_pPresenter || next == rootController() || (next->m_bLoaded && !next->m_pView))
        return; // the screen shows already, or its view has gone
    if (const Controller *front = top(); front && front != outermost() && front->isPrivate())
        return;
    Screen::cancel();
    TextBox::leaveAll(nullptr);
    const auto below = lastBelow()->shared_from_this();
    below->m_pPresented = next;
    next->m_pPresenter = below.get();
    // Each call may already dismiss the new screen, which ends the rest.
    const auto isWanted = [&] { return next->m_pPresenter == below.get(); };
    const bool slides = animated && next->allowsScreen(); // the screen below would show cut off on the turned device
    below->willHide();
    if (isWanted())
        next->turnDevice(); // first, so that its views are made for the screen that they get
    if (isWanted())
        next->view();
    if (isWanted())
        next->enter();
    if (isWanted())
        next->willShow();
    if (!isWanted()) {
        if (done)
            done();
        return;
    }
    if (slides && next->m_pView)
        next->m_pView->animate("present", slide(*next->m_pView));
    else if (below->m_pView)
        below->m_pView->setHidden(true);
    run(animated, false, [below, next, done = std::move(done)] {
        if (below->m_pView)
            below->m_pView->setHidden(true);
        below->didHide();
        if (next->isInFront())
            next->didShow();
        if (done)
            done();
    });
}

void Controller::dismiss(bool animated, std::function<void()> done)
{
    endTransition();
    Controller *screen = outermost();
    if (!screen->m_pPresented && screen->m_pPresenter)
        screen = screen->m_pPresenter;
    if (screen->m_pPresented)
        screen->dismissAbove(animated, std::move(done));
    else if (done)
        done();
}

// Ends all screens above. The answer is the one in front, which still shows.
std::shared_ptr<Controller> Controller::takeAbove()
{
    std::shared_ptr<Controller> front;
    for (auto above = std::move(m_pPresented); above; above = std::move(front->m_pPresented)) {
        if (front)
            front->leave();
        above->m_pPresenter = nullptr;
        front = above;
    }
    return front;
}

void Controller::dismissAbove(bool animated, std::function<void()> done)
{
    Screen::cancel();
    TextBox::leaveAll(nullptr);
    const auto self = shared_from_this(), front = takeAbove();
    front->willHide();
    if (m_pView)
        m_pView->setHidden(false);
    const bool slides = animated && allowsScreen();
    turnDevice();
    willShow();
    if (!slides && front->m_pView) {
        front->m_pView->setHidden(true);
    } else if (front->m_pView) {
        Animation away = slide(*front->m_pView);
        std::swap(away.from, away.to);
        away.keep = Keep::End;
        front->m_pView->animate("present", away);
    }
    run(animated, true, [self, front, done = std::move(done)] {
        if (front->m_pView)
            front->m_pView->stop("present");
        front->leave();
        front->didHide();
        if (self->isInFront())
            self->didShow();
        if (done)
            done();
    });
}

Controller *Controller::presented() const
{
    return outermost()->m_pPresented.get();
}

Controller *Controller::presenter() const
{
    return outermost()->m_pPresenter;
}

void Controller::setRoot(std::shared_ptr<Controller> first)
{
    endTransition();
    root();
    const auto before = std::exchange(rootController(), first);
    if (before == first)
        return;
    if (before) {
        Screen::cancel();
        TextBox::leaveAll(nullptr);
        const auto above = before->takeAbove();
        const auto front = above ? above : before;
        front->willHide();
        front->leave();
        before->leave();
        front->didHide();
    }
    if (!first)
        return;
    first->enter(0);
    first->willShow();
    first->didShow();
}

Controller *Controller::root()
{
    auto &root = rootController();
    if (root && root->m_bLoaded && !root->m_pView)
        root.reset(); // the whole tree was emptied
    return root.get();
}

Controller *Controller::top()
{
    return root() ? root()->last() : nullptr;
}

} // namespace plat
