#include "widgets/social/SocialClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerSocialClasses()
{
    // In the order of their numbers.
}
