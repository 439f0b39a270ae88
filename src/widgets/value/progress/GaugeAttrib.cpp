#include "widgets/value/progress/GaugeAttrib.h"

#include "foundation/archive/CArchiveX.h"

void GaugeAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    ValueFields::read(archive);
    progTitle = archive.toStringX();
}

void GaugeAttrib::copyStruct(const Attrib *source)
{
    LandAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const GaugeAttrib *>(source)) {
        const int ownValue = value;
        ValueFields::operator=(*other);
        value = ownValue;
    }
}

double GaugeAttrib::fraction() const
{
    return maxValue > minValue ? value / (double(maxValue) - minValue) : 0;
}

qint64 GaugeAttrib::percent() const
{
    return maxValue > minValue ? qint64(value) * 100 / (qint64(maxValue) - minValue) : 0;
}
