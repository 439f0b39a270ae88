#pragma once

#include "engine/document/CScriptDoc.h"

// The document of an app's global script. It has no form.
class CGlobalScriptDoc : public CScriptDoc
{
    STORED_CLASS(CGlobalScriptDoc, CScriptDoc)
};
