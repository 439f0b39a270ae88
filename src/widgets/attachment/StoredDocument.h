#pragma once

#include "widgets/attachment/CDocInfo2.h"

#include <optional>

// A document as the database holds it: the length of the head, the head with its description, then the file's bytes.
// Other programs store a JPEG picture without any head.
namespace StoredDocument {

constexpr char PictureFormat[] = "jpg";

QByteArray serializeFormat(const QByteArray &file, CDocInfo2 info);    // empty for an empty file
bool isSerializedData(const QByteArray &stored);                       // true: with a head
std::optional<CDocInfo2> deserializeDocInfo(const QByteArray &stored); // nothing: the head is of an older kind
std::optional<CDocInfo2> read(const QByteArray &stored);               // with or without head

} // namespace StoredDocument
