#pragma once

#include "widgets/ebook/base/EBookTouch.h"

// The place of another page on a book page. It shows nothing.
class EBookPage : public EBookTouch
{
    STORED_CLASS(EBookPage, EBookTouch)
};
