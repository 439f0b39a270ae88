#pragma once

#include <QRectF>

// A widget's place in a form. A setter changes its own field only: edges and size are brought in step by
// calcBottomRight() and reviseAtomSize().
class VxRectangle
{
public:
    VxRectangle() = default;
    explicit VxRectangle(qint64 packed) { setInt64Data(packed); }
    explicit VxRectangle(const QRectF &rect); // cut to whole points

    void setInt64Data(qint64 packed); // four edges of 16 bits each, as form files hold them
    void reviseAtomSize();            // the size from the edges; a height or width of 0 becomes a few points
    void reviseAtomSizeOld();
    void restoreAtomSize(); // on a tablet: the size from the edges
    void calcBottomRight();

    QRectF getRect() const { return QRectF(m_nLeft, m_nTop, m_nWidth, m_nHeight); }
    QPointF getPoint() const { return QPointF(m_nLeft, m_nTop); }

    int Left() const { return m_nLeft; }
    void setLeft(int left) { m_nLeft = left; }
    int Top() const { return m_nTop; }
    void setTop(int top) { m_nTop = top; }
    int Right() const { return m_nRight; }
    void setRight(int right) { m_nRight = right; }
    int Bottom() const { return m_nBottom; }
    void setBottom(int bottom) { m_nBottom = bottom; }
    int Width() const { return m_nWidth; }
    void setWidth(int width) { m_nWidth = width; }
    int Height() const { return m_nHeight; }
    void setHeight(int height) { m_nHeight = height; }

    bool operator==(const VxRectangle &) const = default;

private:
    int m_nLeft = 0;
    int m_nTop = 0;
    int m_nRight = 0;
    int m_nBottom = 0;
    int m_nWidth = 0;
    int m_nHeight = 0;
};
