#include "samples/writer/Layout.h"

namespace sample {

void addTitle(Form &form, const QString &text)
{
    auto &band = form.add<Square>("HEADING", {0, 0, form.frame.size.width(), TitleHeight}).attrib;
    band.title = text;
    band.alignment = 1; // centre
    band.brushFill = true;
    band.brushKey = form.gdi.add(Brush{AccentColor});
    band.fontKey = form.gdi.add(TextFont{{"굴림체", 24}, argb(255, 255, 255)});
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
    return {20 + 150 * column, top, 140, height};
}

void setFormula(Attrib &result, const QString &formula, const QString &steps)
{
    constexpr int variable = 50, number = 52, sign = 100;
    result.formula = formula;
    for (const QString &step : steps.split(' ')) {
        const int kind = step.at(0).isDigit() ? number : step.at(0).isLetter() ? variable : sign;
        result.tokens.push_back(std::make_shared<Token>(step, kind));
    }
}

} // namespace sample
