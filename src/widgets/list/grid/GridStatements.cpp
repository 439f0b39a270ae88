#include "widgets/list/grid/GridStatements.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Decimal.h"
#include "widgets/list/rows/CellText.h"

QString GridStatements::insert(const QString &pattern, const QStringList &values) const
{
    QStringList literals;
    for (int column = 0; column < int(m_columns.size()); ++column)
        literals.append(literal(column, values.value(column)));
    return filled(pattern, "", literals);
}

QString GridStatements::update(const QString &pattern, const QStringList &values, const QStringList &oldValues) const
{
    if (pattern.isEmpty())
        return "";
    QStringList literals;
    QStringList terms;
    for (int column = 0; column < int(m_columns.size()); ++column) {
        const QString value = values.value(column);
        const QStringList old = storedTexts(column, oldValues.value(column));
        // Files and servers give "" for NULL. Only the column itself knows whether it holds "" or NULL.
        const bool staysEmpty = value.isEmpty() && old.first().isEmpty();
        const bool staysUnclear = old.size() > 1 && value == old.first();
        const QString &name = m_columns[column]->columnName();
        literals.append(staysEmpty || staysUnclear ? name : literal(column, value));
        if (!name.isEmpty()) // a column without a name is worked out, and is not in the table
            terms.append(term(column, old));
    }
    if (terms.isEmpty())
        return "";
    return filled(withoutCondition(pattern), "_New", literals) + " WHERE " + terms.join(u" AND ");
}

QString GridStatements::literal(int column, const QString &value) const
{
    if (value.isNull())
        return "null";
    if (m_columns[column]->dataType() == u"datetime")
        return '\'' + sqlText(sqlDateTime(value, &m_source), &m_source) + '\'';
    return columnLiteral(*m_columns[column], value, &m_source);
}

QString GridStatements::shown(const BrowseAtom &column, const QString &stored, bool isFromXml)
{
    constexpr int mostDecimals = 16;
    const QString text = isFromXml ? StringLib::trimAll(stored) : stored;
    const bool isLong =
        CellText::isNumeric(column) && text.section(u'.', 1).size() > mostDecimals && StringLib::isNumber(text);
    return isLong ? Decimal(text).rounded(mostDecimals, Decimal::Nearest).toString() : text;
}

// What the column may hold, beginning with what the grid shows. XML has one letter for each end of a line, and the blanks
// around a text may be the database's or the server's.
QStringList GridStatements::storedTexts(int column, const QString &oldValue) const
{
    if (oldValue.isNull())
        return {oldValue};
    QStringList texts{shown(*m_columns[column], oldValue, m_bFromXml)};
    if (CellText::isNumeric(*m_columns[column]))
        texts << (m_bFromXml ? StringLib::trimAll(oldValue) : oldValue);
    else if (m_bFromXml)
        texts << oldValue << QString(oldValue).replace(u'\n', "\r\n");
    texts.removeDuplicates();
    return texts;
}

QString GridStatements::term(int column, const QStringList &storedTexts) const
{
    const QString &name = m_columns[column]->columnName();
    if (storedTexts.first().isNull() && !m_source.isLocalDb())
        return name + " is NULL";
    const QString value = literal(column, storedTexts.last());
    if (m_columns[column]->dataType() == u"float" && !value.startsWith(u'\'') && value.contains(u'.'))
        return "ABS(" + name + "-(" + value + "))<=ABS(" + value + ")*0.00000006"; // the column has only seven digits
    QStringList terms;
    for (const QString &text : storedTexts)
        terms.append(name + '=' + (text.isEmpty() ? "''" : literal(column, text)));
    if (storedTexts.first().isEmpty())
        terms.append(name + " IS NULL");
    return terms.size() > 1 ? '(' + terms.join(u" OR ") + ')' : terms.first();
}

// Behind a semicolon or inside a remark the row's condition would not count, and all rows would be written.
QString GridStatements::withoutCondition(const QString &pattern) const
{
    const qsizetype where = findKeyword(pattern, u"WHERE", &m_source);
    return where >= 0 ? pattern.first(where) : openEnded(pattern, &m_source);
}

QString GridStatements::filled(const QString &pattern, const QString &suffix, const QStringList &literals) const
{
    QStringList placeholders;
    for (const auto &column : m_columns)
        placeholders.append(column->columnName().isEmpty() ? QString() : QString('@' + column->columnName() + suffix));
    const auto longestAt = [&placeholders](QStringView text) {
        qsizetype best = -1;
        for (qsizetype i = 0; text.startsWith(u'@') && i < placeholders.size(); ++i) {
            if (placeholders[i].size() > placeholders.value(best).size() &&
                text.startsWith(placeholders[i], Qt::CaseInsensitive))
                best = i;
        }
        return best;
    };
    QString sql = "";
    qsizetype i = 0; // a placeholder may reach into the next piece, such as @[Unit price]
    for (const SqlPiece &piece : sqlPieces(pattern, m_source.getDbKind())) {
        while (i < piece.start + piece.text.size()) {
            const qsizetype column = piece.kind == SqlPiece::Code ? longestAt(QStringView(pattern).sliced(i)) : -1;
            if (column < 0) {
                sql += pattern[i++];
                continue;
            }
            if (sql.endsWith(u'-')) // a second minus would begin a remark
                sql += u' ';
            sql += literals[column];
            i += placeholders[column].size();
        }
    }
    return sql;
}
