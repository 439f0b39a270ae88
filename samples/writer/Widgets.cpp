/*
 * Writes the shared fields first and `more` last; a subclass that overrides fields() calls its
 * base first, so its own fields land in between.
 */
#include "samples/writer/Widgets.h"

namespace sample {

void Widget::write(Archive &archive) const
{
    fields(archive);
    if (more)
        more(archive);
}

void Widget::fields(Archive &archive) const
{
    archive.rectangle(rect).object(record()).int32(order).int32(fieldIndex).int32(scrollIndex).int32(sqlIndex);
    archive.int32(0).int16(scriptIndex);
    if (archive.version("__CAtom") >= 103)
        archive.object(processing.table(archive));
}

} // namespace sample
