#pragma once

class AppSetting;
class DataSourceInfo;
class Scrollable;

// The database that a scroll's rows are loaded from: that of its first key column. nullptr: it has none.
DataSourceInfo *createDataSourceInfo(const Scrollable &scroll, const AppSetting *setting);
