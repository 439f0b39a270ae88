#pragma once

// The lengths of painted and unpainted pieces for dashed (kind 1) and dotted (kind 2) pens.
class DashStyle
{
public:
    const double *getPattern(int kind, int width); // two lengths in points; both 0: solid
    int getCount(int kind);
    int pattern_order() const { return m_nPatternOrder; }

private:
    int m_nPatternOrder = 0; // the pattern last handed out
};
