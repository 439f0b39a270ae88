#pragma once

class DataSourceInfo;
class Scrollable;

// The database that a scroll's rows are loaded from: that of its first key column. nullptr: there is none.
DataSourceInfo *createDataSourceInfo(const Scrollable &scroll);
