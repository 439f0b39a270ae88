#include "Row.h"

#include "platform/controls/Label.h"
#include "platform/core/Clock.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "support/Bench.h"

#include <QApplication>
#include <QWidget>

namespace {

class Numbers : public plat::TableOwner
{
public:
    int rowCount(plat::Table &) override { return 10000; }
    double rowHeight(plat::Table &, int) override { return 48; }
    plat::Cell *cell(plat::Table &table, int row) override
    {
        auto *cell = static_cast<plat::TextCell *>(table.used("number"));
        if (!cell)
            cell = new plat::TextCell("number");
        cell->label->setText(QString("고객 %1, with an address").arg(row));
        cell->setArrow(true);
        return cell;
    }
};

// Each frame shows other rows than the one before.
double scrolledTable()
{
    plat::Bench bench;
    plat::Screen::open();
    const QSizeF size = bench.screen().bounds().size();
    for (QWidget *window : QApplication::topLevelWidgets())
        window->resize(size.toSize());
    QApplication::processEvents();
    Numbers numbers;
    auto *table = bench.screen().add<plat::Table>(QRectF({0, 0}, size));
    table->lines = true;
    table->setOwner(&numbers);
    plat::Clock::step(0);
    double offset = 0;
    return milliseconds([&] {
        offset = offset > 400000 ? 0 : offset + 130;
        table->setOffset({0, offset});
        plat::Clock::step(0);
    });
}

} // namespace

static const Row s_rows[] = {
    {"A frame of a scrolled table of 10,000 rows", 4, scrolledTable},
};
