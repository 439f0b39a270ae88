#include "host/ScreenParts.h"

#include "platform/screen/Controller.h"

#include <numbers>

ScreenParts &ScreenParts::instance()
{
    static ScreenParts parts;
    return parts;
}

void ScreenParts::showMarketView(plat::Controller &from)
{
    if (instance().makeStore)
        flipAndPresent(from, instance().makeStore());
}

void ScreenParts::flipAndPresent(plat::Controller &from, std::shared_ptr<plat::Controller> next)
{
    from.view()->animate("flip", {.key = plat::Key::TurnY,
                                  .from = std::numbers::pi / 2,
                                  .to = 0.0,
                                  .duration = 0.5,
                                  .curve = plat::Curve::EaseInOut});
    from.present(std::move(next), true);
}
