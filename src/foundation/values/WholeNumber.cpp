/*
 * Cuts off the fraction and chooses int or double by range: a parsed 3000000000.7 gives the double
 * 3000000000.
 */
#include "foundation/values/WholeNumber.h"

#include "foundation/values/Kiss.h"

#include <cmath>
#include <limits>

VariantX wholeNumber(const QString &text)
{
    const double number = std::trunc(Kiss::toDouble(text));
    const bool fits = number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
    return fits ? VariantX(Kiss::toInt32(text)) : VariantX(number);
}
