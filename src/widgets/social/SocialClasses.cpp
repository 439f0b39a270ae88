#include "widgets/social/SocialClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/social/MessageAtom.h"
#include "widgets/social/MessageAttrib.h"
#include "widgets/social/SNSLogin.h"
#include "widgets/social/SNSLoginAttrib.h"

void registerSocialClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<MessageAtom>(283);
    RecordClasses::add<MessageAttrib>(284);
    RuntimeClasses::add<SNSLogin>(668);
    RecordClasses::add<SNSLoginAttrib>(669);
}
