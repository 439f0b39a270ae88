#pragma once

#include "engine/widget/bases/LandAttrib.h"
#include "widgets/value/ValueFields.h"

// The record of a progress bar or ring.
class GaugeAttrib : public LandAttrib, public ValueFields
{
    STORED_CLASS(GaugeAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    // Both functions measure the value against the length of the range, from 0 and not from the minimum. 0: no range.
    double fraction() const;
    qint64 percent() const;

    QString progTitle = "";
};

class ProgressAttrib : public GaugeAttrib
{
    STORED_CLASS(ProgressAttrib, GaugeAttrib)
};

class VerticalProgressAttrib : public ProgressAttrib
{
    STORED_CLASS(VerticalProgressAttrib, ProgressAttrib)
};

class RadialProgressAttrib : public GaugeAttrib
{
    STORED_CLASS(RadialProgressAttrib, GaugeAttrib)
};
