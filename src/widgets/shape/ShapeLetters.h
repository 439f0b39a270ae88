#pragma once

#include "engine/animation/effects/LetterEffects.h"

class ObjectFont;
struct ShapeText;

// Fills the view with one label for each letter of the text, in lines that are aligned as in the shape.
LetterEffects::Labels placeLetters(plat::View &view, const QString &text, const ObjectFont &font,
                                   const ShapeText &layout);
