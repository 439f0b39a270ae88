/*
 * Builds the parts that the sample forms share, from the title band to buttons and formulas. The
 * helpers add widgets to the form they are given and register the fonts and brushes these need in
 * its gdi; a few also append lines to its shared script. The form owns the widgets, so a returned
 * reference stays good for further settings while the form lives. Widgets are numbered as they are
 * added, so the order of calls also sets their script indexes.
 */
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int white = argb(255, 255, 255);

// Margins follow the page only when a script sets its colour (263). 856 is the colour of the status strip.
void colourMargins(Form &form, const QString &stripColour)
{
    // Setting the colour to its own value is enough to count as setting it, and the page looks as
    // before.
    form.script.shared += QString("form.263 = form.263; form.856 = %1;\n").arg(stripColour);
}

void setAccent(Form &form, ActionAttrib &button, float size)
{
    button.backColor = AccentColor;
    button.foreColor = white;
    button.fontKey = form.gdi.add(TextFont{{"굴림체", size}, white});
}

} // namespace

Form titledForm(const QString &title, const QString &dataSource)
{
    Form form(title);
    // The size comes first, since addTitle() takes the width of its band from the frame.
    form.fillScreen();
    if (!dataSource.isEmpty())
        form.dataSources = {dataSource};
    addTitle(form, title);
    return form;
}

void addTitle(Form &form, const QString &text)
{
    auto &band = form.add<Square>("HEADING", {0, 0, form.frame.size.width(), TitleHeight}).attrib;
    band.title = text;
    band.alignment = 1; // centre
    band.brushFill = true;
    band.brushKey = form.gdi.add(Brush{AccentColor});
    band.fontKey = form.gdi.add(TextFont{{"굴림체", 24}, white});
    const QRect back(0, 0, TitleHeight, TitleHeight - 2); // its smooth edge stays inside the band
    setAccent(form, addButton(form, "‹", "HEADING_BACK", back, ActionAttrib::Close).attrib, 36);
    // The colour is written as 0 minus its opposite, so a negative one needs no sign before the
    // number: -100 becomes "0 - 100".
    colourMargins(form, QString("0 - %1").arg(-AccentColor));
}

void colourMargins(Form &form)
{
    colourMargins(form, "form.263");
}

Action &addCloseButton(Form &form)
{
    // The place follows from the frame as it is now, so set the size before. A height of 980 puts
    // the button from 876 to 928, with 52 left below.
    const QSize size = form.frame.size;
    return addButton(form, "Close", "CLOSE", {20, size.height() - 104, size.width() - 40, 52}, ActionAttrib::Close);
}

Square &addText(Form &form, const QString &name, const QString &text, const QRect &rect, float size)
{
    auto &square = form.add<Square>(name, rect);
    square.attrib.title = text;
    square.attrib.alignment = 1; // centre
    square.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", size}});
    return square;
}

void addCaption(Form &form, const QString &name, const QString &caption, const QRect &rect, int page)
{
    // The caption runs from 20 to 10 before the field: for a field at 150 it is 120 wide. The
    // field must therefore start beyond 30.
    form.add<Square>(name + "_LABEL", {20, rect.top(), rect.left() - 30, rect.height()}, page).attrib.title = caption;
}

void setBorder(LabelAttrib &field)
{
    field.borderStyle = 1;
    field.borderColor = argb(160, 160, 160);
    field.contentAlign = 16; // left
}

Input &addField(Form &form, const QString &caption, const QString &name, const QRect &rect, int page)
{
    addCaption(form, name, caption, rect, page);
    auto &input = form.add<Input>(name, rect, page);
    setBorder(input.attrib);
    input.attrib.help = caption; // as messages name it
    return input;
}

Action &addButton(Form &form, const QString &caption, const QString &name, const QRect &rect, int action)
{
    auto &button = form.add<Action>(name, rect);
    button.attrib.title = caption;
    button.attrib.action = action;
    return button;
}

QRect gridCell(int column, int top, int height)
{
    // The columns start at 20, 170 and 320 with gaps of 10, and the last ends at 460, which leaves
    // 20 at either side of the page.
    return {20 + 150 * column, top, 140, height};
}

Action &addSaveButton(Form &form, const QRect &rect)
{
    auto &save = addButton(form, "Save", "SAVE", rect, ActionAttrib::Save);
    save.attrib.options = ActionAttrib::AfterSave;
    setAccent(form, save.attrib, 16);
    // This is appended at each call, so a second save button would bring the handler in twice. A
    // negative result shows no message.
    form.script.shared += "on 40(result) { if (result >= 0) { ShowToastMessage(\"Saved\"); } }\n";
    return save;
}

Action &addDeleteButton(Form &form, const QRect &rect, const QString &question)
{
    auto &button = addButton(form, "Delete", "DELETE", rect, ActionAttrib::Delete);
    button.attrib.message = question;
    return button;
}

void addTurnButtons(Form &form, int top, const QString &record)
{
    // With "order" as the record, the messages read "This is the first order." and "This is the
    // last order."
    addButton(form, "Previous", "PREVIOUS", gridCell(0, top, 60), ActionAttrib::Previous).attrib.message =
        "This is the first " + record + '.';
    addButton(form, "Next", "NEXT", gridCell(1, top, 60), ActionAttrib::Next).attrib.message =
        "This is the last " + record + '.';
}

void addRecordButtons(Form &form, int top, const QString &question)
{
    constexpr int height = 60;
    addTurnButtons(form, top);
    addButton(form, "New", "NEW", gridCell(2, top, height), ActionAttrib::New);
    // A row of 60 and a gap of 10 make the step of 70.
    addSaveButton(form, gridCell(0, top + 70, height));
    addDeleteButton(form, gridCell(1, top + 70, height), question);
}

void setFormula(Attrib &result, const QString &formula, const QString &steps)
{
    constexpr int variable = 50, number = 52, sign = 100;
    result.formula = formula;
    // The steps need exactly one space between them: an empty step has no first character to look
    // at. Tokens are appended while the formula is replaced, so call this once for each result.
    for (const QString &step : steps.split(' ')) {
        // The first character alone decides: "PRICE QTY *" gives 50, 50 and 100. A number must
        // start with a digit, as -5 would count as a sign.
        const int kind = step.at(0).isDigit() ? number : step.at(0).isLetter() ? variable : sign;
        result.tokens.push_back(std::make_shared<Token>(step, kind));
    }
}

} // namespace sample
