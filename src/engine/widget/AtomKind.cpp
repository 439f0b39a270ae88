#include "engine/widget/AtomKind.h"

#include "engine/widget/CAtom.h"

#include <cstring>

bool isAtom(const CAtom *atom, const char *className)
{
    return atom && std::strcmp(atom->storedClass().name, className) == 0;
}

bool isAtomKind(const CAtom *atom, const char *className)
{
    for (const StoredClass *type = atom ? &atom->storedClass() : nullptr; type; type = type->base) {
        if (std::strcmp(type->name, className) == 0)
            return true;
    }
    return false;
}
