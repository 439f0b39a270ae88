#include "foundation/graphics/DashStyle.h"

namespace {

struct Pattern
{
    double lengths[2]; // painted, unpainted
    int count;
};

const Pattern s_patterns[] = {
    {{0, 0}, 0},  // solid
    {{6, 2}, 2},  // dashed
    {{12, 4}, 2}, // dashed, wide pen
    {{1, 1}, 2},  // dotted
    {{3, 3}, 2},  // dotted, wide pen
};

} // namespace

const double *DashStyle::getPattern(int kind, int width)
{
    const bool isKnown = (kind == 1 || kind == 2) && width >= 1 && width <= 4;
    m_nPatternOrder = isKnown ? kind * 2 - 1 + (width > 2 ? 1 : 0) : 0;
    return s_patterns[m_nPatternOrder].lengths;
}

int DashStyle::getCount(int kind)
{
    m_nPatternOrder = kind == 1 || kind == 2 ? kind * 2 - 1 : 0;
    return s_patterns[m_nPatternOrder].count;
}
