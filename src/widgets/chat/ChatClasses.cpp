#include "widgets/chat/ChatClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerChatClasses()
{
    // In the order of their numbers.
}
