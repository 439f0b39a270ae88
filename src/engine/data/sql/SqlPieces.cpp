#include "engine/data/sql/SqlPieces.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/RequestInfo.h"
#include "engine/data/sql/SqlText.h"

#include <QRegularExpression>

namespace {

bool hasEscapes(const DataSourceInfo &source)
{
    return source.getDbKind() == DataSourceInfo::MySql;
}

// Where the text that begins at `start` ends: behind its closing quote. A doubled quote is part of it.
qsizetype endOfText(QStringView sql, qsizetype start, bool escapes)
{
    const QChar quote = sql[start];
    for (qsizetype i = start + 1; i < sql.size(); ++i) {
        if (escapes && sql[i] == u'\\')
            ++i;
        else if (sql[i] == quote && i + 1 < sql.size() && sql[i + 1] == quote)
            ++i;
        else if (sql[i] == quote)
            return i + 1;
    }
    return sql.size();
}

// Remarks may hold a single apostrophe, which begins no text.
qsizetype endOfRemark(QStringView sql, qsizetype start)
{
    const bool isLine = sql.mid(start).startsWith(u"--");
    if (!isLine && !sql.mid(start).startsWith(u"/*"))
        return start;
    const qsizetype end = sql.indexOf(isLine ? u"\n" : u"*/", start + 2);
    return end < 0 ? sql.size() : end + (isLine ? 1 : 2);
}

// Behind the text, the quoted name or the remark that begins at `start`; `start` when none does.
qsizetype endOfQuoted(QStringView sql, qsizetype start, bool escapes)
{
    const QChar first = sql[start];
    if (first == u'\'' || first == u'"')
        return endOfText(sql, start, escapes);
    if (first == u'`' || first == u'[')
        return qMax(start, sql.indexOf(first == u'[' ? u']' : u'`', start + 1) + 1);
    return endOfRemark(sql, start);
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
        if (!sql.isEmpty() && isNameLetter(sql.front()))
            return false;
    }
    return true;
}

} // namespace

QList<SqlPiece> sqlPieces(QStringView sql, bool escapes)
{
    QList<SqlPiece> pieces;
    qsizetype begin = 0;
    for (qsizetype i = 0; i < sql.size();) {
        if (sql[i] != u'\'' && sql[i] != u'"') {
            const qsizetype remark = endOfRemark(sql, i);
            i = remark > i ? remark : i + 1;
            continue;
        }
        if (i > begin)
            pieces.append({sql.mid(begin, i - begin), {}});
        begin = endOfText(sql, i, escapes);
        pieces.append({sql.mid(i, begin - i), sql[i]});
        i = begin;
    }
    if (begin < sql.size())
        pieces.append({sql.mid(begin), {}});
    return pieces;
}

qsizetype findKeyword(QStringView sql, QStringView words, const DataSourceInfo *source)
{
    const QList<QStringView> wanted = words.split(u' ');
    const bool escapes = source && hasEscapes(*source);
    int depth = 0;
    for (qsizetype i = 0; i < sql.size(); i = qMax(i + 1, endOfQuoted(sql, i, escapes))) {
        const bool beginsWord = sql[i].isLetter() && (i == 0 || !isNameLetter(sql[i - 1]));
        if (sql[i] == u'(')
            ++depth;
        else if (sql[i] == u')')
            --depth;
        else if (depth == 0 && beginsWord && beginsWithWords(sql.sliced(i), wanted))
            return i;
    }
    return -1;
}

QString loggedSql(const QString &sql, const DataSourceInfo &source)
{
    static const QRegularExpression s_number(R"((?<![\w.])\d+(\.\d+)?\b)");
    QString logged;
    for (const SqlPiece &piece : sqlPieces(sql, hasEscapes(source)))
        logged += piece.quote.isNull() ? piece.text.toString().replace(s_number, "?") : QStringLiteral("?");
    return logged;
}

MarkedKey::MarkedKey(const DupulicateField &field, const DataSourceInfo &source) : m_bEscapes(hasEscapes(source))
{
    const QString prefix = sqlText(field.prefix, &source);
    const QString value = sqlText(field.fieldValue, &source);
    m_strPlain = prefix + value;
    m_strMarked = prefix + "[<" + value + ">]";
}

QString MarkedKey::replaced(const QString &sql, const QString &with) const
{
    return changed(sql, with, with);
}

QString MarkedKey::unmarked(const QString &sql) const
{
    return changed(sql, '\'' + m_strPlain + '\'', m_strPlain);
}

QString MarkedKey::changed(const QString &sql, const QString &quoted, const QString &bare) const
{
    QString result;
    for (const SqlPiece &piece : sqlPieces(sql, m_bEscapes)) {
        const QString text = piece.text.toString();
        if (piece.quote.isNull())
            result += QString(text).replace(m_strMarked, bare);
        else
            result += text == '\'' + m_strMarked + '\'' ? quoted : text;
    }
    return result;
}
