#pragma once

#include "engine/widget/RectX.h"

#include <vector>

class DataList;

// The base of widgets with a caption, text colours and a frame. They save, delete and search for their form, and can
// search lists anew whenever their value changes (the linked search).
class Land : public RectX
{
    STORED_CLASS(Land, RectX)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    virtual void setReturnValue(const QString &text, VariantX &value) const; // as the record's type wants it

    // Records of the form; each answers what the form answers, -1 for a failure
    int onDBIO(bool load, int operation, CAtom *param = nullptr);
    int onSaveEdit();
    int onDelete();
    int onPrevNextRecord(int operation); // 1 previous, 2 next
    bool onBrowseSearch();               // starts the list that its reference variable names
    bool onChartDraw();                  // the same for a chart
    bool review();                       // false after a message about an empty field that needs a value

    // The linked search
    bool checkSerialSearch() const;
    void prepareSerialSearch() override;
    void serialSearch();
    const std::vector<CAtom *> &getTargetBrowseAtom() const { return m_oaTargetBrowseAtom; } // lists to search anew
    const QStringList &getSerialSearchWhere() const { return m_saSerialSearchWhere; }        // a condition for each

    // Families of members for the tables of subclasses
    ScriptResult get_LabelProperty(int id, const CVarArrayX &args, VariantX &value); // 203, 265, 279
    ScriptResult set_LabelProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_WindowProperty(int id, const CVarArrayX &args, VariantX &value); // 263, 272, 340, 426
    ScriptResult set_WindowProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_LandAction(int id, const CVarArrayX &args, VariantX &value); // 345

protected:
    // The value that the linked search puts into this widget's conditions; "": no condition.
    virtual QString serialSearchValue() const { return ""; }

private:
    std::vector<CAtom *> m_oaTargetBrowseAtom;
    std::vector<CAtom *> m_oaEqualRefVarAtom; // all widgets linked to the same lists, itself too
    QStringList m_saSerialSearchWhere;
    QStringList m_browseAtomVar;
};
