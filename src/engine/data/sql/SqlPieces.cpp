/*
 * Splits a statement into code, quoted parts and remarks in one pass from left to right, and
 * builds searches and rewritings on these pieces. kindAt() tells from the first characters what
 * begins, and endOfQuoted() or endOfRemark() finds where it stops; what lies between gathers as
 * code. The pieces are views into the statement, so it must outlive them. Functions that change a
 * statement join the pieces again in order, which keeps the parts they do not touch.
 */
#include "engine/data/sql/SqlPieces.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/RequestInfo.h"
#include "engine/data/sql/SqlText.h"

#include <QRegularExpression>

namespace {

int dbKindOf(const DataSourceInfo *source)
{
    return source ? source->getDbKind() : int(DataSourceInfo::MsSql);
}

SqlPiece::Kind kindAt(QStringView sql, qsizetype at, int dbKind)
{
    const bool isMySql = dbKind == DataSourceInfo::MySql;
    const auto next = [&](qsizetype distance) {
        // Past the end a line end is assumed, so that "--" or "#" as the last characters still
        // begins a remark in MySQL.
        return at + distance < sql.size() ? sql[at + distance] : QChar(u'\n');
    };
    switch (sql[at].unicode()) {
    case u'\'':
        return SqlPiece::Text;
    case u'"':
        return SqlPiece::DoubleQuoted;
    case u'`':
        return SqlPiece::Name;
    case u'[': // with < it begins the key of a new record
        return isMySql || next(1) == u'<' ? SqlPiece::Code : SqlPiece::Name;
    case u'/':
        return next(1) == u'*' ? SqlPiece::Remark : SqlPiece::Code;
    case u'-': // in MySQL 5--1 is 6
        return next(1) == u'-' && (!isMySql || next(2).isSpace()) ? SqlPiece::Remark : SqlPiece::Code;
    case u'#': // with a letter it is the name of a widget
        return isMySql && next(1).isSpace() ? SqlPiece::Remark : SqlPiece::Code;
    default:
        return SqlPiece::Code;
    }
}

// Behind the closing quote; -1: there is none. A doubled one is part of the text.
qsizetype endOfQuoted(QStringView sql, qsizetype start, bool escapes)
{
    // A bracket closes with its counterpart, the other quotes with themselves.
    const QChar quote = sql[start] == u'[' ? QChar(u']') : sql[start];
    for (qsizetype i = start + 1; i < sql.size(); ++i) {
        // The escaped character is skipped, so in MySQL the quote in 'it\'s' does not end the
        // text.
        if (escapes && sql[i] == u'\\')
            ++i;
        else if (sql[i] == quote && i + 1 < sql.size() && sql[i + 1] == quote)
            ++i;
        else if (sql[i] == quote)
            return i + 1;
    }
    return -1;
}

qsizetype endOfRemark(QStringView sql, qsizetype start)
{
    const QStringView end = sql[start] == u'/' ? u"*/" : u"\n";
    const qsizetype found = sql.indexOf(end, start + end.size());
    return found < 0 ? -1 : found + end.size();
}

bool isNameLetter(QChar letter)
{
    return letter.isLetterOrNumber() || QStringView(u"_.#@$").contains(letter);
}

bool beginsWithWords(QStringView sql, const QList<QStringView> &words)
{
    for (const QStringView word : words) {
        while (!sql.isEmpty() && sql.front().isSpace())
            sql = sql.sliced(1);
        if (!sql.startsWith(word, Qt::CaseInsensitive))
            return false;
        sql = sql.sliced(word.size());
        // A word must end here too: "ORDER BY" is not found in "ORDER BYTES".
        if (!sql.isEmpty() && isNameLetter(sql.front()))
            return false;
    }
    return true;
}

} // namespace

QList<SqlPiece> sqlPieces(QStringView sql, int dbKind)
{
    QList<SqlPiece> pieces;
    int depth = 0;
    SqlPiece code{SqlPiece::Code, 0, {}, 0, true};
    const auto endCode = [&](qsizetype end) {
        code.text = sql.sliced(code.start, end - code.start);
        // Two quoted parts side by side leave no empty code piece between them.
        if (!code.text.isEmpty())
            pieces.append(code);
    };
    for (qsizetype i = 0; i < sql.size();) {
        const SqlPiece::Kind kind = kindAt(sql, i, dbKind);
        if (kind == SqlPiece::Code) {
            // Parentheses count in code only; one inside a text or remark does not change the
            // depth.
            depth += (sql[i] == u'(') - (sql[i] == u')');
            ++i;
            continue;
        }
        endCode(i);
        // Backslashes escape only in MySQL, and there not in names between backticks.
        const bool escapes = dbKind == DataSourceInfo::MySql && kind != SqlPiece::Name;
        const qsizetype end = kind == SqlPiece::Remark ? endOfRemark(sql, i) : endOfQuoted(sql, i, escapes);
        // Something unclosed reaches to the end of the statement, which also ends the loop.
        const qsizetype next = end < 0 ? sql.size() : end;
        pieces.append({kind, i, sql.sliced(i, next - i), depth, end >= 0});
        code.start = i = next;
        code.depth = depth;
    }
    endCode(sql.size());
    return pieces;
}

