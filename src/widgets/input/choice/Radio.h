#pragma once

#include "engine/roles/RadioMember.h"
#include "widgets/input/choice/Choice.h"

// A radio button. A group of them has one value, that of its first member: the text of the chosen one.
class Radio : public Choice, public RadioMember
{
    STORED_CLASS(Radio, Choice)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void setRunmode() override;
    void closeAtom() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    RadioMember *asRadioMember() override { return this; }

    bool isGroup() const override;
    bool isNotDefaultValue() const override;
    bool isNotDefaultValueCheck() const { return isNotDefaultValue(); }
    bool isCheckedStatus() const override;
    void setIsCheckedStatus(bool checked) override; // counts while the group has no value
    void setGroupName(const QString &name) override { m_strGroupName = name; }
    const QList<CAtom *> &getGroupList() const override;
    void setGroupList(const QList<CAtom *> &radios) override;
    void addGroupList(const QList<CAtom *> &radios); // the radio buttons join this one's group, if there is one

protected:
    QString serialSearchValue() const override;
    const char *pictureName(bool checked) const override;
    void setByScript(bool checked) override;

private:
    Radio *head() const; // outside groups the button itself
    QString getDispType() const;
    void takeDefault();
    void refreshGroup();

    QString m_strGroupName = "";
    std::vector<WeakPointer<CAtom>> m_oaGroup;
    mutable QList<CAtom *> m_groupList; // the members of m_oaGroup that are left
    bool m_bIsChecked = false;
};
