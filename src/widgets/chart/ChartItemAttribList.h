#pragma once

#include "widgets/chart/ChartItemAttrib.h"

#include <QStringList>

class CArrayX;

// Forms store each item of a chart as one line, with ";" between its fields.
namespace ChartItemAttribList {

enum Field {
    TableName = 0,
    FieldName,
    DbIndex,
    ItemName,
    ItemTitle,
    Category,
    Function,
    Type,
    DbName = 9,
    DataType,
    DataSize,
    YRangeLow,
    YRangeHigh,
    YLowType,
    YLowValue,
};

QStringList linesOf(const CArrayX &stored);
// With the category item first. Missing fields keep their start values.
ChartItems makeItemAttribList(const QStringList &lines);
QString withField(const QString &line, Field field, QString text); // a ";" in the text becomes a blank
QStringList namesOf(const ChartItems &items);

} // namespace ChartItemAttribList
