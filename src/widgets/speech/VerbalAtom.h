#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"

#include <optional>

// The base of the widgets that listen, translate and speak: an icon that does its job at a tap. They can work in a row.
// Each widget then has the one before as its delegate, and the end of the speech goes back along the row.
class VerbalAtom : public Look
{
    STORED_CLASS(VerbalAtom, Look)
public:
    void setDelegate(VerbalAtom *delegate) { m_pDelegate = delegate; }
    virtual void endOfCycle(); // tells the delegate in turn

    void initControl() override;
    bool actionAtomExecute(CAtom *sender) override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

protected:
    static constexpr int Configure = 2024; // the action that sets the languages

    virtual QString iconName() const = 0;
    virtual bool hasOutline() const { return false; }
    virtual const char *execute() = 0; // does its job. The text for a user who has tapped in vain; nullptr: all is well
    ScriptResult raw_Execute(const CVarArrayX &args, VariantX &value);

    // The widget with that variable name, if it is exactly of the class `Kind`.
    template <class Kind> Kind *findExactly(const QString &name) const
    {
        return static_cast<Kind *>(findExactly(name, classOf<Kind>()));
    }
    QString getFilePath(const QString &name) const;                      // in the app; "": the name leads out of it
    static std::optional<QString> getTxtFileString(const QString &path); // nothing: no such file
    void setIndicatorImage(const QString &name) const; // of the form's picture for the state of speech

private:
    CAtom *findExactly(const QString &name, const StoredClass &type) const;
    ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<VerbalAtom> s_members[];
    WeakPointer<VerbalAtom> m_pDelegate;
};
