#include "engine/roles/FormOpener.h"

namespace {
FormOpener *s_pOpener = nullptr;
}

FormOpener *FormOpener::sharedInstance()
{
    return s_pOpener;
}

void FormOpener::setSharedInstance(FormOpener *opener)
{
    s_pOpener = opener;
}
