/*
 * Describes a form with invoice lines and opens it for tests. Lines builds the description, whose
 * widgets a test may still change through the references, and LinesForm takes the finished form,
 * opens it and offers short ways to its rows, cells and flags.
 */
#pragma once

#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/TableLayout.h"

// Describes the lines of an invoice: ten rows of 50 points, five of them visible, and their total.
struct Lines
{
    // The members below have been set up by the time this runs, so the widgets exist and only
    // their data and formulas are added.
    Lines()
    {
        registerInputClasses();
        registerScrollClasses();
        form.data.tie(item, {"LINE", "ITEM"});
        form.data.tie(quantity, {"LINE", "QTY", sample::InputScndAttrib::Int, 3});
        amount.attrib.type = total.attrib.type = sample::InputScndAttrib::Double;
        amount.attrib.period = total.attrib.period = 2;
        amount.attrib.readOnly = true;
        // Each formula is given twice, as written and with the operator behind its operands. A
        // quantity of 3 gives an amount of 6, and the total adds up the amounts.
        sample::setFormula(amount.attrib, "QTY*2", "QTY 2 *");
        sample::setFormula(total.attrib, "SUM(AMOUNT)", "AMOUNT SUM");
        total.attrib.tokens.back()->kind = 200; // a function
        paid.attrib.valuePair = "";
    }

    // Makes a widget and binds it to the scroll. A cell is 42 high and starts 4 points below the
    // top of the row, which leaves 4 points under it as well: 50 - 4 - 42.
    template <class Kind> Kind &column(const QString &name, int left, int width)
    {
        Kind &widget = form.add<Kind>(name, {left, 24, width, 42});
        sample::setBorder(widget.attrib);
        scroll.bind(widget);
        return widget;
    }

    // The order of these members matters: form must come first and scroll before the columns,
    // because each initialiser uses the ones above it. The columns are bound in this order too. A
    // copy of Lines would still refer to the widgets of the first one.
    sample::Form form{"Lines"};
    sample::Scrollable &scroll = form.add<sample::Scrollable>("LINES", {10, 20, 370, 50});
    sample::LabelNum &number = column<sample::LabelNum>("NO", 10, 30);
    sample::Input &item = column<sample::Input>("ITEM", 44, 110);
    sample::Input &quantity = column<sample::Input>("QTY", 158, 50);
    sample::Input &amount = column<sample::Input>("AMOUNT", 212, 80);
    sample::Check &paid = column<sample::Check>("PAID", 296, 40);
    sample::Input &total = form.add<sample::Input>("TOTAL", {212, 300, 80, 42});
};

// An open form with a scroll named LINES.
class LinesForm : public TestForm
{
public:
    // The columns in the order in which Lines binds them. They count from 1.
    enum Column { Number = 1, Item, Quantity, Amount, Paid };

    explicit LinesForm(sample::Form form) : TestForm(std::move(form))
    {
        open();
        bench.step();
    }

    Scrollable &lines() const { return *find<Scrollable>("LINES"); }
    // Valid only while the layout is a TableLayout, as the cast is not checked.
    plat::Table &table() const { return static_cast<TableLayout *>(lines().layout())->table(); }
    plat::View *cell(const QString &name, int row) const { return lines().findAtom(name, row)->getOwnView(); }
    QString text(const QString &name, int row) const { return lines().getData(row, name, true); }

    // Half a second passes after the tap, so that what it starts can take effect before the test
    // looks.
    void tap(plat::View *view)
    {
        bench.tap(view);
        bench.step(0.5);
    }
    void scrollTo(double offset)
    {
        table().setOffset({0, offset});
        bench.step();
    }
    // Joins one flag of the first rows, by default shown. Another member of ScrollRow can be named
    // instead. If there are fewer than count rows, the text is shorter.
    QString flags(int count, RowFlag ScrollRow::*flag = &ScrollRow::shown) const
    {
        QStringList texts;
        for (int row = 0; row < qMin(count, lines().rows().size()); ++row)
            texts << (lines().rows().at(row)->*flag).text();
        return texts.join(' ');
    }
};
