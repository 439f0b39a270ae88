/*
 * Works out in memory what a form with linked tables should show, and what its database should
 * hold, after each step of a user. `records` is the screen and `stored` the database, joined by
 * names made of table and key. The first table leads: load() shows the record for its new key
 * together with its lists, then follow() brings the further records whose keys stand in its
 * fields. Edits wait in `records` until save() or remove() carries them to `stored`. The takes()
 * methods compare this expectation with what really came about, and adopt what may differ.
 */
#include "SeenForm.h"

#include <algorithm>

SeenForm::SeenForm(const QList<SeenTable> &tables, bool numbersItself, const Stored &stored)
    : records(tables.size()), stored(stored), m_tables(tables), m_bNumbersItself(numbersItself)
{
    // begin() leaves grids out, so they are filled here. Their key stays empty, which gives a
    // table ITEM the name "ITEM " with its space.
    begin();
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::Grid)
            records[i] = {"", stored.value(nameOf(i)), true};
    }
}

QStringList SeenForm::blank(qsizetype table) const
{
    const bool isRecord = m_tables[table].part == SeenTable::First || m_tables[table].part == SeenTable::Further;
    return isRecord ? QStringList(m_tables[table].fields.size(), "") : QStringList();
}

void SeenForm::type(const QString &field, const QString &text)
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        const SeenTable &table = m_tables[i];
        QStringList &values = records[i].values;
        if (table.part == SeenTable::First && table.keys.contains(field)) {
            if (const QString key = withKey(field, text); key != records[i].key)
                load(key);
        } else if (table.fields.contains(field)) {
            values[table.fields.indexOf(field)] = text;
            follow(false);
        } else if (table.fields.contains(field.section(' ', 0, 0))) {
            // Rows count from 0: "ITEM 2" in an empty list makes three values, the first two
            // empty.
            const int row = field.section(' ', 1).toInt();
            values.resize(qMax(values.size(), row + 1));
            values[row] = text;
        }
    }
}

QString SeenForm::withKey(const QString &field, const QString &text) const
{
    QStringList keys = records[0].key.split('/');
    keys.resize(m_tables[0].keys.size());
    keys[m_tables[0].keys.indexOf(field)] = text;
    return keys.join('/');
}

void SeenForm::typeUnread(const QString &field, const QString &text)
{
    if (m_tables[0].keys.contains(field)) {
        // No load() here: whether the key is stored is unknown, so values and flags stay as they
        // are.
        setKey(withKey(field, text));
        return;
    }
    records[0].values[m_tables[0].fields.indexOf(field)] = text;
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].source == field)
            records[i] = {text, records[i].values, false, true};
    }
}

// What was typed into a new record goes along to another key, as long as nothing is stored there.
void SeenForm::load(const QString &key)
{
    isUnconfirmed = false;
    const bool isFound = stored.contains(m_tables[0].name + ' ' + key);
    const bool isOther = isFound || records[0].isStored;
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Rows)
            show(i, key, isOther);
    }
    follow(isOther);
}

void SeenForm::show(qsizetype table, const QString &key, bool isOther)
{
    SeenRecord &record = records[table];
    record.key = key;
    const bool isFound = stored.contains(nameOf(table));
    // `record.isStored` still tells of what showed before. So the values of a stored record or
    // list do not stay behind under a new key.
    if (isFound || isOther || record.isStored)
        record.values = stored.value(nameOf(table), blank(table));
    record.isStored = isFound;
    record.isUnread = false;
}

void SeenForm::follow(bool isOther)
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part != SeenTable::Further)
            continue;
        const QString key = records[0].values[m_tables[0].fields.indexOf(m_tables[i].source)];
        if (isOther || key != records[i].key)
            show(i, key, isOther);
    }
}

// By the last field of the key, unless that is empty. The others stay.
void SeenForm::move(int step)
{
    if (lacksKey()) {
        if (m_bNumbersItself)
            findNumber(stored);
        return;
    }
    const QString name = nameOf(0);
    const QString table = m_tables[0].name + ' ';
    // For "NOTE a/7" this is "NOTE a/". A key of one field has no slash: lastIndexOf() gives -1,
    // and the group is "NOTE ".
    const QString group = table + records[0].key.first(records[0].key.lastIndexOf('/') + 1);
    QString found;
    for (const QString &other : stored.keys()) {
        if (!other.startsWith(group) || (step > 0 ? other <= name : other >= name))
            continue;
        // Keeps the nearest name: the smallest one above for a step forward, the largest one below
        // for a step back. From a/7, with a/3, a/5 and a/9 stored, a step back finds a/3, then
        // a/5.
        if (found.isEmpty() || (step > 0) == (other < found))
            found = other;
    }
    if (!found.isEmpty())
        load(found.sliced(table.size()));
}

void SeenForm::begin()
{
    isUnconfirmed = false;
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        // Two key fields give the key "/", a single one gives "". Grids keep their rows and edits.
        if (m_tables[i].part != SeenTable::Grid)
            records[i] = {QStringList(m_tables[i].keys.size(), "").join('/'), blank(i)};
    }
    beginNext();
}

QString SeenForm::nextNumber() const
{
    int last = 0;
    for (const QString &name : stored.keys()) {
        // With "NOTE 3" and "NOTE 7" the next number is 8, without any it is 1.
        if (name.startsWith(m_tables[0].name + ' '))
            last = qMax(last, name.section(' ', 1).toInt());
    }
    return QString::number(last + 1);
}

