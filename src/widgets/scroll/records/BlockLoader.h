#pragma once

#include <QString>

#include <memory>

class DataSourceInfo;
class Scrollable;
class VxDataTable;

// Fetches the rows of a scroll block by block: with a cursor, with a limit, or from the whole result of a device's file.
class BlockLoader
{
public:
    using Block = std::shared_ptr<VxDataTable>; // nullptr: the search has failed

    explicit BlockLoader(Scrollable &scroll) : m_scroll(scroll) {}

    Block first(int blockSize); // 0: all rows at once
    Block next();
    void stop();                                        // call it when other rows have come
    void end() { m_bHasEnded = true; }                  // call it when the list wants no more rows
    bool hasEnded() const { return m_bHasEnded; }       // the last search has found no more rows
    int start() const { return m_nStart; }              // of the last block among all rows
    bool mayHaveMore() const { return m_bMayHaveMore; } // the last block was full, and the next one brings other rows
    bool isLocalDBType() const;
    bool hasFiles() const; // pictures come with the other values, as Base64

private:
    QString statement() const;
    Block onSearchDBIO(const QString &sql, bool isMore, int blockSize, int offset);
    Block getLocalDbDataTableBlockSearch() const;
    Block counted(const Block &block);

    Scrollable &m_scroll;
    Block m_localDataTable;
    QString m_strSql; // the statement of the first block: what the form shows by now is for the next search
    int m_nBlockSize = 0;
    int m_nStart = 0;
    int m_nTaken = 0;
    bool m_bMayHaveMore = false;
    bool m_bHasEnded = false;
    bool m_bLimitsItself = false; // the statement answers the same rows each time
};
