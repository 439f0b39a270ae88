#pragma once

#include "foundation/archive/CArchiveX.h"
#include "samples/writer/Sql.h"

// Reads a node from the bytes of a form. Null when bytes are missing or left.
template <class Node>
std::shared_ptr<Node> readNode(const sample::SqlNode &written,
                               const sample::Versions &versions = sample::newestVersions())
{
    sample::Archive writer(versions);
    written.write(writer);
    CArchiveX archive(writer.int32(4711).file());
    archive.serializeVersionMap();
    auto node = std::make_shared<Node>();
    node->serialize(archive);
    return archive.toInt() == 4711 && archive.atEnd() ? node : nullptr;
}
