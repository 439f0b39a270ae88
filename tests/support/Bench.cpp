#include "support/Bench.h"

#include "platform/NotBuilt.h"

namespace plat {

Bench::Bench(const Device &) {}

Bench::~Bench() {}

void Bench::step(double)
{
    notBuilt("Bench::step");
}

void Bench::tap(View *, QPointF)
{
    notBuilt("Bench::tap");
}

void Bench::hold(View *, double)
{
    notBuilt("Bench::hold");
}

void Bench::drag(View *, QPointF, double)
{
    notBuilt("Bench::drag");
}

void Bench::type(const QString &)
{
    notBuilt("Bench::type");
}

QColor Bench::pixel(double, double) const
{
    notBuilt("Bench::pixel");
    return {};
}

void Bench::settle(double)
{
    notBuilt("Bench::settle");
}

} // namespace plat
