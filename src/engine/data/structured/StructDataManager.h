#pragma once

#include "engine/data/structured/StructDataObject.h"

// The calls of outside services that a form can make.
class StructDataManager
{
public:
    void serialize(CArchiveX &archive);
    void setDocument(VudirERer *document) { m_objDoc = document; }
    StructDataObject *findStructDataObject(const QString &name) const; // in any letter case; nullptr: none

private:
    std::vector<std::unique_ptr<StructDataObject>> m_structDataList;
    VudirERer *m_objDoc = nullptr;
};
