#pragma once

#include "widgets/shape/StraightLine.h"

// A line across its rectangle. It falls to the right, or rises when the stored height is negative.
class FreeLine : public StraightLine
{
    STORED_CLASS(FreeLine, StraightLine)
public:
    QLineF getRectLinePosition() const override;
};
