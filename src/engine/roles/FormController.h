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

    virtual plat::Controller *screen() = 0;  // to present other screens on, and for its view
    virtual VudirERer *document() const = 0; // the form itself
    virtual AppHost *pAppViewController() const = 0;
    virtual QString ModelPath() const = 0;      // of the form's file
    virtual int viewOrientation() const = 0;    // 1 upright, 3 landscape
    virtual plat::ScrollView *scrollView() = 0; // the form's own
    virtual double initialScale() const = 0;    // screen points for one unit of the form

    virtual void showWaitView() = 0;
    virtual void hideWaitView() = 0;
    virtual void closeModel() = 0; // takes the form off the screen

    // Colours
    virtual void setMarginViewColor() = 0;
    virtual void setStatusBarBackgroundColor(const Color &color) = 0;

    // Scrolling; heights in units of the form
    virtual void setScrollable(bool scrollable) = 0;
    virtual double contentHeight() const = 0;
    virtual void setContentHeight(double height) = 0;
    void autoSizeChanged(double growth) { setContentHeight(contentHeight() + growth); } // a widget has grown
    virtual void setScrollViewOffset(double height) = 0;                                // scrolls back by that much

    // Lifts the form above the keyboard and answers by how much. `height` must stay visible.
    virtual int moveViewPosition(double height, int keyboardHeight) = 0;
    virtual int moveViewPositionForSlidingView(double height, int keyboardHeight) = 0;
    virtual void restoreViewPosition() = 0;

    virtual void makeQuickLinkAreaView(CAtom *group) = 0;
    virtual void addButtonAtOptionMenu(Action *button) = 0;
    virtual void ativeToolbarButtonForOptionMenu() = 0;
    virtual PageTurner *pPageManager() const = 0; // of the book that the form is a page of; nullptr: it is none
};
