#include "widgets/chart/scene/MathHelper.h"

#include <QString>

#include <algorithm>
#include <cmath>

double MathHelper::roundUp(double value)
{
    const double power = std::pow(10.0, std::floor(std::log10(value)));
    const double mantissa = value / power;
    if (mantissa > 5)
        return 10 * power;
    if (mantissa > 2)
        return 5 * power;
    return mantissa > 1 ? 2 * power : value;
}

MathHelper::Steps MathHelper::computeLabelsWithStart(double start, double end, int approxNumLabels, bool normal)
{
    if (std::abs(start - end) < 1e-7F)
        return {start, end, 0};
    const double high = std::max(start, end);
    const double low = normal ? std::min({start, end, 0.0}) : std::min(start, end);
    const double step = roundUp((high - low) / approxNumLabels);
    const double first = step * std::ceil(low / step);
    const double last = step * std::floor(high / step);
    return start > end ? Steps{last, first, -step} : Steps{first, last, step};
}

QList<double> MathHelper::getLabelsWithStart(double start, double end, int approxNumLabels, bool normal)
{
    const auto [first, last, step] = computeLabelsWithStart(start, end, approxNumLabels, normal);
    if (step == 0)
        return {start};
    const double count = std::trunc((last - first) / step);
    QList<double> labels;
    if (!std::isfinite(count)) // the range is wider than the largest number
        return labels;
    for (int i = 0; i <= count; ++i)
        labels.append(QString::number(first + step * i, 'f', 5).toDouble());
    return labels;
}
