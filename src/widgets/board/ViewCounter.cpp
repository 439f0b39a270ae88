/*
 * Raises the stored view count of a board's current row by one. A condition is built from the
 * first name in the record's list, and the same condition then serves to read the old number and
 * to write the new one. A step that yields nothing ends the work with an empty optional before the
 * update is tried.
 */
#include "widgets/board/ViewCounter.h"

#include "engine/data/sql/SqlText.h"
#include "engine/document/page/AtomMap.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/values/Kiss.h"
#include "widgets/board/BoardQuery.h"
#include "widgets/board/WebBoardAttrib.h"
#include "widgets/list/base/Browse.h"

namespace {

// A type that is not in the list counts as text, so its values get quotes.
bool getCharType(const QString &dataType)
{
    static const QStringList numbers{"int", "intage", "long", "float", "double"};
    return !numbers.contains(dataType);
}

QString equation(const QString &field, const QString &value, bool isText, const DataSourceInfo &source)
{
    return field + " = " + (isText ? '\'' + sqlText(value, &source) + '\'' : sqlLiteral(value, &source));
}

// The condition for the first name, which is that of a column or of a widget; "": there is no name.
QString getReferenceWhere(const Browse &board, const QString &names, const DataSourceInfo &source)
{
    QString name;
    // Blank pieces are passed over: " , NO, ID" gives "NO".
    for (const QString &piece : names.split(u',')) {
        if (name.isEmpty())
            name = piece.trimmed();
    }
    // A column wins over a widget of the same name.
    if (const BrowseAtom *column = board.findBrowseAtomWithName(name)) {
        // Not the display text of the column, which may be that of no record, or of another one.
        const QString value = board.getRowData(board.getLastSelectedRow()).value(board.getColIDFromName(name), "");
        return equation(column->field(), value, getCharType(column->dataType()), source);
    }
    const AtomMap *widgets = board.getProperVarMap(true);
    const CAtom *widget = widgets && !name.isEmpty() ? widgets->lookup(name) : nullptr;
    const auto *record = widget ? widget->getAttrib<InputScndAttrib>() : nullptr;
    if (!record)
        return "";
    return equation(record->getTableName(false) + '.' + record->getFieldName(false), widget->getContentString(true),
                    record->isCharType(), source);
}

} // namespace

std::optional<qint64> ViewCounter::updateReferenceCount(const Browse &board, DataSourceInfo &source)
{
    const auto *attrib = board.getAttrib<WebBoardAttrib>();
    const BrowseAtom *column = attrib ? board.findBrowseAtomWithName(attrib->referenceItem()) : nullptr;
    if (!column || column->field().isEmpty() || column->table().isEmpty())
        return {};
    const QString where = getReferenceWhere(board, attrib->referenceWhere(), source);
    // Without a condition the update would change every row of the table.
    if (where.isEmpty())
        return {};
    // One arg() call with several values replaces the places in a single pass, so a "%1" inside
    // the condition stays as it is.
    const QString read = QStringLiteral("SELECT %1 FROM %2 WHERE %3").arg(column->field(), column->table(), where);
    const QString before = BoardQuery::executeQuery(board, read, source);
    // "-1" is taken as a failed read, and then nothing is written.
    if (before == u"-1")
        return {};
    // Widening before the addition keeps 2147483647 + 1 from overflowing.
    const qint64 count = qint64(Kiss::toInt32(before)) + 1;
    const QString write = QStringLiteral("UPDATE %1 SET %2=%3 WHERE %4")
                              .arg(column->table(), column->field(), QString::number(count), where);
    return BoardQuery::executeUpdate(board, write, source) ? std::optional(count) : std::nullopt;
}
