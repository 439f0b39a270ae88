#pragma once

#include "foundation/graphics/Draw.h"

class DecorAttrib;

// The pen that a drawn widget's record names, in whole points and with its dashes. Without one it draws nothing.
Draw::Pen linePen(const DecorAttrib &attrib);
Draw::Pen borderPen(const DecorAttrib &attrib); // the same, if the record asks for a border
