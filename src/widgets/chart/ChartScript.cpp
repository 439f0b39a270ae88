// The members of a chart for scripts. Those for an item work on the item's stored line, not on the user's choices.

#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "widgets/chart/ChartAtom.h"
#include "widgets/chart/ChartAttrib.h"
#include "widgets/chart/ChartItemAttribList.h"

namespace Item = ChartItemAttribList;

namespace {

// A name without a number counts on from the one before it: ItemFunction is 503, IsRealTime 504
// and RealTimeType 505.
enum ChartMember { ItemType = 502, ItemFunction, IsRealTime, RealTimeType, RealTimeInterval = 507, HasLegend = 527 };

// The constants of scripts, by the numbers that records store.
const QList<int> kTypeConstants{1214, 1215, 1147, 1216, 1217, 1218, 1219, 1220, 1221, 1342, 1343, 1344, 1345, 1346};
// The position is the number that the record stores: 1037 stands for type 0, 1032 for type 3.
// Another order would change the meaning of records that exist.
const QList<int> kRealTimeConstants{1037, 1036, 1034, 1032};
constexpr unsigned kFirstFunction = 1222; // unsigned, since any number may be added to it

// Maps a member's id to the field of the stored line that holds it. DataSource and Field have no
// case of their own and end at the default.
Item::Field fieldOf(int id)
{
    switch (id) {
    case MemberId::Table:
        return Item::TableName;
    case MemberId::FieldType:
        return Item::DataType;
    case MemberId::ColumnVariable:
        return Item::ItemTitle;
    case MemberId::ColumnLabel:
        return Item::ItemName;
    case ItemType:
        return Item::Type;
    case ItemFunction:
        return Item::Function;
    default: // scripts get the database for the field, too
        return Item::DbIndex;
    }
}

} // namespace

// A nullptr in the last column marks a member without a write method. Many members share one
// method, which tells them apart by the id it is given, so a new row may also need a case in
// fieldOf or in the switches below.
const ScriptMember<ChartAtom> ChartAtom::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &ChartAtom::get_Value, &ChartAtom::set_Value},
    {1, MemberId::DataSource, &ChartAtom::get_ItemProperty, nullptr},
    {2, MemberId::Table, &ChartAtom::get_ItemProperty, nullptr},
    {3, MemberId::Field, &ChartAtom::get_ItemProperty, nullptr},
    {4, MemberId::FieldType, &ChartAtom::get_ItemProperty, nullptr},
    {5, MemberId::ColumnVariable, &ChartAtom::get_ItemProperty, &ChartAtom::set_NULL_EX},
    {6, MemberId::ColumnLabel, &ChartAtom::get_ItemProperty, &ChartAtom::set_ItemProperty},
    {10, ItemType, &ChartAtom::get_SeriesProperty, &ChartAtom::set_SeriesProperty},
    {11, ItemFunction, &ChartAtom::get_SeriesProperty, &ChartAtom::set_SeriesProperty},
    {14, MemberId::Hidden, &ChartAtom::get_GdiProperty, &ChartAtom::set_GdiProperty},
    {15, IsRealTime, &ChartAtom::get_ChartProperty, &ChartAtom::set_ChartProperty},
    {16, MemberId::Title, &ChartAtom::get_ChartProperty, &ChartAtom::set_ChartProperty},
    {17, RealTimeType, &ChartAtom::get_ChartProperty, &ChartAtom::set_ChartProperty},
    {18, RealTimeInterval, &ChartAtom::get_ChartProperty, &ChartAtom::set_ChartProperty},
    {19, MemberId::VariableName, &ChartAtom::get_RefProperty, nullptr},
    {20, MemberId::ReferenceVariable, &ChartAtom::get_RefProperty, &ChartAtom::set_RefProperty},
    {24, MemberId::Width, &ChartAtom::get_AtomProperty, &ChartAtom::set_AtomProperty},
    {25, MemberId::Height, &ChartAtom::get_AtomProperty, &ChartAtom::set_AtomProperty},
    {32, HasLegend, &ChartAtom::get_ChartProperty, &ChartAtom::set_ChartProperty},
};

ScriptResult ChartAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult ChartAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult ChartAtom::set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = Browse::set_AtomProperty(id, args, value);
    if (result == ScriptResult::Done && isScrollBinded()) // outside of a list's rows the chart is made anew already
        initControl();
    return result;
}

// The number of arguments decides what a script gets: none gives an object for the whole table,
// one gives a row's cells as an array, two give the text of one cell. The script's first argument
// is args[1].
ScriptResult ChartAtom::get_Value(int, const CVarArrayX &args, VariantX &value)
{
    // Set first, so that a negative row leaves an empty text as the result.
    value.setValueWithString("");
    const int row = getRealIndex(args[1].toInt());
    if (args.argCount() == 0) {
        value.setValueWithCObjectX(
            std::make_shared<CDataTableServer>(&ownTable(), m_objDoc && m_objDoc->isEblSource()));
    } else if (args.argCount() > 1) {
        value.setValueWithString(getRowData(row).value(getRealIndex(args[2].toInt()), ""));
    } else if (row >= 0) {
        CVarArrayX &cells = value.makeVarArray();
        for (const QString &cell : getRowData(row))
            cells.add(cell);
    }
    return ScriptResult::Done;
}

