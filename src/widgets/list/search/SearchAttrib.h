#pragma once

#include "widgets/list/base/BrowseAttrib.h"
#include "widgets/list/search/SearchRow.h"

// The record of a search widget: a copy of its list's columns, and a row for each. The rows keep what the user enters.
class SearchAttrib : public BrowseAttrib
{
    STORED_CLASS(SearchAttrib, BrowseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    std::vector<SearchRow> &oaSearchRow() { return m_poaSearchRow; } // only rows with a place among the records
    const CObArray &oaAttrib() const { return m_poaAttrib; }

private:
    void readRows(CArchiveX &archive);

    std::vector<SearchRow> m_poaSearchRow;
    CObArray m_poaAttrib;
};