qsizetype findKeyword(QStringView sql, QStringView words, const DataSourceInfo *source)
{
    const QList<QStringView> wanted = words.split(u' ');
    for (const SqlPiece &piece : sqlPieces(sql, dbKindOf(source))) {
        int depth = piece.depth;
        // For pieces other than code the end is 0, so the loop below does not run.
        const qsizetype end = piece.kind == SqlPiece::Code ? piece.start + piece.text.size() : 0;
        for (qsizetype i = piece.start; i < end; ++i) {
            // The letter in front is checked too, so "BORDER BY" does not count as "ORDER BY".
            const bool beginsWord = sql[i].isLetter() && (i == 0 || !isNameLetter(sql[i - 1]));
            // In "SELECT (SELECT a ORDER BY b) ORDER BY c" the first ORDER BY stands at depth 1
            // and is passed over; the second is found.
            if (depth == 0 && beginsWord && beginsWithWords(sql.sliced(i), wanted))
                return i;
            depth += (sql[i] == u'(') - (sql[i] == u')');
        }
    }
    return -1;
}

QString openEnded(const QString &sql, const DataSourceInfo *source)
{
    const QList<SqlPiece> pieces = sqlPieces(sql, dbKindOf(source));
    qsizetype end = sql.size();
    bool isAtEnd = true; // only blanks, semicolons and remarks so far
    // Goes backwards from the end. "SELECT 1; -- x" skips the remark, passes the blank, sets end
    // to 8 at the semicolon and stops at the digit, which leaves "SELECT 1". Of several closing
    // semicolons the leftmost decides.
    for (auto piece = pieces.rbegin(); isAtEnd && piece != pieces.rend(); ++piece) {
        if (piece->kind == SqlPiece::Remark)
            continue;
        isAtEnd = piece->kind == SqlPiece::Code;
        for (qsizetype i = piece->text.size(); isAtEnd && i > 0; --i) {
            if (piece->text[i - 1] == u';')
                end = piece->start + i - 1;
            isAtEnd = piece->text[i - 1] == u';' || piece->text[i - 1].isSpace();
        }
    }
    // The cut also drops the remarks behind the semicolon, so an open one needs no closing here.
    if (end < sql.size())
        return sql.first(end);
    const bool isInRemark = !pieces.isEmpty() && pieces.last().kind == SqlPiece::Remark && !pieces.last().isClosed;
    // Without this, whatever is appended would become part of the open remark.
    return !isInRemark ? sql : sql + (pieces.last().text.startsWith(u'/') ? "*/" : "\n");
}

QString loggedSql(const QString &sql, const DataSourceInfo &source)
{
    // The digit in "t1" stays because a word character stands in front of it, while "12.50"
    // becomes a single "?".
    static const QRegularExpression s_number(R"((?<![\w.])\d+(\.\d+)?\b)");
    QString logged;
    for (const SqlPiece &piece : sqlPieces(sql, source.getDbKind())) {
        // Double quotes may hold a value in MySQL, so their content is hidden in every dialect,
        // even if it is a name.
        const bool isText = piece.kind == SqlPiece::Text || piece.kind == SqlPiece::DoubleQuoted;
        logged += isText ? QStringLiteral("?") : piece.text.toString().replace(s_number, "?");
    }
    return logged;
}

MarkedKey::MarkedKey(const DupulicateField &field, const DataSourceInfo &source) : m_nDbKind(source.getDbKind())
{
    const QString prefix = sqlText(field.prefix, &source);
    const QString value = sqlText(field.fieldValue, &source);
    m_strPlain = prefix + value;
    // The markers go in after sqlText(), which would cut them in two. Prefix "A-" and value "17"
    // give "A-[<17>]", and plain "A-17".
    m_strMarked = prefix + "[<" + value + ">]";
}

QString MarkedKey::replaced(const QString &sql, const QString &with) const
{
    return changed(sql, with, with);
}

QString MarkedKey::unmarked(const QString &sql) const
{
    // Only the markers go: a quoted key keeps its quotes, a bare one stays bare.
    return changed(sql, '\'' + m_strPlain + '\'', m_strPlain);
}

QString MarkedKey::changed(const QString &sql, const QString &quoted, const QString &bare) const
{
    QString result;
    for (const SqlPiece &piece : sqlPieces(sql, m_nDbKind)) {
        const QString text = piece.text.toString();
        // In code the key is replaced wherever it stands, since kindAt() does not take "[<" for
        // the start of a name. Any other piece must be exactly the quoted key; a longer text that
        // merely contains it is kept.
        if (piece.kind == SqlPiece::Code)
            result += QString(text).replace(m_strMarked, bare);
        else
            result += text == '\'' + m_strMarked + '\'' ? quoted : text;
    }
    return result;
}
