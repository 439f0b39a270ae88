#pragma once

#include "engine/data/database/RequestInfo.h"

#include <memory>

class Browse;
class DataSourceInfo;
class DocQueryMgr;
class VxDataTable;

// The steps from a list's condition to its rows, and their order on the screen. The list calls them one by one, and may
// put steps of its own between them.
class BrowseQuery
{
public:
    enum Block { AllRows, FirstBlock, NextBlock };
    enum Context { Plain, WithPendingEvent }; // WithPendingEvent takes what occurEvent() has noted

    explicit BrowseQuery(Browse &list) : m_list(list) {}
    Q_DISABLE_COPY(BrowseQuery)

    DataSourceInfo *source() const; // of the list's first column; nullptr: none
    RequestInfo requestInfo(Context context) const;
    // The finished statement, with the form's present values; "": there is none. The query stays as it was designed.
    QString statement(DocQueryMgr *query, const QString &where, const QString &orderby);
    bool hasStatement() const { return m_bHasStatement; } // whether statement() answered one last
    // Fills the widgets that show sums of columns. False: an event has made the list leave its form, or begin
    // another query, whose rows count.
    [[nodiscard]] bool runSums(const QString &sql, const RequestInfo &info);

    // Null: the query failed. A JSON server is asked for blocks of 60 rows, unless the statement has its own limit.
    std::shared_ptr<VxDataTable> fetch(const QString &sql, Block block, const RequestInfo &info);
    bool mayHaveMore() const;                                        // a next block is worth asking for
    const QString &fetchedStatement() const { return m_strFetched; } // the statement that has brought the rows
    void stopFetching() { m_bMayHaveMore = false; }

    // The rows of a reply in the order of the list's columns, and with their names and types.
    std::shared_ptr<VxDataTable> modifyDataTableByQueryBindIndex(const VxDataTable &reply);

    // The column sorts ascending at first, then in turns; all others become unsorted. False: no such column.
    bool advanceSortOrder(int column) const;
    QString getOrderByQuery(const DocQueryMgr *query, int column) const; // in the column's present order
    // The loaded rows, as texts unless the column has numbers; marks go with their rows. Answers each row's new place.
    QList<int> sortByComparingString(int column) const;

private:
    void showSums(const QString &sql, const RequestInfo &info) const;
    void initQueryBindIndex(const QStringList &replyNames);

    Browse &m_list;
    QStringList m_arSelectAtomList;               // the widget that each column of the last statement feeds
    QStringList m_sumFields;                      // the fields with a shown sum, as the last statement names them
    std::optional<QList<int>> m_arQueryBindIndex; // for each column of the list, its column in the reply; -1: none
    unsigned m_nQueries = 0;                      // how many queries have begun
    QString m_strFetched;
    int m_nFetched = 0; // how many rows have come, from the first block on
    bool m_bMayHaveMore = false;
    bool m_bHasStatement = false;
};
