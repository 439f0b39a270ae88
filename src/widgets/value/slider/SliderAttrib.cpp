#include "widgets/value/slider/SliderAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SliderAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    if (archive.isStored())
        return;
    barColor = Color(archive.toInt());
    maxValue = archive.toInt();
    minValue = archive.toInt();
    step = archive.toInt();
    value = archive.toInt();
}

bool SliderAttrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    const bool isContentCopied = InputScndAttrib::assignCopy(source, copyOption);
    if (const auto *other = dynamic_cast<const SliderAttrib *>(source)) {
        barColor = other->barColor;
        maxValue = other->maxValue;
        minValue = other->minValue;
        step = other->step;
        value = other->value;
    }
    return isContentCopied;
}
