#pragma once

#include "widgets/web/menu/WebMenuAttrib.h"

// The record of the cover flow. It stores nothing of its own.
class WebCoverFlowMenuAttrib : public WebMenuAttrib
{
    STORED_CLASS(WebCoverFlowMenuAttrib, WebMenuAttrib)
};
