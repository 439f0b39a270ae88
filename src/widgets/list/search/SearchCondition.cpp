#include "widgets/list/search/SearchCondition.h"

#include "engine/data/sql/SqlText.h"
#include "widgets/input/choice/DateAttrib.h"
#include "widgets/list/base/BrowseAtom.h"

namespace {

QString getFlagQuery(int code)
{
    static const QStringList operators = {" = ", " = ", " > ", " >= ", " < ", " <= ", " <> ", " LIKE "};
    return operators.value(code, " = ");
}

// "SUM(#A[T1].QTY)" names the alias of its table itself, and gives "SUM(T1.QTY)". "": there is no field.
QString fieldExpression(const BrowseAtom &column)
{
    constexpr QLatin1StringView marker("#A[");
    const QString &field = column.field();
    const qsizetype start = field.indexOf(marker);
    if (start < 0)
        return column.table().isEmpty() || field.isEmpty() ? QString() : column.table() + '.' + field;
    const qsizetype end = field.indexOf(u']', start);
    const qsizetype point = field.indexOf(u'.', start);
    if (end < 0 || point < 0)
        return "";
    return field.first(start) + field.first(end).sliced(start + marker.size()) + field.sliced(point);
}

// A text whose literal is just as long as the field is looked for without wildcards.
QString likePattern(const BrowseAtom &column, const QString &value)
{
    const QString literal = columnLiteral(column, value, nullptr);
    return literal.startsWith(u'\'') && literal.size() != column.fieldLength() ? '%' + value + '%' : value;
}

QString rowClause(const QString &field, const SearchRow &row, const DataSourceInfo *source)
{
    const QList<SearchUnit> &units = row.aryUnit;
    const bool isDate = dynamic_cast<const DateAttrib *>(row.pAttrib.get());
    if (field.isEmpty() || (isDate && std::ranges::any_of(units, &QString::isEmpty, &SearchUnit::strValue)))
        return "";
    const auto literal = [&](const QString &value) { return sealed(columnLiteral(*row.column, value, source)); };
    QString clause;
    int connector = SearchUnit::NoConnector;
    const auto append = [&](const QString &comparison, int nextConnector) {
        if (!clause.isEmpty())
            clause += connector == SearchUnit::Or ? " OR " : " AND ";
        clause += field + comparison;
        connector = nextConnector;
    };

    for (qsizetype i = 0; i < units.size(); ++i) {
        const SearchUnit &unit = units[i];
        const QString &value = unit.strValue;
        if (value.isEmpty() || value == u" GROUP BY " || value == u" ORDER BY ")
            continue;
        if (unit.nExpandValue != SearchUnit::From) {
            const bool endsRange = i > 0 && units[i - 1].nExpandValue == SearchUnit::From;
            const QString asked = unit.nFlagValue == SearchUnit::Inclusion ? likePattern(*row.column, value) : value;
            if (!endsRange)
                append(getFlagQuery(unit.nFlagValue) + literal(asked), unit.nExpandValue);
        } else if (i + 1 < units.size()) {
            const SearchUnit &next = units[i + 1];
            if (next.strValue.isEmpty())
                append(getFlagQuery(unit.nFlagValue) + literal(value), SearchUnit::NoConnector);
            else
                append(" BETWEEN " + literal(value) + " AND " + literal(next.strValue), next.nExpandValue);
        }
    }
    return clause.isEmpty() ? clause : '(' + clause + ')';
}

} // namespace

QString SearchCondition::getCondition(const std::vector<SearchRow> &rows, const DataSourceInfo *source)
{
    QStringList clauses;
    for (const SearchRow &row : rows) {
        const QString clause = row.column ? rowClause(fieldExpression(*row.column), row, source) : "";
        if (!clause.isEmpty())
            clauses.append(clause);
    }
    return clauses.isEmpty() ? "" : clauses.join(" AND ");
}

QString SearchCondition::shownClause(const SearchRow &row)
{
    return row.column ? unsealed(rowClause(row.strLabel, row, nullptr)) : "";
}

QString SearchCondition::filter(const BrowseAtom &column, Match match, const QString &value,
                                const DataSourceInfo *source)
{
    if (value.isEmpty())
        return "";
    const QString asked = match == Equal ? value : match == Contains ? '%' + value + '%' : '%' + value;
    return column.label() + (match == Equal ? " = " : " LIKE ") + sealed(columnLiteral(column, asked, source));
}
