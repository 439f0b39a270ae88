#pragma once

#include "platform/View.h"

#include <functional>
#include <memory>

namespace plat {

// One screen of the app. Several may hold it: who presents it, a book that prepares pages.
class Controller : public std::enable_shared_from_this<Controller>
{
public:
    virtual ~Controller();
    View *view(); // made at the first call: loadView(), then viewLoaded()
    bool isLoaded() const;
    virtual void loadView(); // ends with setView(); the base makes an empty one of the screen's size
    virtual void viewLoaded() {}
    virtual void willShow() {}
    virtual void didShow() {} // again each time when a screen above has gone
    virtual void willHide() {}
    virtual void didHide() {}
    virtual void resized() {} // the device has another size now
    enum Orientations { Portrait = 2, Landscape = 24 };
    virtual int orientations() const { return Portrait; }
    virtual bool hidesStatusBar() const { return false; }

    void present(std::shared_ptr<Controller> next, bool animated, std::function<void()> done = {});
    void dismiss(bool animated, std::function<void()> done = {}); // the one above, or itself when there is none
    Controller *presented() const;
    Controller *presenter() const;
    static void setRoot(std::shared_ptr<Controller> first);
    static Controller *root();
    static Controller *top();

protected:
    void setView(std::unique_ptr<View> view);
};

} // namespace plat
