#pragma once

#include "widgets/web/table/TableRecords.h"

class QPainter;

// A table from an office document. It draws itself with black lines of one point, whatever borders it had there.
class TableCore : public CObjectX
{
    STORED_CLASS(TableCore, CObjectX)
public:
    void serialize(CArchiveX &archive) override;
    void drawItem(QPainter &painter, QPointF origin) const;

private:
    void drawTextWithRect(QPainter &painter, const QRectF &rect, const TableCell &cell) const;
    double measure(const TableCell &cell) const; // answers the height of the cell's text
    std::optional<Font> fontOf(const RunElement &run) const;

    bool m_bTableTextBox = false;
    FontTable m_pFontTable;
    CObArrayX m_oaGridColumn;
    CObArrayX m_oaTableRow;
};
