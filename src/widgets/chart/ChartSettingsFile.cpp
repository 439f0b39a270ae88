// What the user has chosen for a chart is one line of a file beside the form's: its name, and six fields with "$"
// between them.

#include "engine/roles/FormController.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"
#include "widgets/chart/ChartAtom.h"
#include "widgets/chart/ChartSettings.h"

#include <QFileInfo>

namespace {

// The order is that of the fields in the file, so saving and loading both depend on it. FieldCount
// is 6.
enum Field { Type, Title, XAxisTitle, YAxisTitle, Palette, TickMark, FieldCount };

} // namespace

// Item 0 is the category, so a chart needs a second item before it has a type to save. The type of
// that first series stands for the whole chart.
void ChartAtom::saveChartProperty()
{
    const QString path = settingsPath();
    if (path.isEmpty() || m_alChartItem.size() < 2)
        return;
    const ChartSettings &look = settings();
    QStringList fields{QString::number(m_alChartItem[1]->chartType),
                       look.chartTitle,
                       look.xAxisTitle,
                       look.yAxisTitle,
                       QString::number(look.chartPalette),
                       QString::number(look.xAxisTickMark)};
    PropertyLib file;
    file.initWithFile(path);
    // A "$" in a title would split it into two fields when loaded, so "A$B" is stored as "A B".
    if (!file.setString(fields.replaceInStrings(u"$", u" ").join(u'$'), getProperVar()) || !file.saveFile(path))
        VxLog::error(QStringLiteral("settings of chart \"%1\" not saved - %2").arg(getProperVar(), path));
}

// The model "sales.v2.xml" gives "sales.v2.properties" in the same folder. The path is empty
// without a form or a model, and saving and loading then do nothing.
QString ChartAtom::settingsPath() const
{
    const FormController *form = getUIViewController();
    if (!form || form->ModelPath().isEmpty())
        return "";
    const QFileInfo model(form->ModelPath());
    return model.path() + '/' + model.completeBaseName() + ".properties";
}

void ChartAtom::loadChartProperty()
{
    const QString path = settingsPath();
    if (path.isEmpty())
        return;
    PropertyLib file;
    file.initWithFile(path);
    const QStringList fields = file.getString(getProperVar()).split(u'$');
    // A chart without a complete entry keeps the look it has.
    if (fields.size() < FieldCount)
        return;
    // Starts behind the category; every series gets the one saved type.
    for (size_t i = 1; i < m_alChartItem.size(); ++i)
        m_alChartItem[i]->chartType = Kiss::toInt32(fields[Type]);
    ChartSettings &look = settings();
    look.chartTitle = fields[Title];
    look.xAxisTitle = fields[XAxisTitle];
    look.yAxisTitle = fields[YAxisTitle];
    look.chartPalette = Kiss::toInt32(fields[Palette]);
    look.xAxisTickMark = Kiss::toInt32(fields[TickMark]);
}
