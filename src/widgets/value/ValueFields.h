#pragma once

#include "foundation/graphics/Color.h"
#include "widgets/value/Scale.h"

class CArchiveX;
class VariantX;

// What the records of sliders and progress widgets share: a value between two limits, which scripts set and advance.
struct ValueFields
{
    void read(CArchiveX &archive);
    Scale scale() const { return {double(minValue), double(maxValue)}; }

    // By the ids of scripts
    void getMember(int id, VariantX &result) const;
    bool setLimit(int id, int number); // false: the limit stays, since the minimum must lie below the maximum
    void runAction(int id);            // a step, or back to the minimum

    Color barColor;
    int maxValue = 0;
    int minValue = 0;
    int step = 0;
    int value = 0;
};
