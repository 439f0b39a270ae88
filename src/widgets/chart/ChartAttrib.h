#pragma once

#include "widgets/chart/ChartSettings.h"
#include "widgets/list/base/BrowseAttrib.h"

#include <array>

// The record of a chart: its items, where its rows come from, and how it looks.
class ChartAttrib : public BrowseAttrib
{
    STORED_CLASS(ChartAttrib, BrowseAttrib)
public:
    // The settings for repeated reading. Scripts read and write them; nothing acts on them.
    struct RealTime
    {
        bool isOn = false;
        QString interval = QStringLiteral("1");
        int type = 0; // the unit, 0 to 3
    };

    ChartAttrib() = default;
    ChartAttrib(const ChartAttrib &other); // the copy has settings of its own

    void serialize(CArchiveX &archive) override;
    void initDefaultColor(); // light on black, with a title

    const std::shared_ptr<ChartSettings> &settings() const { return m_pSettings; } // shared with the view and pages
    // The lines of `ChartItemAttribList`: for the chart's own query (0), or for the table of another widget (1)
    QStringList &getChartItemsWithType(int dataType) { return m_plistChartItems[dataType != 0]; }
    QStringList &getChartItems() { return getChartItemsWithType(m_pSettings->chartDataType); }
    bool isToolBar() const { return m_bIsToolBar; }
    RealTime &realTime() { return m_realTime; }

private:
    void readData(CArchiveX &archive, int version);
    void readLook(CArchiveX &archive);
    void readAxes(CArchiveX &archive);
    void readColours(CArchiveX &archive);

    std::shared_ptr<ChartSettings> m_pSettings = std::make_shared<ChartSettings>();
    std::array<QStringList, 2> m_plistChartItems;
    bool m_bIsToolBar = false;
    RealTime m_realTime;
};
