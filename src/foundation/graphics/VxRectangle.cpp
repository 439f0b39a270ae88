/*
 * Turns the edges packed in form files, or a QRectF, into a widget's rectangle. Packed data sets
 * the edges and derives the size from them, while a QRectF sets place and size and derives the
 * edges.
 */
#include "foundation/graphics/VxRectangle.h"

#include "platform/core/Device.h"

#include <algorithm>

namespace {

// Reads one edge of 16 bits, of which values above 60000 count as negative: 65535 becomes -1, but
// 60000 stays.
int edge(qint64 packed, int shift)
{
    const int value = int(packed >> shift & 0xFFFF);
    return value > 60000 ? value - 65536 : value; // forms may be higher than 32,767 points
}

int whole(double value)
{
    // Converting a double outside the range of int is undefined, so it is clamped first.
    return int(std::clamp(value, -1e9, 1e9));
}

// What a widget without height or width gets, so that it can be seen.
int leastSize()
{
    const plat::Device &device = plat::Device::current();
    return int(double(float(device.screen.height()) / float(device.scale)) * 0.0135);
}

} // namespace

VxRectangle::VxRectangle(const QRectF &rect)
    : m_nLeft(whole(rect.x())), m_nTop(whole(rect.y())), m_nWidth(whole(rect.width())), m_nHeight(whole(rect.height()))
{
    calcBottomRight();
}

void VxRectangle::setInt64Data(qint64 packed)
{
    m_nLeft = edge(packed, 48);
    m_nTop = edge(packed, 32);
    m_nRight = edge(packed, 16);
    m_nBottom = edge(packed, 0);
    reviseAtomSize();
}

void VxRectangle::reviseAtomSize()
{
    m_nHeight = m_nBottom - m_nTop;
    m_nWidth = m_nRight - m_nLeft;
    if (m_nHeight == 0)
        m_nHeight = leastSize();
    else if (m_nWidth == 0)
        m_nWidth = leastSize();
}

void VxRectangle::reviseAtomSizeOld()
{
    // With edges 100 apart and a least size of 10, the height becomes 110, then 111 with the 1.35
    // % on top.
    m_nHeight = m_nBottom - m_nTop + leastSize();
    m_nWidth = m_nRight - m_nLeft + leastSize();
    m_nHeight = int(m_nHeight * 0.0135 + m_nHeight);
}

void VxRectangle::restoreAtomSize()
{
    if (!plat::Device::current().tablet)
        return;
    m_nHeight = m_nBottom - m_nTop;
    m_nWidth = m_nRight - m_nLeft;
}

void VxRectangle::calcBottomRight()
{
    m_nRight = m_nLeft + m_nWidth;
    m_nBottom = m_nTop + m_nHeight;
}
