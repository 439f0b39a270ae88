#pragma once

#include "engine/data/database/DataSourceInfo.h"

#include <QVariantList>

#include <optional>

class CAtom;
class DBMaster;
class WordSplit;
struct SqlPiece;

// A column that an UPDATE leaves as it is, where it would get the value of that variable; null: any value.
struct KeptColumn
{
    QString name;
    QString variable;
};

// The row for which a statement is built; -1 and no data outside of scrolls.
struct QueryRow
{
    int rowIndex = -1;
    const QVariantList *realDataList = nullptr;
    bool isDeleteMode = false; // all rows that belong to the record
    bool isUpdateSerialNum = false;
    QList<KeptColumn> keptColumns{};
    const CAtom *asker = nullptr;          // stands in the row, when there is no data
    const QVariantList *keyList = nullptr; // the row with the key that finds it; nullptr: the same data
    bool isRecord = false;                 // what the form shows as it was loaded goes back as the database gave it
};

// Finds the values of a form under the names that its statements have for them, and writes them into the statements.
//
// #NAME and ?NAME? stand for a widget, a script variable or a global value of the app, #LIST.NAME for a column of a
// list, 전역정보.NAME for a global value alone.
class QueryValues
{
public:
    struct Value
    {
        QString text;
        bool isWord = false;       // part of the statement itself, such as NULL
        QString newKeyPrefix{};    // of a key that the database may raise; null: it is none
        bool isTextColumn = false; // of a widget whose column holds texts
    };

    // `newKey`: the input with the key of the new record, when the database may raise it.
    QueryValues(DBMaster *master, int dbKind, const QueryRow &row, CAtom *newKey = nullptr);

    // A condition keeps the names of lists' columns, for the turn over the whole statement.
    std::optional<Value> find(const QString &variable, bool isWhere) const; // nothing: nobody has that name
    // Each value is sealed. In place of one without text stands NULL.
    QString exchange(const QString &sql, bool isWhere);

private:
    std::optional<Value> ofColumn(const QString &name, bool isWhere) const;
    std::optional<Value> ofScript(const QString &name) const;
    Value ofWidget(const CAtom &atom, bool isRelation) const;
    Value ofRow(const CAtom &atom, const QString &name, bool isWhere) const;
    Value ofField(const CAtom &atom, const QString &text) const; // as the column of that widget takes it
    bool sendsFiles() const;

    std::optional<Value> nextValue(WordSplit &words, const QString &word, bool isWhere) const;
    QString quotedText(const SqlPiece &piece, bool isWhere);
    QString written(const Value &value, bool isInText);

    DBMaster *m_pMaster;
    DataSourceInfo m_source; // a database of the kind for which the statement is
    const QueryRow m_row;
    CAtom *m_pNewKey;
};
