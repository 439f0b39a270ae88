#include "engine/document/page/CategoryList.h"

#include "engine/widget/CAtom.h"

#include <cstring>

namespace {

// The classes of the kinds, in the order in which they are tried.
constexpr std::array CategoryClass = {"Action", "Browse", "See", "Touch", "Bindatom", "Look", "Schedule", "Land"};

// -1: of no category
int getCategoryClass(const StoredClass &type)
{
    for (size_t i = 0; i < CategoryClass.size(); ++i) {
        for (const StoredClass *base = &type; base; base = base->base) {
            if (std::strcmp(CategoryClass[i], base->name) == 0)
                return int(i);
        }
    }
    return -1;
}

} // namespace

int CategoryList::add(CAtom *atom)
{
    if (!atom || contains(atom))
        return 0;
    addTail(atom);
    return seperateAdd(atom) ? 1 : 0;
}

void CategoryList::removeAll()
{
    MultiList::removeAll();
    for (MultiList &list : m_categoryMap)
        list.removeAll();
}

void CategoryList::forgetAtom(const CAtom *atom)
{
    remove(atom);
    for (MultiList &list : m_categoryMap)
        list.remove(atom);
}

const MultiList *CategoryList::getListWithClass(const StoredClass &type) const
{
    const int category = getCategoryClass(type);
    return category < 0 ? nullptr : &m_categoryMap[size_t(category)];
}

bool CategoryList::seperateAdd(CAtom *atom)
{
    const int category = getCategoryClass(atom->storedClass());
    if (category < 0)
        return false;
    m_categoryMap[size_t(category)].addTail(atom);
    return true;
}
