#pragma once

#include "engine/widget/bases/LookAttrib.h"

#include <QColor>
#include <QFont>

// The record of a month calendar: the look of its three bands, and the statements for its schedules.
class CalendarAtrrib : public LookAttrib
{
    STORED_CLASS(CalendarAtrrib, LookAttrib)
public:
    // How the texts of a band look.
    struct Band
    {
        QFont font(double size) const; // the system's font in the band's style

        int pixelSize = 0;
        int pointSize = 0;
        int style = 0;
        QColor colour = Qt::black;
        Qt::Alignment align;
    };

    void serialize(CArchiveX &archive) override;

    Band dateTimeGrid() const { return band(m_nDateTimeGridFontKey, m_nDateTimeGridContentAlign); } // the title
    Band dayWeekGrid() const { return band(m_nDayWeekGridFontKey, m_nDayWeekGridContentAlign); }
    Band dayGrid() const { return band(m_nDayGridFontKey, m_nDayGridContentAlign); }
    QColor brushColour() const; // brush and pen colour are clear where there is no fill
    QColor penColour() const;
    int dayBorderBrushColor() const { return m_nDayBorderBrushColor; }
    int displayDayWeekType() const { return m_nDisplayDayWeekType; } // weeks begin on 0 Sunday, 1 Monday
    bool hideDateTimeGrid() const { return m_bHideDateTimeGrid; }
    bool displayDayBorderThickness() const { return m_bDisplayDayBorderThickness; }

    int selectSQLIndex() const { return m_nSelectSQLIndex; }
    int insertSQLIndex() const { return m_nInsertSQLIndex; }
    int updateSQLIndex() const { return m_nUpdateSQLIndex; }
    int deleteSQLIndex() const { return m_nDeleteSQLIndex; }
    int dbIndex() const { return m_nDbIndex; }

private:
    Band band(int fontKey, int contentAlign) const;

    int m_nDateTimeGridFontKey = 0;
    int m_nDayWeekGridFontKey = 0;
    int m_nDayGridFontKey = 0;
    int m_nDayBorderBrushColor = 0;
    int m_nDateTimeGridContentAlign = 0;
    int m_nDayWeekGridContentAlign = 0;
    int m_nDayGridContentAlign = 0;
    int m_nDisplayDayWeekType = 0;
    bool m_bHideDateTimeGrid = false;
    bool m_bDisplayDayBorderThickness = false;
    int m_nSelectSQLIndex = -1; // older forms store none
    int m_nInsertSQLIndex = -1;
    int m_nUpdateSQLIndex = -1;
    int m_nDeleteSQLIndex = -1;
    int m_nDbIndex = 0;
};
