#include "widgets/scroll/rows/RowBuffer.h"

#include "foundation/values/Kiss.h"

#include <algorithm>

const CellExtras &ScrollRow::extrasAt(int column) const
{
    static const CellExtras none;
    const auto found = extras.constFind(column);
    return found == extras.cend() ? none : *found;
}

bool ScrollRow::isEmpty() const
{
    return std::ranges::all_of(values, &QString::isEmpty) &&
           std::ranges::all_of(extras, &QByteArray::isEmpty, &CellExtras::file);
}

bool ScrollRow::hasValue(int column) const
{
    return !text(column).isEmpty() || !extrasAt(column).bytes().isEmpty();
}

void ScrollRow::changeFlag(bool hasValue, bool isSaved, bool isComputed)
{
    if (real.letter == RowFlag::Deleted && hasValue && !isComputed) // a save found it incomplete: the row is new again
        setLetter(RowFlag::New);
    for (RowFlag *flag : {&shown, &real}) {
        RowFlag::Letter &letter = flag->letter;
        if (!isComputed && hasValue && (letter == RowFlag::New || letter == RowFlag::Prepared))
            letter = RowFlag::Inserted;
        else if (isSaved && letter == RowFlag::Unchanged)
            letter = RowFlag::Changed;
        else if (!isComputed && isSaved && letter == RowFlag::Inserted && isEmpty())
            letter = RowFlag::New;
    }
}

void ScrollRow::markPrepared()
{
    for (RowFlag *flag : {&shown, &real}) {
        if (flag->letter == RowFlag::New)
            flag->letter = RowFlag::Prepared;
    }
}

void ScrollRow::dropRecords()
{
    for (CellExtras &cell : extras)
        cell.record = nullptr;
}

int RowBuffer::find(qint64 id) const
{
    const auto found = std::ranges::find(m_rows, id, &ScrollRow::id);
    return found == m_rows.end() ? -1 : int(found - m_rows.begin());
}

int RowBuffer::storedCount() const
{
    return int(std::ranges::count_if(m_rows, &RowFlag::isLoaded, &ScrollRow::real) + std::ssize(m_deleted));
}

int RowBuffer::getLastSerialNumber() const
{
    int last = m_rows.empty() ? 0 : Kiss::toInt32(m_rows.back().shown.serial);
    for (const ScrollRow &row : m_deleted)
        last = qMax(last, Kiss::toInt32(row.shown.serial));
    return last;
}

int RowBuffer::checkScrollFlag() const
{
    for (int row = size() - 1; row >= 0; --row) {
        if (at(row)->shown.letter != RowFlag::New)
            return row + 1;
    }
    return -1;
}

ScrollRow &RowBuffer::insert(int row, qint64 serial)
{
    m_nLargestSerial = qMax(serial, m_nLargestSerial + 1);
    ScrollRow &made = *m_rows.emplace(m_rows.begin() + qBound(0, row, size()));
    made.id = ++m_nLastId;
    made.setFlag({RowFlag::New, QString::number(serial)});
    if (m_nLargestSerial != serial)
        made.real.serial = QString::number(m_nLargestSerial);
    return made;
}

void RowBuffer::setLoaded(int row, const QString &serial)
{
    if (!at(row))
        return;
    at(row)->setFlag({RowFlag::Unchanged, serial});
    at(row)->stored = at(row)->values;
    m_nLargestSerial = qMax<qint64>(m_nLargestSerial, Kiss::toInt32(serial));
}

QSet<qint64> RowBuffer::storedSerials() const
{
    QSet<qint64> stored;
    for (const ScrollRow &row : m_deleted)
        stored.insert(row.real.serial.toLongLong());
    for (const ScrollRow &row : m_rows) {
        if (row.real.isLoaded())
            stored.insert(row.real.serial.toLongLong());
    }
    return stored;
}

void RowBuffer::separateSerials(qint64 unseen)
{
    if (std::ranges::all_of(m_rows, &RowFlag::isLoaded, &ScrollRow::real))
        return;
    const QSet<qint64> stored = storedSerials();
    const auto collides = [&](const RowFlag &flag) {
        const qint64 serial = flag.serial.toLongLong();
        return !flag.isLoaded() && (serial <= unseen || stored.contains(serial));
    };
    qint64 serial = qMin<qint64>(stored.isEmpty() ? unseen : qMax(unseen, *std::ranges::max_element(stored)), INT_MAX);
    if (std::ranges::any_of(m_rows, collides, &ScrollRow::real)) {
        for (ScrollRow &row : m_rows) {
            if (!row.real.isLoaded())
                row.real.serial = QString::number(++serial);
        }
    }
    m_nLargestSerial = qMax(m_nLargestSerial, serial);
}

