#pragma once

#include "engine/roles/QueryReceiver.h"
#include "widgets/list/base/BrowseQuery.h"
#include "widgets/list/report/RowBrowse.h"

// The report list: the rows of a query under a header, fetched block by block as the user scrolls.
class ReportBrowse : public RowBrowse, public QueryReceiver
{
    STORED_CLASS(ReportBrowse, RowBrowse)
public:
    const QString &where() const { return m_strWhere; }

    bool browseStart(int isStartedFromScript) override { return browseStartWithWhere("", isStartedFromScript != 0); }
    bool browseStartWithWhere(const QString &where, bool isStartedFromScript) override;
    void clear() override;
    Design design() const override;
    void getMoreData() override;
    void sortFieldItem(int column) override;
    void addColumnList(const QStringList &cells, const QString &colName) override;

protected:
    ScriptResult set_BrowseProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult raw_Search(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult raw_Refresh(int id, const CVarArrayX &args, VariantX &value) override;

private:
    // Searches with the present condition. Answers the rows in the list's columns; null: nothing came.
    std::shared_ptr<VxDataTable> onSearchDBIO(BrowseQuery::Block block, const QString &orderby = "");
    void sortOnDBIO(int column);

    BrowseQuery m_query{*this};
    QString m_strWhere = "";
};
