#pragma once

#include <QString>

class DataSourceInfo;

// A value as it stands between the single quotes of a statement for that data source (nullptr: any).
QString sqlText(const QString &value, const DataSourceInfo *source);
