#pragma once

#include <QList>
#include <QString>

class AppSetting;
class CAtom;
class DataSourceInfo;
class DBMaster;
class DocQueryMgr;
struct QueryRow;
struct RequestInfo;
class TableMaster;

// Saves one table of a form in a file of this device. No server looks after that file: since the record was loaded,
// other forms may have changed it, deleted it, or taken its key.
class FileSave
{
public:
    FileSave(DBMaster &master, int tableIndex, DataSourceInfo &source, AppSetting *appSetting);
    bool run(DocQueryMgr &query); // false: nothing was written

private:
    bool insert(DocQueryMgr &query);
    bool insertOnce(DocQueryMgr &query);
    bool update(DocQueryMgr &query);
    void reloadOperands();
    QString write(DocQueryMgr &query, const RequestInfo &info, const QueryRow &record);
    void setWritten(const DocQueryMgr &query);
    QList<CAtom *> atomsAsStored() const;
    int count() const;

    DBMaster &m_master;
    int m_nTable;
    TableMaster &m_table;
    DataSourceInfo &m_source;
    AppSetting *m_pAppSetting;
};
