/*
 * Translates a neutral statement in two steps. First doMakeQuery() goes through the keyword table
 * and puts the word of the wanted dialect in place of each token. Then convOwnerInfo() replaces
 * the owner marks, using the list set beforehand and the owner that doMakeQuery() has just stored.
 * So setOwnerList() has to come before the translation if marks with an index are to find their
 * owners.
 */
#include "engine/data/sql/QueryStart.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlPieces.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <array>

namespace {

const QString g_ownerMark = QStringLiteral("#DB오너");

struct Keyword
{
    const char *token;
    std::array<const char *, 3> words; // MS SQL, MySQL, SQLite; nullptr: the token without its first and last character
};

// Value-initialised, so all three entries are nullptr and each dialect takes the token's inner
// text.
constexpr std::array<const char *, 3> s_plain{};

// A word that a later row would find in the text of an earlier one counts too, so the order matters.
const Keyword s_keywords[] = {
    {"[CASE]", s_plain},
    {"[WHEN]", s_plain},
    {"[ELSE]", s_plain},
    {"[THEN]", s_plain},
    {"[END]", s_plain},
    {"[UNION]", s_plain},
    {"[CONVERT]", s_plain},
    {"[SYSDATE]", {"GETDATE ()", "CURRENT_TIMESTAMP", "DATETIME (STRFTIME('%s','now'), 'unixepoch', 'localtime')"}},
    {"[ISNULL]", {"isnull", "isnull", "IFNULL"}},
    {"[STR]", s_plain},
    {"[SUBSTR]", {"SUBSTRING", "SUBSTRING", "SUBSTR"}},
    {"[LEFT]", s_plain},
    {"[RIGHT]", s_plain},
    {"[EXEC]", s_plain},
    {"[||]", {"+", "+", "+"}},
    {"[=*]", s_plain},
    {"[RAND]", {"RAND", "RAND", "RANDOM"}},
    {"[BIT]", s_plain},
    {"[INT]", s_plain},
    {"[FLOAT]", s_plain},
    {"[DECIMAL]", s_plain},
    {"[DATE]", {"DATETIME", "DATETIME", "DATETIME"}},
    {"[CHAR]", s_plain},
    {"[VARCHAR2]", s_plain},
    {"[TEXT]", s_plain},
    {"[BINARY]", s_plain},
    {"[VARBINARY]", s_plain},
    {"[IMAGE]", s_plain},
    {"?0?", s_plain},
    {"?100?", s_plain},
    {"?101?", s_plain},
    {"?102?", s_plain},
    {"?103?", s_plain},
    {"?104?", s_plain},
    {"?105?", s_plain},
    {"?106?", s_plain},
    {"?107?", s_plain},
    {"?108?", s_plain},
    {"?9?", s_plain},
    {"?109?", s_plain},
    {"?110?", s_plain},
    {"?111?", s_plain},
    {"?112?", s_plain},
    {"?13?", s_plain},
    {"?113?", s_plain},
    {"?114?", s_plain},
    {"?120?", s_plain},
    {"?121?", s_plain},
    {"[SYSOBJECTS]", s_plain},
    {"[SYSCOLUMNS]", s_plain},
    {"[NAME]", s_plain},
    {"[ID]", s_plain},
    {"[CRDATE]", s_plain},
    {"[XTYPE]", s_plain},
    {"[TYPE]", s_plain},
    {"[REFDATE]", s_plain},
    {"['P']", s_plain},
    {"['S']", s_plain},
    {"['TR']", s_plain},
    {"['U']", s_plain},
    {"['V']", s_plain},
    {"[DATEDIFF]", s_plain},
    {"[DATEADD]", s_plain},
    {"[HOSTNAME]", {"HOST_NAME()", "HOST_NAME()", "HOST_NAME()"}},
    {"[LEN]", s_plain},
    {"[CONCAT]", {"+", "+", "+"}},
};

// Inside a quoted text the word is text too: its quotes must not end the one around it.
QString replacedInTexts(const QString &sql, const QString &token, const QString &word, int dbKind)
{
    // Only a word that brings quotes of its own needs this pass. For a token such as ['P'] the
    // quotes are already in the statement, and the plain replace in doMakeQuery() covers the rest.
    if (!word.contains(u'\'') || token.contains(u'\''))
        return sql;
    QString result;
    for (const SqlPiece &piece : sqlPieces(sql, dbKind)) {
        const QString text = piece.text.toString();
        // For SQLite, 'at [SYSDATE]' gets ''now'' with doubled quotes and so remains one text.
        result +=
            piece.kind == SqlPiece::Text ? QString(text).replace(token, QString(word).replace(u'\'', "''")) : text;
    }
    return result;
}

} // namespace

QString QueryStart::doMakeQuery(const QString &sql, int dbKind, const QString &owner)
{
    if (sql.isEmpty())
        return sql;
    m_strOwner = owner;
    // The position in this list is also the index into Keyword::words, so both must keep the same
    // order.
    const QList<int> kinds{DataSourceInfo::MsSql, DataSourceInfo::MySql, DataSourceInfo::Sqlite};
    const qsizetype dialect = kinds.indexOf(dbKind);
    if (dialect < 0)
        return "";
    QString result = sql;
    for (const Keyword &keyword : s_keywords) {
        const QString token = QString::fromUtf8(keyword.token);
        if (!result.contains(token))
            continue;
        const char *special = keyword.words[size_t(dialect)];
        // "[CASE]" has 6 characters, so mid(1, 4) gives "CASE"; in the same way "?112?" gives
        // "112".
        const QString word = special ? QString::fromUtf8(special) : token.mid(1, token.size() - 2);
        // Texts come first: afterwards the tokens left are those in code, names and remarks, where
        // the word goes in unchanged.
        result = replacedInTexts(result, token, word, dbKind).replace(token, word);
    }
    // Owners go in last, so that brackets in an owner are not searched for keywords.
    return convOwnerInfo(result);
}

QString QueryStart::convOwnerInfo(const QString &sql) const
{
    // Both spellings become one mark, and the loop has to look for a single one.
    QString rest = QString(sql).replace(QLatin1String("_OWNER_"), g_ownerMark);
    QString result;
    // Each round takes one mark off the front of rest. Inserted owners go to result, which is not
    // searched again, so an owner that contained the mark could not keep the loop running.
    for (qsizetype mark; (mark = rest.indexOf(g_ownerMark)) >= 0;) {
        result += rest.left(mark);
        rest = StringLib::trimAll(rest.mid(mark + g_ownerMark.size()));
        QString owner = m_strOwner;
        const qsizetype close = rest.indexOf(u')');
        // An index has no quote: taking one away would turn the texts behind it into SQL.
        const QStringView index = QStringView(rest).left(close);
        // With "()" close is 1: there is no index, the parentheses stay and the own owner is used.
        // The same holds if no parenthesis closes.
        if (rest.startsWith(u'(') && close > 1 && !index.contains(u'\'') && !index.contains(u'"')) {
            // Counting starts at 0: with the owners "a." and "b.", "_OWNER_(1)ORDERS" becomes
            // "b.ORDERS". A negative index counts as 0, and one past the end of the list gives the
            // own owner.
            owner = m_ownerList.value(qMax(0, Kiss::toInt32(rest.mid(1, close - 1))), m_strOwner);
            rest.remove(0, close + 1);
        }
        result += owner;
    }
    return result + rest;
}
