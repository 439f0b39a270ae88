/*
 * Derives from the finished SQL of a board's rows one statement that counts them and one that
 * reads a single page, builds search conditions, and runs statements for the board. The SQL is not
 * taken apart completely: keywords are located in its text, and the text is cut or extended there.
 * The fields that orderOf() collects are meant for getRecordPageSQL(), which uses them only if the
 * statement has no order of its own. Failure travels as the text "-1" through executeQuery(), and
 * executeUpdate() turns it into a bool.
 */
#include "widgets/board/BoardQuery.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "widgets/board/WebBoardAttrib.h"
#include "widgets/list/base/Browse.h"

#include <QRegularExpression>

namespace BoardQuery {

namespace {

QString tablePrefix(const BrowseAtom &column)
{
    return column.table().isEmpty() ? "" : column.table() + '.';
}

QString getBrowseAtomField(const BrowseAtom *column, DocQueryMgr &query)
{
    // A missing column and one without a field both give "", which orderClause() takes as "no such
    // field".
    if (!column || column->field().isEmpty())
        return "";
    return query.aliased(tablePrefix(*column)) + column->field();
}

QString orderClause(const Order &order)
{
    // Without a primary field there is no order at all, even if the thread fields are known. The
    // thread order needs both of its fields; with one of them missing, the primary field decides.
    if (order.primary.isEmpty())
        return "";
    if (order.thread.isEmpty() || order.depth.isEmpty())
        return " ORDER BY " + order.primary + " DESC";
    return " ORDER BY " + order.thread + " DESC, " + order.depth + " ASC";
}

// MySQL takes no table inside a statement in which a name repeats, as with joined ones. Rows can be counted without.
QString withoutRepeatedNames(const QString &sql, const DataSourceInfo &source)
{
    // Accepts only lists that can be split at commas: brackets or quotes could hide a comma inside
    // one field. DISTINCT is refused because there the number of rows depends on the selected
    // fields.
    static const QRegularExpression plainList(QStringLiteral("^SELECT\\s+(?!DISTINCT\\b)([^()'\"]+)$"),
                                              QRegularExpression::CaseInsensitiveOption);
    const qsizetype from = findKeyword(sql, u"FROM", &source);
    // Without a FROM the position is negative; it becomes 0 here, the empty text does not match,
    // and the statement is returned as it was. Past the next check, from is therefore a valid
    // position.
    const QRegularExpressionMatch list = plainList.match(sql.first(qMax<qsizetype>(0, from)));
    if (!list.hasMatch() || findKeyword(sql, u"UNION", &source) >= 0 || findKeyword(sql, u"HAVING", &source) >= 0)
        return sql;
    const bool isGrouped = findKeyword(sql, u"GROUP BY", &source) >= 0;
    QStringList names;
    QString count = "SELECT 1";
    for (const QString &field : list.captured(1).split(u',')) {
        const QString text = field.simplified();
        // The last word without its table is the name under which the field comes out: "b.Title AS
        // Name" gives "name", and "a.ID" gives "id".
        const QString name = text.section(u' ', -1).section(u'.', -1).toLower();
        if (isGrouped && text.contains(u' ') && !names.contains(name)) // the grouping may use this new name
            count += ", " + text;
        names.append(name);
    }
    // A shortened statement is used only if a name did repeat: "SELECT a.ID, b.ID FROM ..."
    // becomes "SELECT 1 FROM ...", which yields as many rows.
    return names.removeDuplicates() > 0 ? count + ' ' + sql.sliced(from) : sql;
}

RequestInfo scalarRequest(const Browse &board)
{
    return RequestInfo(board.getDocument()->modelUID(), "modelTitle", "atomVar");
}

} // namespace

Order orderOf(const Browse &board)
{
    const auto *attrib = board.getAttrib<WebBoardAttrib>();
    DocQueryMgr *query = board.listQuery();
    if (!attrib || !query)
        return {};
    const auto field = [&](const QString &name) {
        return getBrowseAtomField(board.findBrowseAtomWithName(name), *query);
    };
    const QString &primary = attrib->primaryItem();
    // If the record names no primary item, the column with ID 0 takes its place.
    return {primary.isEmpty() ? getBrowseAtomField(board.findBrowseAtomWithID(0), *query) : field(primary),
            field(attrib->replyItem()), field(attrib->replyFilter())};
}

QString getRecordCountSQL(const QString &sql, const DataSourceInfo &source)
{
    static const QRegularExpression breaks(QStringLiteral("[\n\r\t]"));
    const qsizetype order = findKeyword(sql, u"ORDER BY", &source);
    // The order does not matter for a count, so the statement ends before it, and one blank in
    // front of ORDER BY goes too.
    const QString unordered = order > 0 ? sql.first(order - sql[order - 1].isSpace()) : openEnded(sql, &source);
    QString line;
    for (const SqlPiece &piece : sqlPieces(unordered, source.getDbKind())) {
        const QString text = piece.text.toString();
        // Only code has its line breaks and tabs replaced; pieces of other kinds keep theirs,
        // since there they belong to the value.
        if (piece.kind == SqlPiece::Remark)
            line += u' '; // on a single line the remark would swallow the rest
        else
            line += piece.kind == SqlPiece::Code ? QString(text).replace(breaks, " ") : text;
    }
    return "SELECT SUM(RCount) FROM (SELECT COUNT(*) AS RCount FROM (" + withoutRepeatedNames(line, source) +
           ") tCount) tSum";
}

QString getRecordPageSQL(const QString &sql, const Order &order, int visibleRow, int page, const DataSourceInfo &source)
{
    if (source.getDbKind() != DataSourceInfo::MySql && !source.isLocalDb())
        return "";
    // A second LIMIT would spoil the statement, so one that brings its own is returned whole,
    // whatever page was asked for.
    if (findKeyword(sql, u"LIMIT", &source) >= 0)
        return sql;
    const QString open = openEnded(sql, &source);
    const QString ordered = findKeyword(sql, u"ORDER BY", &source) >= 0 ? open : open + orderClause(order);
    if (visibleRow <= 0)
        return ordered;
    // Page 3 with 20 rows gives "LIMIT 40, 20". A page below 1 counts as page 1, and the product
    // is taken in 64 bits so that it can't overflow an int.
    return ordered + QStringLiteral(" LIMIT %1, %2").arg(qint64(qMax(page, 1) - 1) * visibleRow).arg(visibleRow);
}

QString searchCondition(const BrowseAtom &column, const QString &text, const DataSourceInfo *source)
{
    return tablePrefix(column) + column.field() + " like '%" + sealed(sqlText(text, source)) + "%'";
}

// "-1": it has failed. On a file of this device openScalar() does not tell that from an empty value.
QString executeQuery(const Browse &board, const QString &sql, DataSourceInfo &source)
{
    DbHandler handler(board.appSetting());
    if (!source.isLocalDb()) {
        // Here a null string means failure, while an empty value that is not null is passed on.
        const QString value = handler.openScalar(sql, source, scalarRequest(board));
        return value.isNull() ? "-1" : value;
    }
    const std::optional<QStringList> row = handler.openRow(sql, source, scalarRequest(board));
    return row ? row->value(0, "-1") : "-1";
}

bool executeUpdate(const Browse &board, const QString &sql, DataSourceInfo &source)
{
    // For a remote database the update runs as a query, and any answer other than "-1" counts as
    // success.
    if (!source.isLocalDb())
        return executeQuery(board, sql, source) != u"-1";
    return DbHandler(board.appSetting()).execute(sql, source, scalarRequest(board));
}

} // namespace BoardQuery
