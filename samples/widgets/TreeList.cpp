#include "samples/widgets/TreeList.h"

namespace sample {

void TreeAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    const int version = archive.version("__CAttrib");
    archive.int32(type).int32(0); // no flags
    if (version >= 101)
        archive.boolean(!rootTitle.isNull()).text(rootTitle);
    if (version >= 107)
        archive.boolean(false).boolean(false).text("").int32(0).int32(-1); // no pictures in the rows
    if (version == 111)
        archive.boolean(false); // grid lines
    if (version == 115 || version == 116)
        archive.int32(itemHeight);
    if (version >= 139)
        archive.text("").int32(-1).text("").int32(-1); // no pictures to expand and to collapse
}

} // namespace sample
