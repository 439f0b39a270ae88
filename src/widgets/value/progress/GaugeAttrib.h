#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The record of a progress bar or ring.
class GaugeAttrib : public LandAttrib
{
    STORED_CLASS(GaugeAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    // Both measure the value against the length of the range, from 0 and not from the minimum. 0 without a range.
    double fraction() const;
    qint64 percent() const;

    Color barColor;
    int maxValue = 0;
    int minValue = 0;
    int step = 0;
    int value = 0;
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
