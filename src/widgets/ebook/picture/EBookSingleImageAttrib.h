#pragma once

#include "widgets/ebook/picture/EBookImageAttrib.h"

// The record of a single picture, which is its entry 1.
class EBookSingleImageAttrib : public EBookImageAttrib
{
    STORED_CLASS(EBookSingleImageAttrib, EBookImageAttrib)
};
