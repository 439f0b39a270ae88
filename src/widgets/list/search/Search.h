#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/See.h"

class Browse;
class SearchFilterView;

// A button that opens the search dialog for a list of its form.
class Search : public See
{
    STORED_CLASS(Search, See)
public:
    Search();
    ~Search() override;

    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;

    void showSearchFilterView();
    static QRectF getDialogViewDefaultRect();
    Browse *targetList() const;   // nullptr: the form has none
    QString getCondition() const; // with sealed values

private:
    ScriptResult get_FieldProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_ListName(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_Condition(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Condition(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<Search> s_members[];
    QPointer<SearchFilterView> m_searchFilterView; // belongs to the form's screen
};
