#include "samples/widgets/Charts.h"

namespace sample {

namespace {

// A text where an object could stand.
struct TextValue : Object
{
    explicit TextValue(const QString &value) : text(value) {}
    int classId() const override { return 0; }
    void write(Archive &archive) const override { archive.value(text); }

    QString text;
};

} // namespace

QStringList chartLines(const QString &table, const QStringList &fields, int type, int function)
{
    QStringList lines;
    for (const QString &field : fields) {
        const bool isSeries = !lines.isEmpty();
        const QString name = field.left(1) + field.mid(1).toLower(); // in the legend
        lines.append(QString("%1;%2;0;%3;%3;%4;%5;%6;;;%7;20")
                         .arg(table, field, name)
                         .arg(int(isSeries))
                         .arg(isSeries ? function : 0)
                         .arg(type)
                         .arg(isSeries ? "int" : "char"));
    }
    return lines;
}

std::vector<ObjectPtr> chartObjects(const QStringList &lines)
{
    std::vector<ObjectPtr> objects;
    for (const QString &line : lines)
        objects.push_back(std::make_shared<TextValue>(line));
    return objects;
}

void ChartAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    const int version = archive.version("__CAttrib");
    archive.objects(chartObjects(queryItems));
    if (version >= 108)
        archive.objects(chartObjects(listItems));
    archive.int32(!list.isEmpty()).boolean(false).text(list); // the run-time flag in the middle
    archive.boolean(false).text("").int32(0);                 // alignment, its name and method
    archive.boolean(flat).int32(0).int32(0);                  // multi, direction
    archive.text(xTitle).int32(0).int32(0);                   // with grid and layout
    archive.text(yTitle).int32(0).int32(0).int32(yDecimals);
    archive.boolean(startsWithForm).boolean(realTime).text(realTimeInterval).int32(realTimeUnit);
    archive.text(title).int32(0).int32(1).int32(0).int32(palette); // position, alignment, border of the chart
    archive.boolean(legend).int32(legendPosition).int32(legendAlignment).int32(legendBorder);
    archive.int32(background).int32(titleColor).font({});
    if (version < 116)
        return;
    archive.text("<chart/>");
    if (version < 120)
        return;
    archive.boolean(toolbar).boolean(false).boolean(pointLabels); // the data editor in the middle
    writeAxes(archive);
    archive.boolean(false).int32(30).int32(30).boolean(false);       // rotated view, its angles, clusters
    archive.boolean(false).int32(0).int32(0).int32(1);               // border: effect, style, width
    archive.int32(0).int32(40).int32(16).int32(0).int32(3).int32(0); // fill, gap, sides, marker and its size, axes
    archive.int32(background).int32(argb(250, 250, 250)).int32(axisColor).int32(axisColor).int32(axisColor);
    archive.font({}).font({}).font({}).int32(labelColor).int32(labelColor).int32(labelColor);
    archive.objects(columns).int32(0); // the columns for both kinds of data
    if (version < 124)
        return;
    archive.font({}).font({}).font({}).int32(titleColor).int32(titleColor).int32(titleColor);
    if (version >= 131)
        archive.int32(yDivisor).boolean(showsDivisor);
}

void ChartAttrib::writeAxes(Archive &archive) const
{
    for (const bool isX : {true, false}) {
        archive.int32(isX ? xTickMark : 0);
        archive.boolean(false).boolean(false).boolean(false).int32(10).int32(0).int32(100); // step, minimum, maximum
        if (isX)
            archive.int32(0);                                                       // decimals
        archive.int32(isX ? 0 : yScaleStyle).int32(0).boolean(isX && xStaggered);   // the labels' angle in the middle
        archive.boolean(true).int32(isX ? axisColor : gridColor).int32(0).int32(1); // grid line: style, thickness
        archive.boolean(false).int32(background);                                   // interlace
    }
}

WidgetList chartWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<ChartAtom>());
    return all;
}

} // namespace sample
