/*
 * Copies attribute records for list cells through a table of copy functions, one for each
 * registered class. A class without an entry gets a new object filled by assignCopy().
 */
#include "engine/widget/RecordClasses.h"

#include <QHash>

namespace {

// Keyed by the address of the class descriptor, so a second registration replaces the first.
QHash<const StoredClass *, std::shared_ptr<Attrib> (*)(const Attrib &)> g_copiers;

} // namespace

std::shared_ptr<Attrib> RecordClasses::copyForCell(const Attrib &record)
{
    const auto copier = g_copiers.value(&record.storedClass());
    const std::shared_ptr<Attrib> own = copier ? copier(record) : newOfSameClass(record);
    // The cell's record starts its own count, whatever the copy has brought along.
    own->setRefCnt(0);
    if (!copier)
        own->assignCopy(&record, CopyOption::ForRow);
    own->setTargetAtom(record.getTargetAtom()); // not the copy that happens to show the row
    return own;
}

void RecordClasses::setCopier(const StoredClass &type, Copier copier)
{
    g_copiers.insert(&type, copier);
}
