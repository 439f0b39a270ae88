#include "engine/document/FormKeyboard.h"

#include "platform/NotBuilt.h"

FormKeyboard::FormKeyboard(VudirERer &document) : m_document(document) {}

bool FormKeyboard::setSelectedAtom(CAtom *)
{
    notBuilt("FormKeyboard::setSelectedAtom");
    return {};
}

void FormKeyboard::forgetAtom(CAtom *)
{
    notBuilt("FormKeyboard::forgetAtom");
}

void FormKeyboard::keyboardDidShow(double)
{
    notBuilt("FormKeyboard::keyboardDidShow");
}

void FormKeyboard::keyboardDidHide()
{
    notBuilt("FormKeyboard::keyboardDidHide");
}

void FormKeyboard::showToolbar()
{
    notBuilt("FormKeyboard::showToolbar");
}

void FormKeyboard::hideToolbar()
{
    notBuilt("FormKeyboard::hideToolbar");
}

int FormKeyboard::moveViewPostion()
{
    notBuilt("FormKeyboard::moveViewPostion");
    return {};
}

void FormKeyboard::restoreViewPostion()
{
    notBuilt("FormKeyboard::restoreViewPostion");
}

int FormKeyboard::moveViewPositionByLumoMessenger()
{
    notBuilt("FormKeyboard::moveViewPositionByLumoMessenger");
    return {};
}

void FormKeyboard::restoreViewPositionByLumoMessenger()
{
    notBuilt("FormKeyboard::restoreViewPositionByLumoMessenger");
}

int FormKeyboard::getKeyBoardHeight() const
{
    notBuilt("FormKeyboard::getKeyBoardHeight");
    return {};
}

int FormKeyboard::getDeviceToolBarGapHeight() const
{
    notBuilt("FormKeyboard::getDeviceToolBarGapHeight");
    return {};
}

void FormKeyboard::createButtonInToolBar()
{
    notBuilt("FormKeyboard::createButtonInToolBar");
}
