#include "engine/roles/PlaceFinder.h"

namespace {
PlaceFinder *s_pFinder = nullptr;
}

PlaceFinder *PlaceFinder::sharedInstance()
{
    return s_pFinder;
}

void PlaceFinder::setSharedInstance(PlaceFinder *finder)
{
    s_pFinder = finder;
}
