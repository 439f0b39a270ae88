#pragma once

#include <QList>

// Round numbers for the labels of an axis.
class MathHelper
{
public:
    struct Steps
    {
        double first, last, step;
    };

    static double roundUp(double value); // to 1, 2 or 5 times a power of ten
    // The labels lie between start and end. `normal`: a positive range is taken from 0 on. A step of 0: one label.
    static Steps computeLabelsWithStart(double start, double end, int approxNumLabels, bool normal);
    static QList<double> getLabelsWithStart(double start, double end, int approxNumLabels, bool normal);
};
