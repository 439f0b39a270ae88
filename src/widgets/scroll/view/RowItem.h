#pragma once

#include "engine/widget/CAtom.h"
#include "platform/view/View.h"
#include "widgets/scroll/rows/RowTemplate.h"

class Scrollable;

// The view of one row: copies of the scroll's column widgets. It serves for one row after the other.
class RowItem : public plat::View
{
public:
    struct Options
    {
        // A row of its own has the click, the selection's background and the touch effect, and the first widget that
        // takes a tap uses it up. An item of a matrix only gets selected, and all its widgets hear of the tap.
        bool isRow = true;
    };

    explicit RowItem(Scrollable &scroll);

    int rowIndex() const { return m_nRowIndex; }
    void setRowIndex(int row);
    CAtom *widgetAt(int column) const; // from 1; nullptr: there is none
    void setLastInLine(RowItem *item) { m_pLastInLine = item; }
    void finishInput();  // signatures, drawings and recordings go into the row
    void needsDrawing(); // nothing while it is being drawn
    void widgetsMoved(); // draws the widgets again, even while a drawing is under way

    void refresh(const QRectF &rect) override;
    void touchBegan(const plat::Fingers &touches) override;
    void touchMoved(const plat::Fingers &) override {}
    void touchEnded(const plat::Fingers &touches) override;
    void touchCancelled(const plat::Fingers &) override;

protected:
    virtual void drawRow();
    virtual void loadPicture(CAtom &widget); // before each widget is drawn
    void drawWidgets();
    void showTouch(const plat::Fingers &touches, plat::View &area) const;
    bool showsTouchedRow() const;

    WeakPointer<Scrollable> m_pScroll;
    RowTemplate::Widgets m_atomList;
    qint64 m_nTouchedId = 0; // of the row under the finger, which a handler may delete

private:
    void undoAnimations(); // the animations belong to the row before
    void bindWidgets();
    void loadLookups();
    void drawWidget(CAtom &widget);

    Options m_options;
    std::vector<plat::Pose> m_poses; // of the widgets' controls, as they were made
    QPointer<RowItem> m_pLastInLine;
    int m_nRowIndex = -1;
    bool m_bIsDrawing = false;
    bool m_bHaveMoved = false;
};
