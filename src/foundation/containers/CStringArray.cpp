/*
 * Keeps texts as variants in the inherited m_objects and turns them back with toString() when they
 * are listed or compared. sort() and the comparison of rows share one ordering.
 */
#include "foundation/containers/CStringArray.h"

#include <algorithm>

CStringArray::CStringArray(const QStringList &texts)
{
    for (const QString &text : texts)
        m_objects.append(text);
}

void CStringArray::serialize(CArchiveX &archive)
{
    readValues(archive);
}

QStringList CStringArray::toStringList() const
{
    QStringList texts;
    for (const QVariant &text : m_objects)
        texts.append(text.toString());
    return texts;
}

void CStringArray::sort()
{
    std::stable_sort(m_objects.begin(), m_objects.end(), [](const QVariant &first, const QVariant &second) {
        return sortByCaseInsensitiveForcedOrdering(first.toString(), second.toString()) < 0;
    });
}

int CStringArray::sortByCaseInsensitiveForcedOrdering(const QString &first, const QString &second)
{
    const int order = first.compare(second, Qt::CaseInsensitive);
    // Only texts that are equal but for case get here: "A" (65) then comes before "a" (97), so 0
    // is left for identical texts.
    return order != 0 ? order : first.compare(second);
}

int CStringArray::sortByCaseInsensitiveForcedOrderingForArray(const QStringList &first, const QStringList &second)
{
    // value(1) is empty for a row with fewer than two columns, so such a row sorts before rows
    // with text there.
    return sortByCaseInsensitiveForcedOrdering(first.value(1), second.value(1));
}
