#pragma once

#include "engine/widget/Attrib.h"
#include "foundation/archive/RuntimeClasses.h"

// Registers the classes of attribute records, as RuntimeClasses does with all others, and can copy their objects whole.
class RecordClasses
{
public:
    template <class Record> static void add(int id)
    {
        RuntimeClasses::add<Record>(id);
        setCopier(classOf<Record>(), [](const Attrib &record) -> std::shared_ptr<Attrib> {
            return std::make_shared<Record>(static_cast<const Record &>(record));
        });
    }

    // A record for one cell of a list, which begins with all that the column's record holds. assignCopy() would leave
    // out what is no matter of design.
    static std::shared_ptr<Attrib> copyForCell(const Attrib &record);

private:
    using Copier = std::shared_ptr<Attrib> (*)(const Attrib &);
    static void setCopier(const StoredClass &type, Copier copier);
};
