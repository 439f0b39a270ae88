#include "platform/services/Location.h"

#include <QtMath>

#include <algorithm>
#include <cmath>

namespace plat {

double Location::metres(const Fix &from, const Fix &to)
{
    constexpr double earth = 6'371'008.8;
    const double a = qDegreesToRadians(from.latitude), b = qDegreesToRadians(to.latitude);
    const double up = std::sin((b - a) / 2);
    const double across = std::sin(qDegreesToRadians(to.longitude - from.longitude) / 2);
    return 2 * earth * std::asin(std::min(1.0, std::sqrt(up * up + std::cos(a) * std::cos(b) * across * across)));
}

} // namespace plat
