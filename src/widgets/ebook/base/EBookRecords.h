#pragma once

#include <QByteArray>

class CArchiveX;

// What several records of book widgets read alike.
namespace EBookRecords {

int version(const CArchiveX &archive); // of the book widgets; -1 in the oldest files
bool hasRTF(const CArchiveX &archive); // older files have their texts as a font map and a tree

QByteArray readRTF(CArchiveX &archive); // with the flag that newer files put in front; null: no text
void skipFontMap(CArchiveX &archive);
void skipFormattedText(CArchiveX &archive);

} // namespace EBookRecords
