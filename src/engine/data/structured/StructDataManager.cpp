#include "engine/data/structured/StructDataManager.h"

#include "foundation/archive/CArchiveX.h"

void StructDataManager::serialize(CArchiveX &archive)
{
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        auto object = std::make_unique<StructDataObject>();
        if (!object->serialize(archive))
            return;
        m_structDataList.push_back(std::move(object));
    }
}

StructDataObject *StructDataManager::findStructDataObject(const QString &name) const
{
    for (const auto &object : m_structDataList) {
        if (object->name().compare(name, Qt::CaseInsensitive) != 0)
            continue;
        object->setDocument(m_objDoc);
        return object.get();
    }
    return nullptr;
}
