#pragma once

#include <QList>
#include <QString>

class DataSourceInfo;
struct DupulicateField;

// The one place that knows where texts, names and remarks of SQL begin and end. Whoever looks for something in a
// statement asks here.
struct SqlPiece
{
    enum Kind {
        Code,         // all that follows none of the others
        Text,         // in single quotes
        DoubleQuoted, // a name, and in MySQL a text
        Name,         // in [] or ``
        Remark,
    };

    Kind kind;
    qsizetype start; // in the statement
    QStringView text;
    int depth;     // how many parentheses are open in front of it
    bool isClosed; // false: the statement ends in the middle of this text, name or remark
};

// All pieces in order: joined they are the statement again.
QList<SqlPiece> sqlPieces(QStringView sql, int dbKind);

// Where these whole words, such as "ORDER BY", first stand in code and outside of parentheses; -1: nowhere. Their case and
// the space between them do not count. Without source, the special rules of MySQL do not hold.
qsizetype findKeyword(QStringView sql, QStringView words, const DataSourceInfo *source);

// The statement so that more can follow: without semicolon, and not in the middle of a remark.
QString openEnded(const QString &sql, const DataSourceInfo *source);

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

    int m_nDbKind;
    QString m_strPlain; // as the statement has it without markers
    QString m_strMarked;
};
