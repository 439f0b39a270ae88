#pragma once

#include <QImage>

class CAtom;
class MultiMediaTransfer;
struct MultiMediaContent;

// The small picture that stands for the content of a multimedia field, and the database field that keeps it.
namespace MultiMediaThumbnail {

// Null: there is none. The content learns which of its images was taken.
QImage settingThumbnail(const CAtom &field, MultiMediaContent &content, const MultiMediaTransfer &files,
                        bool mayTakeStored);
QImage load(const CAtom &field); // the one that the present record has stored; null: none
QImage trimmed(const QImage &picture, QSizeF size, int trimmingType);
// With the present record; null: removes the stored one. False: failed.
bool save(const CAtom &field, const QImage &thumbnail);

} // namespace MultiMediaThumbnail
