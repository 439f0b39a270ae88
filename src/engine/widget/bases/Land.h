#pragma once

#include "engine/widget/bases/RectX.h"

#include <vector>

class ObjectImage;

// The base of widgets with text colours and a frame. They save, delete and search for their form, and can search
// lists anew whenever their value changes (the linked search).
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
    bool onBrowseSearch();               // starts the list that the reference variable names
    bool onChartDraw();                  // starts the chart that the reference variable names
    bool review();                       // false after a message about an empty field that needs a value

    // The linked search: a reference variable such as "LIST.CODE@연결검색" names the lists and their columns
    bool checkSerialSearch() const;
    void prepareSerialSearch() override;              // when the form starts
    void serialSearch();                              // when the value has changed
    std::vector<CAtom *> getTargetBrowseAtom() const; // the lists to search anew
    QStringList getSerialSearchWhere() const;         // for each the condition with a place for the value

    // Families of members for the tables of subclasses
    // Value, Title, Picture
    ScriptResult get_LabelProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_LabelProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_LandAction(int id, const CVarArrayX &args, VariantX &value); // Redraw

protected:
    // The value that the linked search puts into this widget's conditions; "": no condition.
    virtual QString serialSearchValue() const { return ""; }
    // The condition with the value in it, for a list with that data source. Lists fill in their selected row instead:
    // the names of its columns are joined by full stops.
    virtual QString parsingWhere(const QString &where, const QString &browseVar, int dbIndex) const;

    void setTypedValue(const QString &text, VariantX &value) const; // 0 for a number field without number
    // The picture file of the app, whatever the letter case of its ending; null: there is none.
    std::shared_ptr<ObjectImage> makeImage(const QString &relativePath) const;

private:
    struct SearchItem // of the reference variable
    {
        QString browse;    // variable name of the list
        QString browseVar; // the list's columns
    };
    struct SearchTarget
    {
        std::weak_ptr<CAtom> browse;
        QString where;
        QString browseVar;
    };
    static QList<SearchItem> searchItems(const QString &refProperVar);
    void gatherEqualRefVarAtom(const QList<SearchItem> &items);
    void gatherTargetBrowseAtom(const QList<SearchItem> &items);
    QString concateRelateWhere(const CAtom *browse, const Land &equalRefVarAtom, const QString &where,
                               const QString &operation) const;

    std::vector<SearchTarget> m_oaTargetBrowseAtom;
    std::vector<std::weak_ptr<Land>> m_oaEqualRefVarAtom; // all widgets linked to the same lists, this one too
    bool m_bSearching = false;
};
