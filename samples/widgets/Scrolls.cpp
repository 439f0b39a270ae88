/*
 * Writes the records of the scrolls and builds one widget of each kind. The matrix and extension
 * scrolls first write all of ScrollAttrib, then their own items.
 */
#include "samples/widgets/Scrolls.h"

namespace sample {

void ScrollAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(allRows).int32(visibleRows).boolean(renumbers);
    if (archive.version("__CAttrib") >= 112)
        archive.int32(int(options));
}

void MatrixScrollAttrib::fields(Archive &archive) const
{
    ScrollAttrib::fields(archive);
    archive.int32(itemsInLine).int32(visibleItems);
}

void ExtensionScrollAttrib::fields(Archive &archive) const
{
    ScrollAttrib::fields(archive);
    archive.boolean(false).boolean(readOnly).int32(itemsInLine).int32(visibleItems);
    // Either bit is enough: Grows is 32 and Wraps 128. The version is asked again because an older
    // form has no stored options to show that bounds follow.
    if (archive.version("__CAttrib") >= 112 && options & (Grows | Wraps))
        archive.objects(boundsStatus);
    if (archive.version("__ExtensionScrollAttrib") >= 100)
        archive.int32(uncheckImageKey).int32(checkImageKey);
}

WidgetList scrollWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<ExtensionScroll>());
    all.push_back(std::make_shared<MatrixScroll>());
    all.push_back(std::make_shared<Scrollable>());
    return all;
}

} // namespace sample
