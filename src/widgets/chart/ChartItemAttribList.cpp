#include "widgets/chart/ChartItemAttribList.h"

#include "foundation/containers/CArrayX.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <algorithm>

namespace ChartItemAttribList {

namespace {

std::shared_ptr<ChartItemAttrib> parse(const QString &line)
{
    const QStringList fields = StringLib::trimAll(line).split(u';');
    const auto number = [&](Field field, int missing = 0) {
        return field < fields.size() ? Kiss::toInt32(fields[field]) : missing;
    };
    auto item = std::make_shared<ChartItemAttrib>();
    item->tableName = fields.value(TableName);
    item->fieldName = fields.value(FieldName);
    item->dbIndex = number(DbIndex);
    item->itemName = fields.value(ItemName);
    item->itemTitle = fields.value(ItemTitle);
    item->chartCategory = fields.value(Category);
    item->chartFunction = number(Function);
    item->chartType = number(Type);
    item->dbName = fields.value(DbName);
    item->dataType = fields.value(DataType);
    item->dataSize = number(DataSize);
    item->yRangeLow = number(YRangeLow);
    item->yRangeHigh = number(YRangeHigh, item->yRangeHigh);
    item->yLowType = number(YLowType);
    item->yLowValue = number(YLowValue);
    return item;
}

} // namespace

QStringList linesOf(const CArrayX &stored)
{
    QStringList lines;
    for (const QVariant &line : stored.nsArray())
        lines.append(line.toString());
    return lines;
}

ChartItems makeItemAttribList(const QStringList &lines)
{
    ChartItems items;
    for (const QString &line : lines)
        items.push_back(parse(line));
    if (const auto category = std::ranges::find_if(items, &ChartItemAttrib::isCategory); category != items.end())
        std::rotate(items.begin(), category, category + 1);
    return items;
}

QString withField(const QString &line, Field field, QString text)
{
    QStringList fields = line.split(u';');
    if (fields.size() <= field)
        fields.resize(field + 1);
    fields[field] = text.replace(u';', u' ');
    return fields.join(u';');
}

QStringList namesOf(const ChartItems &items)
{
    QStringList names;
    for (const auto &item : items)
        names.append(item->itemName);
    return names;
}

} // namespace ChartItemAttribList
