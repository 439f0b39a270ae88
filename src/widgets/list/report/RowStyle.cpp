#include "widgets/list/report/RowStyle.h"

#include "widgets/list/base/Browse.h"

RowStyle::RowStyle(const Browse &list, const QFont &font, bool hasStripes)
{
    const auto *attrib = list.getAttrib<BrowseAttrib>();
    if (!attrib)
        return;
    m_plain.text = attrib->getColorFore().getColor();
    m_plain.font = font;
    if (hasStripes)
        m_stripe = attrib->getColorBack() == Color(255, 255, 255) ? QColor(248, 248, 248) : QColor(Qt::white);

    const QStringList labels = list.columnTitles();
    for (const BrowseCondInfo &info : attrib->conditionInfo()) { // each "label = 'value'"
        const QString &text = info.condition();
        if (!text.contains(u'='))
            break;
        const QString label = text.section(u'=', 0, 0).trimmed();
        const QString value = text.section(u'=', 1).trimmed().remove(u'\'');
        const Style style{info.cellColor().getColor(), info.fontColor().getColor(), info.font().toQFont()};
        for (int column = 0; column < labels.size(); ++column) {
            if (labels[column] == label)
                m_conditions.append({column, value, style});
        }
    }
}

RowStyle::Style RowStyle::getBrowseTableCellStyle(const ShownRows &rows, int viewRow) const
{
    const auto met = std::ranges::find_if(m_conditions, [&](const Condition &condition) {
        return rows.value(viewRow, condition.column) == condition.value;
    });
    Style style = met == m_conditions.end() ? m_plain : met->style;
    if (style.back.alpha() == 0 && viewRow % 2 == 0)
        style.back = m_stripe;
    if (rows.isSumRow(viewRow))
        style.text = QColor(0, 180, 0);
    return style;
}
