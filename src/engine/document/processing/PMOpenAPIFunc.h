#pragma once

#include "engine/document/processing/PMOutFuncConnInstance.h"

// The same under the number that forms use for web services.
class PMOpenAPIFunc : public PMOutFuncConnInstance
{
    STORED_CLASS(PMOpenAPIFunc, PMOutFuncConnInstance)
};
