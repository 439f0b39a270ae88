#include "Row.h"

#include "platform/core/Clock.h"
#include "tests/widgets/scroll/DetailForm.h"
#include "widgets/scroll/ScrollAttrib.h"

#include <QApplication>
#include <QWidget>

#include <numeric>

namespace {

constexpr int RowCount = 10000;

// A scroll with six widgets in a row, and a screen full of rows.
sample::Form longLines()
{
    Lines lines;
    lines.column<sample::Input>("NOTE", 340, 40);
    lines.scroll.attrib.allRows = lines.scroll.attrib.visibleRows = 14;
    return std::move(lines.form);
}

// Fills the rows as a query does.
void fill(Scrollable &lines)
{
    lines.clearContent(true, false);
    for (const QString name : {"NO", "ITEM", "QTY", "AMOUNT", "PAID", "NOTE"}) {
        for (int row = 0; row < RowCount; ++row) {
            lines.addScrollRow(row);
            lines.setContentString(QString::number(row % 1000), name, row);
        }
    }
}

double scrolledFrame()
{
    LinesForm form(longLines());
    fill(form.lines());
    plat::Screen::open();
    for (QWidget *window : QApplication::topLevelWidgets())
        window->resize(form.bench.screen().bounds().size().toSize());
    QApplication::processEvents();
    plat::Clock::step(0);
    double offset = 0;
    return milliseconds([&] {
        offset = offset > 400000 ? 0 : offset + 130;
        form.table().setOffset({0, offset});
        plat::Clock::step(0);
    });
}

double typedValue()
{
    LinesForm form(longLines());
    fill(form.lines());
    form.bench.step();
    form.lines().setSelectedIndex(2);
    CAtom *quantity = form.lines().findAtom("QTY", 2);
    int number = 0;
    return milliseconds([&] {
        quantity->setContentString(QString::number(++number % 100), true);
        quantity->onRunOperate();
    });
}

double filledRows()
{
    LinesForm form(longLines());
    return milliseconds([&] {
        if (form.lines().record()->setAllRow(14))
            fill(form.lines());
    });
}

double grownTable()
{
    registerInputClasses();
    registerScrollClasses();
    return milliseconds([] {
        sample::Form notes("Notes");
        auto &scroll = notes.add<sample::ExtensionScroll>("LINES", {10, 20, 370, 50});
        scroll.attrib.options = sample::ScrollAttrib::Grows;
        scroll.attrib.allRows = 200;
        for (int column = 0; column < 6; ++column) {
            auto &text = notes.add<sample::Input>(QString::number(column), {10 + 60 * column, 24, 60, 42});
            text.attrib.readOnly = true;
            text.attrib.multiline = text.attrib.autoSize = column == 0;
            scroll.bind(text);
        }
        TestForm form(std::move(notes));
        form.open();
        for (int row = 0; row < 200; ++row)
            form.find<Scrollable>("LINES")->setData(QString("note ").repeated(1 + row % 7), row, 1, true);
        form.bench.step(0.1);
    });
}

void storeLines(DetailForm &form, int count)
{
    QList<int> serials(count);
    std::iota(serials.begin(), serials.end(), 1);
    form.store(serials);
}

double loadedRows()
{
    DetailForm form({.allRows = RowCount});
    storeLines(form, RowCount);
    return compare([&] { form.lines().loadRecord(-1); },
                   [&] { form.file.openDataTable("SELECT * FROM LINE WHERE NO = 1 ORDER BY SERIAL"); });
}

double savedRows()
{
    DetailForm form({.allRows = 1000});
    storeLines(form, 1000);
    int round = 0;
    return milliseconds([&] {
        const QString item = QString::number(++round);
        for (int row = 0; row < 1000; ++row)
            form.type(row, item);
        if (!form.save())
            qFatal("The rows were not saved");
    });
}

} // namespace

static const Row s_rows[] = {
    {"A frame of a row scroll of 10,000 rows", 8, scrolledFrame},
    {"A typed value with a row formula and a total of 10,000 rows", 16, typedValue},
    {"A query fills 10,000 rows of a scroll", 200, filledRows},
    {"A scroll loads 10,000 rows, against plain SQLite", 4, loadedRows, "x"},
    {"1,000 changed rows of a scroll are saved in the file", 300, savedRows},
    {"A growing table of 200 rows with auto-size texts opens", 300, grownTable},
};
