#include "widgets/calendar/CalendarAtrrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectPen.h"
#include "platform/drawing/Drawing.h"

namespace {

Qt::Alignment alignment(int contentAlign)
{
    static const QMap<int, Qt::Alignment> s_codes = {
        {1, Qt::AlignLeft | Qt::AlignTop},         {2, Qt::AlignHCenter | Qt::AlignTop},
        {4, Qt::AlignRight | Qt::AlignTop},        {32, Qt::AlignCenter},
        {64, Qt::AlignRight | Qt::AlignVCenter},   {256, Qt::AlignLeft | Qt::AlignBottom},
        {512, Qt::AlignHCenter | Qt::AlignBottom}, {1024, Qt::AlignRight | Qt::AlignBottom},
    };
    return s_codes.value(contentAlign, Qt::AlignLeft | Qt::AlignVCenter);
}

} // namespace

QFont CalendarAtrrib::Band::font(double size) const
{
    return Font::systemFont(style, size);
}

void CalendarAtrrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_nDateTimeGridFontKey = archive.toInt();
    m_nDayWeekGridFontKey = archive.toInt();
    m_nDayGridFontKey = archive.toInt();
    m_nDayBorderBrushColor = archive.toInt();
    m_nDateTimeGridContentAlign = archive.toInt();
    m_nDayWeekGridContentAlign = archive.toInt();
    m_nDayGridContentAlign = archive.toInt();
    archive.toInt(); // displayStartDateType: a calendar always opens on the present month
    m_nDisplayDayWeekType = archive.toInt();
    m_bHideDateTimeGrid = archive.toBoolean();
    m_bDisplayDayBorderThickness = archive.toBoolean();
    archive.toStringX(); // startDate

    const int version = archive.getVersion("__CalendarAttrib");
    if (version >= 100) {
        m_nSelectSQLIndex = archive.toInt();
        m_nInsertSQLIndex = archive.toInt();
        m_nUpdateSQLIndex = archive.toInt();
        m_nDeleteSQLIndex = archive.toInt();
    }
    if (version >= 101)
        m_nDbIndex = archive.toInt();
}

QColor CalendarAtrrib::brushColour() const
{
    const ObjectBrush *brush = getBrushFill() ? getBrush(getBrushKey()) : nullptr;
    return brush ? brush->getColor().getColor() : QColor(0, 0, 0, 0);
}

QColor CalendarAtrrib::penColour() const
{
    const ObjectPen *pen = getPenFill() ? getPen(getPenKey()) : nullptr;
    return pen ? pen->getColor().getColor() : QColor(0, 0, 0, 0);
}

CalendarAtrrib::Band CalendarAtrrib::band(int fontKey, int contentAlign) const
{
    const ObjectFont *object = getFont(fontKey);
    if (!object)
        return {.align = alignment(contentAlign)};
    const Font &font = object->getFont();
    return {font.getPixelSize(), font.getSize(), font.getStyle(), object->getColor().getColor(),
            alignment(contentAlign)};
}
