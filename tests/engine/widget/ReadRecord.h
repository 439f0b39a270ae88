#pragma once

#include "foundation/archive/CArchiveX.h"
#include "samples/writer/Attribs.h"

// Reads a record from the bytes that a form of those versions holds. False when bytes are missing or left.
template <class Record> bool readRecord(Record &record, const sample::Attrib &written, const sample::Versions &versions)
{
    sample::Archive writer(versions);
    written.write(writer);
    CArchiveX archive(writer.int32(4711).file());
    archive.serializeVersionMap();
    record.serialize(archive);
    return archive.toInt() == 4711 && archive.atEnd();
}
