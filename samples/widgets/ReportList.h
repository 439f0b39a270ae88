#pragma once

#include "samples/widgets/Lists.h"

// Describes the report list.
namespace sample {

struct ReportBrowseAttrib : BrowseAttrib
{
    ReportBrowseAttrib() { id = 354; }

    bool rowLines = false;
    bool columnLines = false;
    bool stripes = false;
    bool wraps = false;
    int headerHeight = 0; // percent more than the text needs
    int fixedColumns = 0;

protected:
    void fields(Archive &archive) const override;
};

struct ReportBrowse : ListWidget<ReportBrowseAttrib>
{
    ReportBrowse() : ListWidget(324) {}
};

} // namespace sample
