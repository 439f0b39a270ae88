#pragma once

#include "platform/scroll/ScrollView.h"

class VeltraViewController;

namespace plat {
class Button;
class Label;
} // namespace plat

// The base of the views that fill the launcher's main area: a title bar with a back button, and below it whatever the
// subclass adds.
class VeltraToolbarView : public plat::ScrollView
{
public:
    explicit VeltraToolbarView(const QRectF &frame, bool toolbarHidden = false);

    void setToolbarTitle(const QString &title);
    void addLine();
    void addLine(plat::View &parent, double y, double height) const;

    enum Tags { AppBookTag = 100, AppTag = 101, BookTag = 102 };
    plat::View *getAppBookButtonView(); // two buttons for apps and books, which the caller places and adds
    virtual void onAppBookButtonClick(plat::Button &button);
    virtual void onBack(); // takes this view away

    static VeltraViewController *getViewController(); // the launcher home; nullptr: it is not on the screen
    static void showWaitingView();
    static void hideWaitingView();

    void layout() override;

protected:
    plat::Label *m_title = nullptr; // belongs to this view, as the button does; nullptr without a title bar
    plat::Button *m_backButton = nullptr;
    int m_nYPos = 0; // the next free place
};
