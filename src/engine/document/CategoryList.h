#pragma once

#include "engine/document/MultiList.h"

#include <array>

// The kinds of widgets that a form files its widgets under. A widget belongs to the first kind that it is.
enum class AtomCategory { Action, Browse, See, Touch, Bindatom, Look, Schedule, Land, None };

// Every widget of a page or form once, and beside that the widgets of each category.
class CategoryList : public MultiList
{
public:
    int add(CAtom *atom) override; // 1: filed under a category; 0: already here, or without category
    void removeAll() override;

    static AtomCategory getCategoryClass(const CAtom &atom);
    const MultiList *getListWithClass(AtomCategory category) const; // nullptr for None
    const MultiList *getList(const QString &className) const;       // nullptr: a class without category

private:
    bool seperateAdd(CAtom *atom);

    std::array<MultiList, size_t(AtomCategory::None)> m_categoryMap;
};
