#pragma once

#include "platform/core/Calls.h"

#include <QPointer>

#include <memory>

class CAtom;
class VudirERer;

namespace plat {
class Toolbar;
class View;
} // namespace plat

// The widget that has the focus, the toolbar above the keyboard, and how the form moves so that the widget stays in
// sight.
class FormKeyboard
{
public:
    explicit FormKeyboard(VudirERer &document);

    CAtom *selectedAtom() const { return m_selectedAtom; }
    bool setSelectedAtom(CAtom *atom); // false: see FormRecords::leave()
    // The widget in the rows of a repeating scroll that lost the focus last.
    CAtom *selectedScrollColAtom() const { return m_selectedScrollColAtom; }
    void setSelectedScrollColAtom(CAtom *atom) { m_selectedScrollColAtom = atom; }
    void forgetAtom(CAtom *atom);

    void keyboardDidShow(double height);
    void keyboardDidHide();
    void showToolbar();
    void hideToolbar();

    int moveViewPostion(); // answers by how much the form moved
    void restoreViewPostion();
    int moveViewPositionByLumoMessenger();
    void restoreViewPositionByLumoMessenger();
    int getKeyBoardHeight() const;
    int getDeviceToolBarGapHeight() const;

private:
    std::unique_ptr<plat::Toolbar> createButtonInToolBar() const; // nullptr: the toolbar would be empty
    bool isEditedElsewhere() const;
    int getOrientation() const;
    const plat::View *drawerAround(const plat::View *view) const; // nullptr: the view stands in no drawer
    bool isInPane(const plat::View *view) const;
    void scrollToSelected();
    int belowTop(int height);
    void adjustContentHeight(int height);

    VudirERer &m_document;
    CAtom *m_selectedAtom = nullptr;
    CAtom *m_selectedScrollColAtom = nullptr;
    QPointer<plat::Toolbar> m_pToolbar; // the last toolbar; it belongs to its text box
    bool m_bKeyboard = false;
    int m_nAdjustedContentHeight = 0; // added to the form's scroll content while the keyboard is up
    int m_nKeyBoardHeight = 0;
    plat::Calls m_calls;
};
