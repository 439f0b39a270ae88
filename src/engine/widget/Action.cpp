#include "engine/widget/Action.h"

#include "platform/NotBuilt.h"

void Action::setRunmode()
{
    notBuilt("Action::setRunmode");
}

void Action::initControl()
{
    notBuilt("Action::initControl");
}

void Action::removeControl()
{
    notBuilt("Action::removeControl");
}

void Action::drawItem()
{
    notBuilt("Action::drawItem");
}

void Action::refreshControl()
{
    notBuilt("Action::refreshControl");
}

bool Action::hitTestEnded(const plat::Fingers &)
{
    notBuilt("Action::hitTestEnded");
    return {};
}

ScriptResult Action::getProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Action::getProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Action::setProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Action::setProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Action::action(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Action::action");
    return ScriptResult::NotHandled;
}

ScriptResult Action::raw_MoveAtom(const CVarArrayX &, VariantX &)
{
    notBuilt("Action::raw_MoveAtom");
    return ScriptResult::NotHandled;
}

bool Action::courseStudyNext(CAtom *)
{
    notBuilt("Action::courseStudyNext");
    return {};
}

void Action::onAction()
{
    notBuilt("Action::onAction");
}

QString Action::getTitle() const
{
    notBuilt("Action::getTitle");
    return {};
}

int Action::getActionType() const
{
    notBuilt("Action::getActionType");
    return {};
}
