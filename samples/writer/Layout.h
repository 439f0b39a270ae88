#pragma once

#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Form.h"

// The look that the forms of the sample apps share. Their pages are 480 wide.
namespace sample {

constexpr int AccentColor = argb(28, 98, 196);
constexpr int TitleHeight = 76;

// A form that fills the screen, with its title in a band, and the tables of that data source.
Form titledForm(const QString &title, const QString &dataSource = {});
// A coloured band at the top of the form, which goes on under the status bar, with the way back: the button
// "HEADING_BACK" at its left end.
void addTitle(Form &form, const QString &text);
// For a form without the band of addTitle(): the status strip and the margins take the colour of the page. Both need
// the app setting "vcolor", which every `App` has.
void colourMargins(Form &form);
Action &addCloseButton(Form &form); // "CLOSE", along the lower edge: the way back from a form without a band
Square &addText(Form &form, const QString &name, const QString &text, const QRect &rect, float size = 16); // centred
// A caption to the left of the widget that has this name and place.
void addCaption(Form &form, const QString &name, const QString &caption, const QRect &rect, int page = 0);
void setBorder(LabelAttrib &field); // a grey border, and the text at the left

// An input at that place, with its caption to the left.
Input &addField(Form &form, const QString &caption, const QString &name, const QRect &rect, int page = 0);
Action &addButton(Form &form, const QString &caption, const QString &name, const QRect &rect, int action);
QRect gridCell(int column, int top, int height); // of three columns

// "SAVE" keeps the record on the screen and says that it is saved; it takes the form's event 40 for that.
Action &addSaveButton(Form &form, const QRect &rect);
Action &addDeleteButton(Form &form, const QRect &rect, const QString &question = "Delete this record?"); // "DELETE"
// "PREVIOUS" and "NEXT", 60 high, with the last cell of the grid left free; `record` is what their messages call one.
void addTurnButtons(Form &form, int top, const QString &record = "one");
// "PREVIOUS", "NEXT" and "NEW", and below them "SAVE" and "DELETE": 130 high, with the last cell of the grid left free.
void addRecordButtons(Form &form, int top, const QString &question = "Delete this record?");

// The builder stores a formula and its steps: operands first, then their operator, as in "PRICE QTY *".
void setFormula(Attrib &result, const QString &formula, const QString &steps);

} // namespace sample
