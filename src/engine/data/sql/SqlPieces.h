#pragma once

#include <QList>
#include <QString>

class DataSourceInfo;
struct DupulicateField;

// A quoted text of a statement, with its quotes, or what stands between two of them.
struct SqlPiece
{
    QStringView text;
    QChar quote; // ' or ", null between texts
};

// All pieces in order: joined they are the statement again. `escapes`: a backslash in a text keeps what follows, as
// MySQL has it.
QList<SqlPiece> sqlPieces(QStringView sql, bool escapes);

// Where these whole words, such as "ORDER BY", first stand outside quotes, brackets, parentheses and remarks; -1: nowhere.
// Their case and the space between them do not count. The source, if there is one, tells whether backslashes escape.
qsizetype findKeyword(QStringView sql, QStringView words, const DataSourceInfo *source);

// A statement for the log. Values may be secret, so each text and each number becomes "?".
QString loggedSql(const QString &sql, const DataSourceInfo &source);

// The key of a new record, which stands between the markers [< and >]: see DupulicateField. What looks alike inside
// another text stays.
class MarkedKey
{
public:
    MarkedKey(const DupulicateField &field, const DataSourceInfo &source);

    QString replaced(const QString &sql, const QString &with) const; // together with its quotes
    QString unmarked(const QString &sql) const;

private:
    QString changed(const QString &sql, const QString &quoted, const QString &bare) const;

    bool m_bEscapes;
    QString m_strPlain; // as the statement has it without markers
    QString m_strMarked;
};
