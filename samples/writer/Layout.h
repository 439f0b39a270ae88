#pragma once

#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Form.h"

// The look that the forms of the sample apps share. Their pages are 480 wide.
namespace sample {

constexpr int AccentColor = argb(28, 98, 196);
constexpr int TitleHeight = 76;

void addTitle(Form &form, const QString &text); // a coloured band at the top of the form
Square &addText(Form &form, const QString &name, const QString &text, const QRect &rect, float size = 16); // centred
// To the left of the widget that has this name and place.
void addCaption(Form &form, const QString &name, const QString &caption, const QRect &rect, int page = 0);
void setBorder(LabelAttrib &field); // a grey one, with the text at the left

// An input at that place, with its caption to the left of it.
Input &addField(Form &form, const QString &caption, const QString &name, const QRect &rect, int page = 0);
Action &addButton(Form &form, const QString &caption, const QString &name, const QRect &rect, int action);
QRect gridCell(int column, int top, int height); // of three columns

// The builder stores a formula and its steps: operands first, then their operator, as in "PRICE QTY *".
void setFormula(Attrib &result, const QString &formula, const QString &steps);

} // namespace sample
