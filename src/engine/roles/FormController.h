#pragma once

#include <QString>

class Action;
class AppHost;
class CAtom;
class Color;
class PageTurner;
class VudirERer;

namespace plat {
class Controller;
class ScrollView;
} // namespace plat

// What a form document and its widgets ask of the screen that shows the form.
class FormController
{
public:
    static constexpr int barTag = 8272; // of the views that lie above the form and don't scroll with it

    virtual ~FormController() = default;

    virtual plat::Controller *screen() = 0;                 // to present other screens on, and for its view
    virtual VudirERer *document() const { return nullptr; } // the form itself
    virtual AppHost *pAppViewController() const { return nullptr; }
    virtual QString ModelPath() const { return {}; }           // of the form's file
    virtual bool properBntExec() const { return false; }       // the form is shown inside another form
    virtual int viewOrientation() const { return 1; }          // 1 upright, 3 landscape
    virtual plat::ScrollView *scrollView() { return nullptr; } // the form's own
    virtual double initialScale() const { return 1; }          // screen points for one unit of the form

    virtual void showWaitView() = 0;
    virtual void hideWaitView() = 0;
    virtual void closeModel() = 0; // takes the form off the screen
    virtual void exitApp() {}

    // Colours
    virtual void setMarginViewColor() {}
    virtual void drawBackgroundProperty() {} // the page's colour or picture has changed
    virtual void setStatusBarBackgroundColor(const Color &) {}

    // Scrolling; heights in units of the form
    virtual void setScrollable(bool) {}
    virtual double contentHeight() const { return 0; }
    virtual void setContentHeight(double) {}
    void autoSizeChanged(double height)
    {
        setContentHeight(contentHeight() + height);
    }                                           // a widget has grown by that much
    virtual void setScrollViewOffset(double) {} // scrolls back by that much

    // Lifts the form above the keyboard and answers by how much.
    virtual int moveViewPosition(double, int) { return 0; } // what must stay visible, keyboard height
    virtual int moveViewPositionForSlidingView(double, int) { return 0; }
    virtual void restoreViewPosition() {}

    virtual void makeQuickLinkAreaView(CAtom *) {}
    virtual void addButtonAtOptionMenu(Action *) {}
    virtual void ativeToolbarButtonForOptionMenu() {}
    virtual PageTurner *pPageManager() const { return nullptr; } // of the book whose page the form is
};
