#include "engine/script/Symbol.h"

#include "platform/NotBuilt.h"

void Symbol::serialize(CArchiveX &)
{
    notBuilt("Symbol::serialize");
}
