#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

#include <functional>
#include <memory>

namespace plat {

// One screen of the app. Several may hold it: who presents it, a book that prepares pages.
class Controller : public std::enable_shared_from_this<Controller>
{
public:
    Controller() = default;
    virtual ~Controller();
    Q_DISABLE_COPY(Controller)
    // Made at the first call: loadView(), then viewLoaded(). Whoever puts it into another view takes it out again
    // before that view goes; else both go, and the answer is nullptr from then on.
    View *view();
    bool isLoaded() const { return m_pView; }
    virtual void loadView(); // ends with setView(); the base makes an empty one of the screen's size
    virtual void viewLoaded() {}
    virtual void willShow() {}
    virtual void didShow() {} // again each time when a screen above has gone
    virtual void willHide() {}
    virtual void didHide() {}
    virtual void resized() {} // the device has another size now
    enum Orientations { Portrait = 2, Landscape = 24 };
    virtual int orientations() const { return Portrait; } // the device turns for a screen that allows one way only
    virtual bool hidesStatusBar() const { return false; }
    // Here the user gives a password or money to somebody else than the app. The screens below open nothing over it.
    virtual bool isPrivate() const { return false; }

    void present(std::shared_ptr<Controller> next, bool animated, std::function<void()> done = {});
    void dismiss(bool animated, std::function<void()> done = {}); // ends the screen above, or this one when none is
    Controller *presented() const;
    Controller *presenter() const;
    static void setRoot(std::shared_ptr<Controller> first);
    static Controller *root();
    static Controller *top();

protected:
    void setView(std::unique_ptr<View> view);

private:
    Controller *outermost() const;
    Controller *last();
    Controller *lastBelow();
    bool isInFront() const;
    bool allowsScreen() const;
    void turnDevice();
    void enter(int index = -1);
    void leave();
    void takeSize();
    std::shared_ptr<Controller> takeAbove();
    void dismissAbove(bool animated, std::function<void()> done);

    QPointer<View> m_pView; // belongs to the view around it, without one to this object
    bool m_bLoaded = false;
    std::shared_ptr<Controller> m_pPresented;
    Controller *m_pPresenter = nullptr;
    Calls m_calls; // while it is on the screen
};

} // namespace plat
