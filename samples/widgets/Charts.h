#pragma once

#include "samples/widgets/Lists.h"

// Describes the widgets of src/widgets/chart/.
namespace sample {

enum ChartKind { BarChart = 0, LineChart = 3, PieChart = 5 };

// The lines of a chart's items, each named after its field. The first field gives the categories.
QStringList chartLines(const QString &table, const QStringList &fields, int type = BarChart, int function = 0);
std::vector<ObjectPtr> chartObjects(const QStringList &lines); // as lists of objects hold them

struct ChartAttrib : BrowseAttrib
{
    ChartAttrib() { id = 80; }

    QStringList queryItems, listItems;
    QString list; // the widget whose rows it shows; "": it runs its own query
    bool flat = true;
    QString title, xTitle, yTitle;
    bool startsWithForm = false;
    bool realTime = false;
    QString realTimeInterval = QStringLiteral("1");
    int realTimeUnit = 0;
    int palette = 0;
    bool legend = false;
    int legendPosition = 1;  // 0 top, 1 bottom, 2 left, 3 right
    int legendAlignment = 1; // 0 start, 1 centre, 2 end, 3 fill
    int legendBorder = 0;
    bool toolbar = false;
    bool pointLabels = false;
    int xTickMark = 0;
    bool xStaggered = false;
    int yDecimals = 0;
    int yScaleStyle = 0; // 1 currency, 2 thousands, 3 percent
    int yDivisor = 0;
    bool showsDivisor = false;
    int background = argb(255, 255, 255);
    int gridColor = argb(220, 220, 225);
    int axisColor = argb(140, 140, 148);
    int labelColor = argb(90, 90, 96);
    int titleColor = argb(0, 0, 0);

protected:
    void fields(Archive &archive) const override;

private:
    void writeAxes(Archive &archive) const;
};

struct ChartAtom : ListWidget<ChartAttrib>
{
    ChartAtom() : ListWidget(42) {}
};

WidgetList chartWidgets(); // one of each kind

} // namespace sample
