#include "engine/data/sql/SqlText.h"

#include "engine/data/database/DataSourceInfo.h"

#include <QRegularExpression>

namespace {

// Sealed letters lie in the last plane of Unicode, which nobody writes: each takes two of them, as all letters there.
constexpr char16_t firstHigh = 0xDB80, lastHigh = 0xDBBF, firstLow = 0xDC00;
constexpr int lowBits = 10;

bool isSeal(QChar letter)
{
    return letter.unicode() >= firstHigh && letter.unicode() <= lastHigh;
}

// How two texts that stand side by side become one.
QString joint(const DataSourceInfo &source)
{
    switch (source.getDbKind()) {
    case DataSourceInfo::MsSql:
        return QStringLiteral("'+'");
    case DataSourceInfo::MySql:
        return QStringLiteral("' '");
    default:
        return QStringLiteral("'||'");
    }
}

// As it is, it would end the statement.
QString nullCharacter(const DataSourceInfo &source)
{
    switch (source.getDbKind()) {
    case DataSourceInfo::MsSql:
        return QStringLiteral("'+CHAR(0)+'");
    case DataSourceInfo::MySql:
        return QStringLiteral("\\0");
    case DataSourceInfo::Sqlite:
        return QStringLiteral("'||CHAR(0)||'");
    default:
        return QStringLiteral("'||CHR(0)||'");
    }
}

} // namespace

QString sqlText(const QString &value, const DataSourceInfo *source)
{
    QString text = QString(value).replace(u'\'', QLatin1String("''"));
    if (!source)
        return text;
    if (source->getDbKind() == DataSourceInfo::MySql)
        text.replace(u'\\', QLatin1String("\\\\"));   // there a backslash escapes what follows
    if (source->getDbKind() == DataSourceInfo::MsSql) // which drops a backslash together with the line end behind it
        text.replace("\\\n", "\\\\\n\n").replace("\\\r\n", "\\\\\r\n\r\n");
    text.replace(QChar(), nullCharacter(*source));
    // These are the markers around a new key, which the services and servers look for. Cut in two, they are just text.
    return text.replace(QLatin1String("[<"), '[' + joint(*source) + '<')
        .replace(QLatin1String(">]"), '>' + joint(*source) + ']');
}

QString sqlGap(const QString &before, const QString &after, const DataSourceInfo &source)
{
    const QString start = unsealed(before);
    if (source.getDbKind() == DataSourceInfo::MySql) {
        qsizetype end = start.size();
        while (end > 0 && start[end - 1] == u'\\')
            --end;
        if ((start.size() - end) % 2 == 1)
            return QStringLiteral("\\");
    }
    const QString seam = start.right(1) + unsealed(after).left(1);
    return seam == QLatin1String("[<") || seam == QLatin1String(">]") ? joint(source) : QString();
}

// With leading zeros, or more digits before the point than a database counts with, it is a text that looks like a number.
QString sqlLiteral(const QString &value, const DataSourceInfo *source, bool isTextColumn)
{
    static const QRegularExpression number(QStringLiteral(R"(^-?(0|[1-9]\d{0,14})(\.\d+)?\z)"));
    const bool isSame = !isTextColumn || (value != "-0" && QString::number(value.toDouble(), 'g', 15) == value);
    return isSame && number.match(value).hasMatch() ? value : '\'' + sqlText(value, source) + '\'';
}

QString sqlDateTime(const QString &value, const DataSourceInfo *source)
{
    static const QRegularExpression digits(QStringLiteral(R"(^(\d{8})(\d\d)(\d\d)(\d\d)\z)"));
    const bool isMsSql = source && source->getDbKind() == DataSourceInfo::MsSql;
    return isMsSql ? QString(value).replace(digits, "\\1 \\2:\\3:\\4") : value;
}

QString sealed(const QString &text)
{
    QString result;
    result.reserve(2 * text.size());
    for (const QChar letter : text) {
        result += QChar(char16_t(firstHigh + (letter.unicode() >> lowBits)));
        result += QChar(char16_t(firstLow + (letter.unicode() & ((1 << lowBits) - 1))));
    }
    return result;
}

QString sealedOddLetters(const QString &text)
{
    QString result;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool isOdd = text[i].isNull() || isSeal(text[i]) || (i > 0 && isSeal(text[i - 1]));
        result += isOdd ? sealed(text[i]) : QString(text[i]);
    }
    return result;
}

QString unsealed(const QString &sql)
{
    QString result;
    result.reserve(sql.size());
    for (qsizetype i = 0; i < sql.size(); ++i) {
        const char16_t high = sql[i].unicode();
        if (!isSeal(high) || i + 1 == sql.size())
            result += sql[i];
        else
            result += QChar(char16_t((high - firstHigh) << lowBits | (sql[++i].unicode() - firstLow)));
    }
    return result;
}
