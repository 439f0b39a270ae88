#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

#include <functional>

// Holds the pages of a tab view and moves from one to another: the page that shows stands in the centre, those before
// it wait on the left, the others on the right.
class TabViewAnimationView : public plat::View
{
public:
    // It takes the pages over and shows the first. `animationType`: a sliding style; unknown ones switch at once.
    TabViewAnimationView(const QRectF &frame, const std::vector<plat::View *> &pages, int animationType);

    int currentIndex() const { return m_currentIndex; } // from the start of a move
    int BeforeIndex() const { return m_beforeIndex; }   // before the last move
    // The completion comes once: at once when there is nothing to move, else later, shortly before the pages stand still.
    void movePage(int page, bool isLeftmove, std::function<void()> completion);

    void setFrame(const QRectF &frame) override; // the pages take its size

private:
    enum Side { Left, Centre, Right };
    void setupViews();
    plat::State placeHolder(Side side) const;
    void place(int page, Side side);
    void setSidePositionLayer();

    int m_animationType;
    int m_currentIndex = 0;
    int m_beforeIndex = 0;
    double m_dAlpha = 1; // of a page that has faded in
    plat::Calls m_calls;
};
