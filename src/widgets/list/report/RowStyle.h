#pragma once

#include <QColor>
#include <QFont>
#include <QList>

class Browse;
class ShownRows;

// The colours and fonts of a list's rows: stripes, and the conditional formats of its record.
class RowStyle
{
public:
    struct Style
    {
        QColor back = Qt::transparent;
        QColor text;
        QFont font;
    };

    RowStyle() = default;
    RowStyle(const Browse &list, const QFont &font, bool hasStripes);

    Style getBrowseTableCellStyle(const ShownRows &rows, int viewRow) const;

private:
    struct Condition
    {
        int column;
        QString value;
        Style style;
    };

    Style m_plain;
    QColor m_stripe = Qt::transparent; // of the even rows
    QList<Condition> m_conditions;     // the first condition that holds counts
};
