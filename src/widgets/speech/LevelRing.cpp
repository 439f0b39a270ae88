#include "widgets/speech/LevelRing.h"

#include <algorithm>
#include <limits>

namespace {

struct Step
{
    double most; // the level up to which the step reaches
    int shift;
    int growth;
};

const Step s_steps[] = {
    {-60, 25, -50}, {-55, 22, -45}, {-50, 20, -40}, {-45, 17, -35},
    {-40, 15, -30}, {-30, 10, -20}, {-26, 5, -10},  {-22, 0, 0},
    {-18, -5, 10},  {-14, -10, 20}, {-10, -22, 45}, {std::numeric_limits<double>::infinity(), -30, 60},
};

constexpr int toTheRight = 3;

} // namespace

LevelRing::LevelRing()
{
    takesTouches = false;
    setBackground(QColor(170, 170, 170, 128));
}

void LevelRing::setLevel(double decibels)
{
    const Step &step = *std::find_if(std::begin(s_steps), std::end(s_steps) - 1,
                                     [decibels](const Step &step) { return decibels <= step.most; });
    const QRectF area = parentView()->bounds();
    const double side = std::min(area.width(), area.height());
    const QPointF corner = area.center() + QPointF(step.shift - side / 2 + toTheRight, step.shift - side / 2);
    setFrame(QRectF(corner, QSizeF(side + step.growth, side + step.growth)).normalized());
    setCorner(frame().width() / 2);
}
