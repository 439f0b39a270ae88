#pragma once

#include <QList>
#include <QString>

class CAtom;

// What a form asks of a radio button to put it into its group.
class RadioMember
{
public:
    virtual ~RadioMember() = default;

    virtual bool isGroup() const = 0;           // starts a group
    virtual bool isNotDefaultValue() const = 0; // a start that is not checked at first
    virtual void setIsCheckedStatus(bool checked) = 0;
    virtual void setGroupName(const QString &name) = 0;
    virtual const QList<CAtom *> &getGroupList() const = 0; // all radio buttons of the group, this one too
    virtual void setGroupList(const QList<CAtom *> &radios) = 0;
};
