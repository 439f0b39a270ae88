#pragma once

#include <QList>
#include <QMap>
#include <QStringList>

// A table that a form shows. The widgets have the names of their columns.
struct SeenTable
{
    enum Part {
        First,   // the record by which the form moves
        Rows,    // a list of all rows with the key of the first record
        Further, // a record whose key stands in a field of the first one
        Grid,    // all rows of the table, whatever record shows
    };

    Part part;
    QString name;
    QStringList keys;
    QStringList fields;
    QString source{}; // of a further record: the field with its key

    bool isRecord() const { return part == First || part == Further; }
};

// A record, or the rows of a list or grid together.
struct SeenRecord
{
    QString key; // "a/7" when it has two fields
    QStringList values;
    bool isStored = false; // as far as the user knows; else it is new
    bool isUnread = false; // a failure has kept the stored values away

    bool isBlank() const { return values.join("").isEmpty(); }
    bool operator==(const SeenRecord &other) const { return key == other.key && values == other.values; }
};

// What a form shows, and what its database holds, as a user expects it after each of his steps.
class SeenForm
{
public:
    using Stored = QMap<QString, QStringList>; // values by table and key, such as "NOTE 7"

    SeenForm(const QList<SeenTable> &tables, bool numbersItself, const Stored &stored);

    void type(const QString &field, const QString &text);       // in a list "ITEM 3"
    bool isNewKey(const QString &field) const;                  // names a record that is new
    void typeUnread(const QString &field, const QString &text); // a key, of which nobody knows whether it is stored
    void move(int step);
    void begin();
    // Before a save, when it is missing or belongs to another record. `present`: what the save has left.
    void findNumber(const Stored &present);
    void save();
    void beginNext(); // after a save: the values stay for the record with the next number
    void remove();
    void readRows(const Stored &present); // which a failed deletion has left
    bool hasRows() const;
    void cutRow();         // the first one
    bool lacksKey() const; // of the first record
    enum Refusal { None, Possible, Sure };
    Refusal refusal() const; // of a save

    // The form shows what was expected. When an answer has not come, it may lack the new number, a list or a further
    // record; what was entered there may then be refused.
    bool takes(const QList<SeenRecord> &shown, bool isIncomplete);
    void takes(const Stored &stored);
    bool agreesWith(const QList<SeenRecord> &shown) const; // what is new, and what has not come

    QList<SeenRecord> records; // one for each table
    Stored stored;
    bool isUnconfirmed = false; // nobody knows whether the record that shows is stored

private:
    QString nameOf(qsizetype table) const { return m_tables[table].name + ' ' + records[table].key; }
    QStringList blank(qsizetype table) const;
    QString nextNumber() const;
    void setKey(const QString &key); // without a look at what is stored
    QString withKey(const QString &field, const QString &text) const;
    void load(const QString &key);
    void show(qsizetype table, const QString &key, bool isOther);
    void follow(bool isOther);

    QList<SeenTable> m_tables;
    bool m_bNumbersItself;
};
