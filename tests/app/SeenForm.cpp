#include "SeenForm.h"

#include <algorithm>

SeenForm::SeenForm(const QList<SeenTable> &tables, bool numbersItself, const Stored &stored)
    : records(tables.size()), stored(stored), m_tables(tables), m_bNumbersItself(numbersItself)
{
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
    const QString key = withKey(field, text);
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Rows)
            records[i].key = key;
    }
}

// What was typed into a new record goes along to another key, as long as nothing is stored there.
void SeenForm::load(const QString &key)
{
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
    if (lacksKey())
        return;
    const QString name = nameOf(0);
    const QString table = m_tables[0].name + ' ';
    const QString group = table + records[0].key.first(records[0].key.lastIndexOf('/') + 1);
    QString found;
    for (const QString &other : stored.keys()) {
        if (!other.startsWith(group) || (step > 0 ? other <= name : other >= name))
            continue;
        if (found.isEmpty() || (step > 0) == (other < found))
            found = other;
    }
    if (!found.isEmpty())
        load(found.sliced(table.size()));
}

void SeenForm::begin()
{
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part != SeenTable::Grid)
            records[i] = {QStringList(m_tables[i].keys.size(), "").join('/'), blank(i)};
    }
    beginNext();
}

void SeenForm::beginNext()
{
    int last = 0;
    for (const QString &name : stored.keys()) {
        if (name.startsWith(m_tables[0].name + ' '))
            last = qMax(last, name.section(' ', 1).toInt());
    }
    for (qsizetype i = 0; i < m_tables.size(); ++i) {
        if (m_tables[i].part != SeenTable::First && m_tables[i].part != SeenTable::Rows)
            continue;
        if (m_bNumbersItself)
            records[i].key = QString::number(last + 1);
        records[i].isStored = false;
    }
}

bool SeenForm::lacksKey() const
{
    return records[0].key.split('/').contains("");
}

// Nobody may write over what he has not seen.
bool SeenForm::canSave() const
{
    if (lacksKey())
        return false;
    for (qsizetype i = 0; i < records.size(); ++i) {
        const SeenRecord &record = records[i];
        if (record.isUnread ? !record.isBlank() : !record.isStored && stored.contains(nameOf(i)))
            return false;
    }
    return true;
}

void SeenForm::save()
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        SeenRecord &record = records[i];
        const bool isRecord = m_tables[i].part == SeenTable::First || m_tables[i].part == SeenTable::Further;
        if (record.isUnread || (isRecord ? record.key.isEmpty() : record.isBlank()))
            continue;
        stored[nameOf(i)] = record.values;
        record.isStored = true;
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
    begin();
}

bool SeenForm::takes(const QList<SeenRecord> &shown, bool hasFailed)
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        if (records[i] == shown[i])
            continue;
        if (!hasFailed || i == 0 || !shown[i].isBlank())
            return false;
        records[i] = {shown[i].key, shown[i].values, false, true};
    }
    return true;
}

void SeenForm::takes(const Stored &newStored)
{
    for (qsizetype i = 0; i < records.size(); ++i) {
        if (newStored.contains(nameOf(i)) && !stored.contains(nameOf(i)))
            records[i].isStored = true;
    }
    stored = newStored;
}
