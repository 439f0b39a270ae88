/*
 * Reads the frame of a form from an archive and converts its stored size to the size it has on the
 * screen. Two version numbers decide which values the archive holds, so the reads must keep their
 * order and number. Size and flags come before the bars, whose position is worked out from both.
 */
#include "engine/document/FrameAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CMapX.h"
#include "foundation/device/SystemLib.h"

namespace {

// A damaged file may hold any two numbers.
int difference(int from, int number)
{
    // The subtraction runs in 64 bits, where two ints cannot overflow; the cast then wraps. So
    // -2147483648 less 1 gives 2147483647.
    return int(qint64(from) - number);
}

} // namespace

void FrameAttrib::serialize(CArchiveX &archive)
{
    const int version = archive.getVersion("__FA");
    const int builderVersion = archive.getVersion("__FA80");

    // Read by itself first, as C++ does not fix the order in which two reads within one argument
    // list would run. Up to version 101 this one number holds both sides: 0x014001E0 is 320 wide
    // and 480 high.
    const int size = archive.toInt();
    if (version > 101)
        m_objFrameSize = VxSize(size, archive.toInt());
    else
        m_objFrameSize = VxSize(int(quint32(size) >> 16), size & 0xffff);
    m_strTitle = archive.toStringX();
    m_strName = archive.toStringX();
    // Read and dropped, so that the next read starts at the field name.
    archive.toStringX();
    m_strFieldName = archive.toStringX();
    m_uiFrameAttrib = quint32(archive.toUInt());

    if (version >= 101)
        readBars(archive, builderVersion);
    if (version > 102) {
        m_ptTitleFont = archive.toFont();
        m_clTitleColor = Color(archive.toInt());
    } else {
        m_ptTitleFont = Font("HY헤드라인M", 0, 22);
        m_clTitleColor = Color(0, 0, 0);
    }
    if (version > 103) {
        CMapX metaData;
        metaData.serialize(archive);
        for (const QVariant &key : metaData.getKeys())
            m_mapMetaData.insert(key.toString(), metaData.lookup(key).toString());
    }
    if (version > 104)
        m_nLogTime = archive.toInt();
    if (version > 105)
        m_uiFormAnimation = archive.toInt64();

    // These fields depend on the builder version alone, whatever the frame version is.
    if (builderVersion >= 100)
        m_nTargetDiviceIndex = archive.toInt();
    if (builderVersion >= 103) {
        m_nModelStatusBarHeight = archive.toInt();
        m_nModelNavigationHeight = archive.toInt();
    }
}

void FrameAttrib::readBars(CArchiveX &archive, int builderVersion)
{
    m_nTopBarHeight = archive.toInt();
    m_nBottomBarHeight = archive.toInt();
    m_nVersionInfo = builderVersion;
    // The two heights are in the archive even for these builders, so they are read first and then
    // set to zero.
    if (builderVersion <= 100) {
        m_nTopBarHeight = 0;
        m_nBottomBarHeight = 0;
    }
    // With a design height of 480 and a bar of 50, the bar reaches from 430 to 480. In the newer
    // form 0x01AE01E0 holds the same two ends, and the height of 50 follows from them.
    if (builderVersion <= 101) {
        m_nBottomBarStartH = difference(designHeight(), m_nBottomBarHeight);
        m_nBottomBarEndH = designHeight();
    } else { // both ends of the bar in one number
        m_nBottomBarStartH = int(quint32(m_nBottomBarHeight) >> 16);
        m_nBottomBarEndH = m_nBottomBarHeight & 0xffff;
        m_nBottomBarHeight = m_nBottomBarEndH - m_nBottomBarStartH;
    }
    // Three values without a use here are skipped to keep the archive in step for the title font.
    archive.toInt();
    archive.toStringX();
    archive.toInt();
}

VxSize FrameAttrib::getFrameSize() const
{
    return turned(m_objFrameSize);
}

int FrameAttrib::designHeight() const
{
    // On a horizontal form the stored width is what runs down the screen, just as in turned.
    return isHorizonalView() ? m_objFrameSize.Width() : m_objFrameSize.Height();
}

void FrameAttrib::setFrameSize(const VxSize &size)
{
    m_objFrameSize = turned(size);
}

void FrameAttrib::setKeepScreenOn(bool on)
{
    // The XOR flips the bit, so it may run only when the wanted state differs.
    if (on != isKeepScreenOn())
        m_uiFrameAttrib ^= 1U << KeepScreenOn;
}

void FrameAttrib::setHorizonalView(bool horizontal)
{
    if (horizontal == isHorizonalView())
        return;
    // Flag and stored sides change together: an upright 320 x 480 becomes a horizontal 480 x 320,
    // and getFrameSize gives the same result as before.
    m_uiFrameAttrib ^= 1U << HorizonalView;
    m_objFrameSize = VxSize(m_objFrameSize.Height(), m_objFrameSize.Width());
}

// The size as the form stands on the screen, less the status bar.
VxSize FrameAttrib::turned(const VxSize &size) const
{
    // The bar comes off the side that ends up as the height. With a bar of 20, a stored 320 x 480
    // gives 320 x 460 upright and 480 x 300 horizontal.
    int bar = 0;
    if (isUsedInfoBar())
        bar = SystemLib::checkFixScreenSize() ? 20 : int(SystemLib::statusBarHeight());
    return isHorizonalView() ? VxSize(size.Height(), difference(size.Width(), bar))
                             : VxSize(size.Width(), difference(size.Height(), bar));
}