void SeenForm::beginNext()
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Rows)
            records[i].isStored = false;
    }
    if (m_bNumbersItself)
        setKey(nextNumber());
}

void SeenForm::setKey(const QString &key)
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Rows)
            records[i].key = key;
    }
}

bool SeenForm::isNewKey(const QString &field) const
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (i == 0 ? m_tables[i].keys.contains(field) : m_tables[i].source == field)
            return !records[i].isStored;
    }
    return false;
}

bool SeenForm::lacksKey() const
{
    return records[0].key.split('/').contains("");
}

// Nobody may write over what he has not seen.
SeenForm::Refusal SeenForm::refusal() const
{
    if (lacksKey() && !m_bNumbersItself)
        return Sure;
    Refusal refusal = None;
    for (qsizetype i = 0; i < records.size(); ++i) {
        const SeenRecord &record = records[i];
        const bool isTaken = !record.isStored && stored.contains(nameOf(i));
        if (isTaken && m_bNumbersItself)
            continue; // it gets another number
        // An unconfirmed record may be the user's own from an earlier save, and save() passes over
        // a blank unread one. So neither makes the refusal sure, but the loop goes on, as a later
        // record still can.
        if (isTaken && !isUnconfirmed && (!record.isUnread || !record.isBlank()))
            return Sure;
        if (isTaken || (record.isUnread && !record.isBlank()))
            refusal = Possible;
    }
    return refusal;
}

void SeenForm::findNumber(const Stored &present)
{
    if (lacksKey())
        setKey(nextNumber());
    // Equal values alone do not prove that an earlier save stored this record. If 7 is the highest
    // number in `stored` and `present` has an 8, the save went to a new number, so 7 is not its
    // own.
    const bool mayBeOwn = isUnconfirmed && stored.value(nameOf(0)) == records[0].values; // only the save tells
    const bool isOwn = mayBeOwn && !present.contains(m_tables[0].name + ' ' + nextNumber());
    // With 3 and 4 taken, 3 becomes 5. A record known to be stored keeps its number.
    while (m_bNumbersItself && !isOwn && !records[0].isStored && stored.contains(nameOf(0)))
        setKey(QString::number(records[0].key.toInt() + 1));
}

void SeenForm::save()
{
    isUnconfirmed = false;
    for (qsizetype i = 0; i < records.size(); ++i) {
        SeenRecord &record = records[i];
        // A blank record that was never read must not wipe out what is stored, and a blank one
        // without a key has nothing to save.
        if (record.isBlank() && (record.isUnread || record.key.isEmpty()))
            continue;
        stored[nameOf(i)] = record.values;
        if (record.values.isEmpty())
            stored.remove(nameOf(i));
        record.isStored = true;
        record.isUnread = false;
    }
}

void SeenForm::remove()
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        if (m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Rows)
            stored.remove(nameOf(i));
        else if (m_tables[i].part == SeenTable::Grid)
            stored[nameOf(i)] = records[i].values;
    }
    // Must come last: begin() clears the keys that make up the names above, and counts the next
    // number from what is left.
    begin();
}

void SeenForm::readRows(const Stored &present)
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::Rows)
            records[i] = {records[i].key, present.value(nameOf(i)), present.contains(nameOf(i))};
    }
}

bool SeenForm::hasRows() const
{
    return m_tables.last().part == SeenTable::Rows && !records.last().values.isEmpty();
}

void SeenForm::cutRow()
{
    records.last().values.removeFirst();
}

bool SeenForm::agreesWith(const QList<SeenRecord> &shown) const
{
    // The == of records ignores these two flags, so they are compared here, without keys and
    // values.
    return std::ranges::equal(records, shown, [](const SeenRecord &own, const SeenRecord &other) {
        return own.isStored == other.isStored && own.isUnread == other.isUnread;
    });
}

bool SeenForm::takes(const QList<SeenRecord> &shown, bool isIncomplete)
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        SeenRecord &record = records[i];
        if (!isIncomplete || m_tables[i].part == SeenTable::Grid) {
            if (record != shown[i])
                return false;
        } else if (i == 0) {
            // The form may not have received its number yet. Its empty key is then taken over, and
            // findNumber() can fill it later.
            const bool lacksNumber = m_bNumbersItself && shown[i].key.isEmpty() && !record.isStored;
            if (record.values != shown[i].values || (record.key != shown[i].key && !lacksNumber))
                return false;
            record.key = shown[i].key;
        } else if (record != shown[i] || !stored.contains(nameOf(i))) {
            if (record != shown[i] && !shown[i].isBlank())
                return false;
            // Also reached when both agree but nothing is stored under the name: the record then
            // counts as new, and the form tells whether it is unread.
            record = {shown[i].key, shown[i].values, false, shown[i].isUnread};
        }
    }
    return true;
}

void SeenForm::takes(const Stored &newStored)
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        if (newStored.contains(nameOf(i)) && !stored.contains(nameOf(i)))
            records[i].isStored = true;
    }
    // Once set, the doubt lasts until load(), begin() or save() clears it. The comparison needs
    // the old `stored`.
    isUnconfirmed = isUnconfirmed || stored != newStored;
    stored = newStored;
}
