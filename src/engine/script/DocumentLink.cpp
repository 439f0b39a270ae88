#include "engine/script/DocumentLink.h"

#include "platform/NotBuilt.h"

DocumentLink::DocumentLink(const CScriptDoc *) {}
