#pragma once

#include "foundation/graphics/Draw.h"

class DecorAttrib;

// The pen that a drawn widget's record names, in whole points and with its dashes. Without a pen nothing is drawn.
Draw::Pen linePen(const DecorAttrib &attrib);
Draw::Pen borderPen(const DecorAttrib &attrib); // like linePen(), if the record asks for a border
