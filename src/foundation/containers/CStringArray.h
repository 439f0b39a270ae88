#pragma once

#include "foundation/containers/CObArrayX.h"

#include <QStringList>

// A list of texts.
class CStringArray : public CObArrayX
{
    STORED_CLASS(CStringArray, CObArrayX)
public:
    using CObArrayX::CObArrayX;
    CStringArray() = default;
    explicit CStringArray(const QStringList &texts);

    void serialize(CArchiveX &archive) override;
    QString getAt(int index) const { return CObArrayX::getAt(index).toString(); } // null outside the list
    QStringList toStringList() const;

    // Ascending without regard to case; texts that differ in nothing else have a fixed order too.
    void sort() override;
    static int sortByCaseInsensitiveForcedOrdering(const QString &first, const QString &second);
    // Compares two rows by their second column, in the order of sort().
    static int sortByCaseInsensitiveForcedOrderingForArray(const QStringList &first, const QStringList &second);
};