void RowBuffer::remove(int row, bool isWritten)
{
    ScrollRow *leaving = at(row);
    if (!leaving)
        return;
    if (leaving->real.isLoaded() || isWritten) {
        leaving->shown.letter = leaving->real.letter = RowFlag::Deleted;
        m_deleted.push_back(std::move(*leaving));
    }
    m_rows.erase(m_rows.begin() + row);
}

void RowBuffer::findAgain(const QStringList &serials, bool isRenumbered)
{
    const auto isStored = [stored = storedSerials()](const QString &serial) { return stored.contains(serial.toInt()); };
    if (serials.size() == storedCount() && std::ranges::all_of(serials, isStored))
        return; // the save has done nothing

    std::vector<ScrollRow *> rows;
    for (ScrollRow &row : m_rows) {
        if (row.real.isLoaded() || row.real.letter == RowFlag::Inserted)
            rows.push_back(&row);
    }
    for (ScrollRow &row : m_deleted)
        rows.push_back(&row);
    QStringList left = serials;
    const bool hasOrder = isRenumbered && serials.size() <= std::ssize(rows); // else there may be rows that don't show
    for (ScrollRow *row : rows) {
        const bool isThere = hasOrder ? !left.isEmpty() : left.removeOne(row->real.serial);
        if (!isThere && !isRenumbered)
            continue; // a filter may leave it out
        if (hasOrder && isThere)
            row->real.serial = left.takeFirst();
        if (row->real.letter == RowFlag::Deleted) {
            row->setLetter(isThere ? RowFlag::Deleted : RowFlag::New);
            continue;
        }
        if (isThere != row->real.isLoaded())
            row->stored = isThere ? row->values : QStringList();
        row->setLetter(isThere ? RowFlag::Changed : RowFlag::Inserted); // its place may hold the values of another one
    }
    std::erase_if(m_deleted, &ScrollRow::isNew);
}

void RowBuffer::renumber(int first, int builtContent, bool movesSerials)
{
    for (int i = qMax(first, 0); i <= builtContent && i < size(); ++i) {
        ScrollRow &row = *at(i);
        row.shown.serial = QString::number(i + 1);
        if (row.shown.letter == RowFlag::Unchanged || i < builtContent)
            row.shown.letter = RowFlag::Changed;
        if (movesSerials && row.real.letter == RowFlag::Unchanged)
            row.real.letter = RowFlag::Changed;
    }
}

void RowBuffer::renumberAll(int first, int builtContent)
{
    bool hasMark = false;
    for (int i = first; i < size(); ++i) {
        RowFlag &flag = at(i)->shown;
        if (flag.letter == RowFlag::Unchanged || i < builtContent - 1)
            flag.letter = RowFlag::Changed;
        if ((flag.letter == RowFlag::New || flag.letter == RowFlag::Deleted) && !std::exchange(hasMark, true))
            flag.letter = RowFlag::Deleted;
        flag.serial = QString::number(i + 1);
    }
}

void RowBuffer::renumberEmptyRows(int first)
{
    for (int i = first; i < size() && at(i)->values.isEmpty(); ++i) {
        RowFlag &flag = at(i)->shown;
        if (const ScrollRow *next = at(i + 1)) {
            const bool isNew = flag.letter == RowFlag::New || next->shown.letter == RowFlag::New ||
                               next->shown.letter == RowFlag::Inserted;
            flag = {isNew ? RowFlag::New : RowFlag::Changed, next->shown.serial};
        } else if (flag.letter == RowFlag::New) {
            flag.serial = QString::number(Kiss::toInt32(flag.serial) + qint64(1));
        }
    }
}

void RowBuffer::truncate(int count)
{
    m_rows.erase(m_rows.begin() + qBound(0, count, size()), m_rows.end());
}

void RowBuffer::dropUnusedRows(int kept)
{
    while (size() > kept && m_rows.back().isUnused()) {
        if (m_rows.back().real.serial.toLongLong() == m_nLargestSerial)
            --m_nLargestSerial;
        m_rows.pop_back();
    }
}

std::vector<ScrollRow> RowBuffer::takeAll()
{
    m_deleted.clear();
    m_nLargestSerial = 0;
    return std::exchange(m_rows, {});
}
