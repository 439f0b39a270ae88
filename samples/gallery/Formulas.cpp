/*
 * Builds a bill in which net, tax, total and a line of advice are worked out from a price and a
 * number of pieces. addResult() extends addNumber(), so entered and computed numbers look alike.
 * The advice gets its formula from the script when the form opens.
 */
#include "samples/gallery/Formulas.h"

#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Input &addNumber(Form &form, const QString &caption, const QString &name, int top)
{
    Input &input = addField(form, caption, name, {180, top, 280, 50});
    input.attrib.type = InputScndAttrib::Double;
    input.attrib.comma = true;
    input.attrib.contentAlign = 64; // right
    return input;
}

// The same formula is given twice, in the usual notation and with each operator after its
// operands. Both must be changed together.
Input &addResult(Form &form, const QString &caption, const QString &name, int top, const QString &formula,
                 const QString &steps)
{
    Input &input = addNumber(form, caption, name, top);
    input.attrib.readOnly = true;
    input.attrib.period = 2;
    setFormula(input.attrib, formula, steps);
    return input;
}

} // namespace

Form formulaForm()
{
    Form form("Formulas");
    form.fillScreen();
    addNumber(form, "Price", "PRICE", 30);
    addNumber(form, "Pieces", "PIECES", 100);
    // The total stands first: the order of the widgets doesn't matter.
    addResult(form, "Total", "TOTAL", 170, "NET + TAX", "NET TAX +");
    addResult(form, "Net", "NET", 240, "PRICE * PIECES", "PRICE PIECES *");
    addResult(form, "Tax of 10%", "TAX", 310, "NET * 0.1", "NET 0.1 *");
    auto &advice = form.add<Input>("ADVICE", {20, 390, 440, 50});
    advice.attrib.readOnly = true;
    addCloseButton(form);
    colourMargins(form);

    // A price of 200 and 3 pieces give a net of 600, a tax of 60 and a total of 660, so postage is
    // added. A total of exactly 1000 is already free.
    form.script.text = R"(
        on open() { ADVICE.305 = "@IF(TOTAL >= 1000, 'Free of postage', 'Postage is added') "; }
    )";
    return form;
}

} // namespace sample
