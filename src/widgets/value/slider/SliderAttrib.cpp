#include "widgets/value/slider/SliderAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SliderAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    ValueFields::read(archive);
}

bool SliderAttrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    const bool isContentCopied = InputScndAttrib::assignCopy(source, copyOption);
    if (const auto *other = dynamic_cast<const SliderAttrib *>(source))
        ValueFields::operator=(*other);
    return isContentCopied;
}
