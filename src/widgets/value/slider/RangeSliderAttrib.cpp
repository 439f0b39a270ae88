#include "widgets/value/slider/RangeSliderAttrib.h"

#include "foundation/archive/CArchiveX.h"

void RangeSliderAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    barColor = Color(archive.toInt());
    minValue = archive.toInt();
    maxValue = archive.toInt();
    startValue = archive.toInt();
    endValue = archive.toInt();
}

bool RangeSliderAttrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    const bool isContentCopied = LandAttrib::assignCopy(source, copyOption);
    if (const auto *other = dynamic_cast<const RangeSliderAttrib *>(source)) {
        barColor = other->barColor;
        minValue = other->minValue;
        maxValue = other->maxValue;
        startValue = other->startValue;
        endValue = other->endValue;
    }
    return isContentCopied;
}
