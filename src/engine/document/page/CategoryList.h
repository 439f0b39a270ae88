#pragma once

#include "engine/document/page/MultiList.h"

#include <array>

struct StoredClass;

// Every widget of a page or form once, and beside that filed by kind: action buttons, lists, widgets with a database
// field, drawn ones and so on. A widget belongs to the first of these kinds that its class is or derives from.
class CategoryList : public MultiList
{
public:
    int add(CAtom *atom) override; // 1: filed; 0: already here, or of no kind
    void removeAll() override;
    void forgetAtom(const CAtom *atom);

    // The widgets of the kind that the class belongs to: getListWithClass(classOf<Touch>()). nullptr: of no kind.
    const MultiList *getListWithClass(const StoredClass &type) const;

private:
    static constexpr int CategoryCount = 8;
    bool seperateAdd(CAtom *atom);

    std::array<MultiList, CategoryCount> m_categoryMap;
};