// Mirrors get_Value: without arguments the value replaces all rows, with one it replaces a row,
// with two it goes into one cell. The row number -1 adds a row at the end, which is why the table
// is cleared before the loop.
ScriptResult ChartAtom::set_Value(int, const CVarArrayX &args, const VariantX &value)
{
    const int row = getRealIndex(args[1].toInt());
    if (args.argCount() == 0) {
        clear();
        for (const QStringList &cells : TableEdits::rowsOf(value))
            setRowData(-1, cells, false);
    } else if (args.argCount() == 1) {
        setRowData(row, TableEdits::cellsOf(value), false);
    } else {
        // A cell takes one text. From an array that is the last element, from an empty array an
        // empty text; a value that yields no cells is written as its own text.
        const QStringList texts = TableEdits::cellsOf(value).value_or(QStringList{value.toStringX()});
        TableEdits::setCell(ownTable(), row, getRealIndex(args[2].toInt()), texts.value(texts.size() - 1, ""));
    }
    // Items find their columns by name, so the names have to follow the table's new contents
    // before the chart is drawn again.
    if (settings().chartDataType == 1)
        resetChartDataTable();
    else
        settings().arColName = columnNames(ownTable().columnNameList());
    makeGLView();
    return ScriptResult::Done;
}

// Splits the item's line and gives one field as text. Without such an item, or with a line too
// short for the field, the result is an empty text. The field type goes through getFieldType
// first; it is field 10, so the line needs at least eleven fields for it.
ScriptResult ChartAtom::get_ItemProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const QString *line = itemLine(args);
    const QStringList fields = line ? line->split(u';') : QStringList();
    const bool isType = id == MemberId::FieldType && Item::DataType < fields.size();
    value.setValueWithString(isType ? getFieldType(fields[Item::DataType]) : fields.value(fieldOf(id), ""));
    return ScriptResult::Done;
}

// Changes the stored line and leaves the chart's items and the picture as they are, unlike
// set_SeriesProperty. A missing item is passed over and still counts as done.
ScriptResult ChartAtom::set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (QString *line = itemLine(args))
        *line = Item::withField(*line, fieldOf(id), value.toStringX());
    return ScriptResult::Done;
}

// Turns the stored number into the constant that scripts know. A type is a position in
// kTypeConstants, so 2 gives 1147; a function is added to 1222, so 1 gives 1223. A line too short
// for the field gives -1, and without such an item the value stays untouched.
ScriptResult ChartAtom::get_SeriesProperty(int id, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const QString *line = itemLine(args);
    if (!line)
        return ScriptResult::Done;
    const QStringList fields = line->split(u';');
    const int stored = Kiss::toInt32(fields.value(fieldOf(id)));
    if (fields.size() <= fieldOf(id))
        value = -1;
    else
        value = id == ItemType ? kTypeConstants.value(stored, -1) : int(kFirstFunction + stored);
    return ScriptResult::Done;
}

ScriptResult ChartAtom::set_SeriesProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    QString *line = itemLine(args);
    // The way back from get_SeriesProperty: type 1147 becomes 2, function 1223 becomes 1. A type
    // that is not in the list becomes -1 and is dropped below.
    const int stored =
        id == ItemType ? int(kTypeConstants.indexOf(value.toInt())) : int(value.toInt() - kFirstFunction);
    if (!line || (id == ItemType && stored < 0))
        return ScriptResult::Done;
    *line = Item::withField(*line, fieldOf(id), QString::number(stored));
    // The items are built from the lines again, so types and axes that the user chose for the
    // present items give way to the stored ones.
    m_alChartItem = Item::makeItemAttribList(record().getChartItems());
    makeGLView();
    return ScriptResult::Done;
}

ScriptResult ChartAtom::get_ChartProperty(int id, const CVarArrayX &, VariantX &value)
{
    const ChartAttrib::RealTime &realTime = record().realTime();
    switch (id) {
    case MemberId::Title:
        value.setValueWithString(settings().chartTitle);
        break;
    case HasLegend:
        value = settings().isLegend;
        break;
    case IsRealTime:
        value = realTime.isOn;
        break;
    case RealTimeInterval:
        value.setValueWithString(realTime.interval);
        break;
    case RealTimeType:
        // Outside the list value() gives 0, which is no constant here, and the result is then left
        // as the caller passed it.
        if (const int constant = kRealTimeConstants.value(realTime.type))
            value = constant;
        break;
    }
    return ScriptResult::Done;
}

// Title and legend belong to the look, so they draw the chart again at once. The real-time values
// are just written to the record.
ScriptResult ChartAtom::set_ChartProperty(int id, const CVarArrayX &, const VariantX &value)
{
    ChartAttrib::RealTime &realTime = record().realTime();
    switch (id) {
    case MemberId::Title:
        settings().chartTitle = value.toStringX();
        makeGLView();
        break;
    case HasLegend:
        settings().isLegend = value.toBool();
        makeGLView();
        break;
    case IsRealTime:
        realTime.isOn = value.toBool();
        break;
    case RealTimeInterval:
        realTime.interval = value.toStringX();
        break;
    case RealTimeType:
        // An unknown constant has the index -1 and leaves the old type in place.
        if (const qsizetype type = kRealTimeConstants.indexOf(value.toInt()); type >= 0)
            realTime.type = int(type);
        break;
    }
    return ScriptResult::Done;
}

// Finds the line that a script's first argument names. The pointer leads into the record's own
// list, so writing through it changes the record, and it must not be kept once that list changes.
// It is null without an argument or outside the list: with three lines, positions 0 to 2 are
// found.
QString *ChartAtom::itemLine(const CVarArrayX &args)
{
    QStringList &lines = record().getChartItems();
    const int item = args.argCount() < 1 ? -1 : getRealIndex(args[1].toInt());
    return item >= 0 && item < lines.size() ? &lines[item] : nullptr;
}
