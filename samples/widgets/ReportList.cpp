#include "samples/widgets/ReportList.h"

namespace sample {

void ReportBrowseAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    const int version = archive.version("__ReportBrowse");
    if (version == -1)
        return;
    archive.boolean(rowLines).boolean(columnLines).boolean(stripes);
    archive.boolean(false).boolean(true).boolean(wraps); // hot tracking and the frame stand first
    archive.image({}).text("");                          // the background, and its file
    archive.int32(0).int32(0).int32(argb(0, 0, 0));      // kinds of border and frame, colour of the border
    archive.int32(headerHeight);
    if (version >= 102)
        archive.int32(fixedColumns);
    archive.int32(0).int32(0); // no conditions of a board, no pictures in the header
}

} // namespace sample
