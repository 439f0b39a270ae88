#pragma once

#include <QStringList>

class Action;

// What other widgets ask of the group of widgets that they are animated with.
class AnimationGroup
{
public:
    virtual ~AnimationGroup() = default;

    virtual const QStringList &groupAtomNameListForSerialize() const = 0; // variable names of its members
    virtual bool isToggleGroup() const = 0;                               // one of its buttons is selected at a time
    virtual void executeToggleButton(Action *button, bool isSelected) = 0;
};
