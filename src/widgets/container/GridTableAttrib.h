#pragma once

#include "engine/widget/bases/LandAttrib.h"
#include "foundation/graphics/VxRectangle.h"

#include <QStringList>

#include <array>

// A piece of a cell's border, in the coordinates of the form.
struct LoadRenderJobInfo
{
    int thickness = 0;
    int dashStyle = 0;
    Color brush;
    QPointF startPoint;
    QPointF endPoint;
};

// A cell of a grid table.
struct LoadCellInfo
{
    enum Side { Left, Right, Top, Bottom };

    int cellAtomType = 0; // 0: it holds no widget
    QString atomProperVar;
    int row = 0, col = 0, rowSpan = 0, colSpan = 0;
    VxRectangle bounds;
    std::array<QList<LoadRenderJobInfo>, 4> sides; // only the first piece of each counts
};

// The record of a grid table: its cells, their lines and the names of the widgets in them.
class GridTableAttrib : public LandAttrib
{
    STORED_CLASS(GridTableAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;

    const QList<int> &getRowLengthList() const { return m_rowLengthList; }
    const QList<int> &getColumnLengthList() const { return m_columnLengthList; }
    const QList<LoadCellInfo> &loadCellList() const { return m_loadCellList; }
    const QStringList &getEmbeddedAtomProperVar() const { return m_embeddedAtomProperVars; }

private:
    QList<int> m_rowLengthList;
    QList<int> m_columnLengthList;
    QList<LoadCellInfo> m_loadCellList;
    QStringList m_embeddedAtomProperVars;
};
