#include "widgets/container/GridTableAttrib.h"

#include "foundation/archive/CArchiveX.h"

#include <QHash>

namespace {

using LineMap = QHash<int, LoadRenderJobInfo>; // pieces without points, by the key of their style

// Four numbers, packed like the edges of a rectangle.
QList<int> readFour(CArchiveX &archive)
{
    const VxRectangle four = archive.toRectangle();
    return {four.Left(), four.Top(), four.Right(), four.Bottom()};
}

QList<int> readLengths(CArchiveX &archive, int words, int kept)
{
    QList<int> lengths;
    for (int left = words; left > 0 && !archive.atEnd(); --left)
        lengths += readFour(archive);
    return lengths.mid(0, qMax(0, kept));
}

LineMap readLineMap(CArchiveX &archive)
{
    LineMap styles;
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        LoadRenderJobInfo &style = styles[archive.toInt()];
        style.thickness = archive.toInt();
        style.dashStyle = archive.toInt();
        style.brush = Color(archive.toInt());
    }
    return styles;
}

LoadRenderJobInfo readJob(CArchiveX &archive, const LineMap &styles)
{
    LoadRenderJobInfo job = styles.value(archive.toInt());
    archive.toInt(); // startIndex
    archive.toInt(); // endIndex
    const QList<int> points = readFour(archive);
    job.startPoint = QPointF(points[0], points[1]);
    job.endPoint = QPointF(points[2], points[3]);
    return job;
}

LoadCellInfo readCell(CArchiveX &archive, const LineMap &styles)
{
    LoadCellInfo cell;
    cell.cellAtomType = archive.toInt();
    if (cell.cellAtomType != 0)
        cell.atomProperVar = archive.toStringX();
    const QList<int> position = readFour(archive);
    cell.row = position[0];
    cell.col = position[1];
    cell.rowSpan = position[2];
    cell.colSpan = position[3];
    cell.bounds = archive.toRectangle();
    for (QList<LoadRenderJobInfo> &side : cell.sides) {
        for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left)
            side.append(readJob(archive, styles));
    }
    return cell;
}

} // namespace

void GridTableAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    const int rowCount = archive.toCount();
    const int words = (rowCount + 3) / 4; // there are as many words for the columns as for the rows
    m_rowLengthList = readLengths(archive, words, rowCount);
    const int colCount = archive.toInt();
    m_columnLengthList = readLengths(archive, words, colCount);
    const LineMap styles = readLineMap(archive);
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        const LoadCellInfo &cell = m_loadCellList.emplace_back(readCell(archive, styles));
        if (cell.cellAtomType != 0)
            m_embeddedAtomProperVars.append(cell.atomProperVar);
    }
}
