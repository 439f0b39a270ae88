#include "widgets/chart/ChartAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "platform/io/Bundle.h"
#include "widgets/chart/ChartItemAttribList.h"

namespace {

// Passes fields that only the designer's program uses: b a flag, i a number, s a text, f a font.
void skip(CArchiveX &archive, QByteArrayView kinds)
{
    for (const char kind : kinds) {
        if (kind == 'b')
            archive.toBoolean();
        else if (kind == 'i')
            archive.toInt();
        else if (kind == 's')
            archive.toStringX();
        else
            archive.toFont();
    }
}

QColor readColour(CArchiveX &archive)
{
    return Color(archive.toInt()).getColor();
}

QStringList readList(CArchiveX &archive)
{
    CObArray stored;
    stored.serialize(archive);
    return ChartItemAttribList::linesOf(stored);
}

} // namespace

ChartAttrib::ChartAttrib(const ChartAttrib &other)
    : BrowseAttrib(other),
      m_pSettings(std::make_shared<ChartSettings>(*other.m_pSettings)),
      m_plistChartItems(other.m_plistChartItems),
      m_bIsToolBar(other.m_bIsToolBar),
      m_realTime(other.m_realTime)
{}

void ChartAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    ChartSettings &look = *m_pSettings;
    readData(archive, version);
    readLook(archive);
    if (version < 116)
        return;
    skip(archive, "s"); // the attributes as XML
    if (version < 120)
        return;
    m_bIsToolBar = archive.toBoolean();
    skip(archive, "b"); // data editor
    look.bPointLabel = archive.toBoolean();
    readAxes(archive);
    skip(archive, "biibbi"); // rotated view with two angles, clusters, border and its effect
    setNBorderStyle(archive.toInt());
    skip(archive, "iiiiiii"); // border width, fill, gap, cylinder sides, marker style and size, axes style
    readColours(archive);
    readList(archive); // the columns for both kinds of data
    readList(archive);
    if (version < 124)
        return;
    skip(archive, "fff"); // the fonts of the three titles
    look.colorFontTitle = readColour(archive);
    look.colorFontXAxisTitle = readColour(archive);
    look.colorFontYAxisTitle = readColour(archive);
    if (version < 131)
        return;
    look.nYaxisDivideFactor = archive.toInt();
    look.bShowDivideFactor = archive.toBoolean();
}

void ChartAttrib::initDefaultColor()
{
    ChartSettings &look = *m_pSettings;
    look.yAxisGridLineColor = QColor(150, 150, 150);
    look.colorBackground = Qt::black;
    look.colorXAxis = look.colorYAxis = QColor(220, 220, 220);
    look.colorLegend = QColor(240, 240, 240);
    look.chartTitle = plat::Bundle::text("Chart");
    look.colorFontTitle = look.colorFontXAxis = look.colorFontYAxis = Qt::white;
    look.colorFontXAxisTitle = look.colorFontYAxisTitle = Qt::white;
}

void ChartAttrib::readData(CArchiveX &archive, int version)
{
    m_plistChartItems[0] = readList(archive);
    m_plistChartItems[1] = version >= 108 ? readList(archive) : m_plistChartItems[0]; // older forms have one for both
    m_pSettings->chartDataType = archive.toInt();
    skip(archive, "b"); // made at run time
    m_pSettings->refVarName = archive.toStringX();
    skip(archive, "bsi"); // alignment, with its name and method
}

void ChartAttrib::readLook(CArchiveX &archive)
{
    ChartSettings &look = *m_pSettings;
    look.b3D = !archive.toBoolean();
    skip(archive, "ii"); // multi, direction
    look.xAxisTitle = archive.toStringX();
    skip(archive, "ii"); // grid, layout
    look.yAxisTitle = archive.toStringX();
    skip(archive, "ii");
    look.nYAxisDecimal = archive.toInt();
    m_bDirectExec = archive.toBoolean();
    m_realTime.isOn = archive.toBoolean();
    m_realTime.interval = archive.toStringX();
    m_realTime.type = archive.toInt();
    look.chartTitle = archive.toStringX();
    skip(archive, "iii"); // position and alignment of the title, border
    look.chartPalette = archive.toInt();
    look.isLegend = archive.toBoolean();
    look.nLegendPosition = archive.toInt();
    look.nLegendAlignment = archive.toInt();
    look.nLegendBorder = archive.toInt();
    skip(archive, "iif"); // back colour, fore colour, font
}

void ChartAttrib::readAxes(CArchiveX &archive)
{
    ChartSettings &look = *m_pSettings;
    look.xAxisTickMark = archive.toInt();
    skip(archive, "bbbiiiiii"); // step, minimum and maximum behind their flags; decimals, scale style, label angle
    look.isXaxisLabelStaggered = archive.toBoolean();
    skip(archive, "biiibi"); // grid line with colour, style and thickness; interlace with colour

    skip(archive, "ibbbiii"); // the Y axis has the same, but for the decimals
    look.nYaxisScaleStyle = archive.toInt();
    skip(archive, "ibb");
    look.yAxisGridLineColor = readColour(archive);
    skip(archive, "iibi");
}

void ChartAttrib::readColours(CArchiveX &archive)
{
    ChartSettings &look = *m_pSettings;
    look.colorBackground = readColour(archive);
    skip(archive, "i"); // the colour of the plot
    look.colorXAxis = readColour(archive);
    look.colorYAxis = readColour(archive);
    look.colorLegend = readColour(archive);
    skip(archive, "fff"); // the fonts of both axes and the legend
    look.colorFontXAxis = readColour(archive);
    look.colorFontYAxis = readColour(archive);
    look.colorFontLegend = readColour(archive);
}
