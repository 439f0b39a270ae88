#include "widgets/list/grid/DBGridExAttrib.h"

#include "foundation/archive/CArchiveX.h"

#include <algorithm>

namespace {

constexpr int MostHeaderRows = 20; // each has a cell for every column

void skipNumbers(CArchiveX &archive, int count)
{
    for (int i = 0; i < count; ++i)
        archive.toInt();
}

} // namespace

void DBGridExAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    m_palAttrib.serialize(archive);
    m_palDateAttrib.serialize(archive);
    if (version <= 102)
        m_plistGridItems.serialize(archive);
    m_plistPopInitItems.serialize(archive);
    m_plistPopInfo.serialize(archive);
    if (archive.getVersion("__LJDoc") <= 100)
        readOldLayout(archive);
    else
        readLayout(archive, version);
    if (archive.getVersion("__CAtom") < 102) { // the grid has no statements to save with
        m_bReadOnly = true;
        m_bCanSave = false;
    }
}

void DBGridExAttrib::readOldLayout(CArchiveX &archive)
{
    m_strOrgDefaultCond = archive.toStringX();
    m_strOrgSort = archive.toStringX();
    archive.toStringX();
    skipNumbers(archive, 2);
    m_nRowHeight = archive.toInt();
    archive.toStringX();
    setForeColor(Color(archive.toInt()));
    setBackColor(Color(archive.toInt()));
    skipNumbers(archive, 4); // the first is the colour of the background
    m_colorGridLine = Color(archive.toInt());
    skipNumbers(archive, 4);
    m_bReadOnly = true; // such a grid is never saved
}

// The view takes its fonts, its opacity and the colours of its header from the base records.
void DBGridExAttrib::readLayout(CArchiveX &archive, int version)
{
    if (version <= 121) {
        m_strorgGroupBy = version >= 104 ? archive.toStringX() : "";
        m_strOrgDefaultCond = archive.toStringX();
        m_strOrgSort = archive.toStringX();
    }
    m_nSelectType = archive.toInt();
    m_nCellLine = archive.toInt();
    m_nFixedCol = archive.toInt();
    m_nFixedRow = std::clamp(archive.toInt(), 0, MostHeaderRows);
    m_nRowHeight = archive.toInt();
    archive.toInt(); // colour of the background
    setForeColor(Color(archive.toInt()));
    m_colorGridLine = Color(archive.toInt());
    m_colorCellBack = Color(archive.toInt());
    skipNumbers(archive, 3); // two colours of fixed cells, the opacity
    archive.toFont();        // of the rows
    archive.toFont();        // of the header
    readGridFlags(archive);
    if (version >= 113) { // the look of sum rows
        skipNumbers(archive, 2);
        archive.toFont();
    }
    if (version >= 123) {
        m_oaBrowseImage.serialize(archive);
        m_oaHeaderImage.serialize(archive);
        m_mapComboItems.serialize(archive);
    }
}

// The other bits are the designer's own.
void DBGridExAttrib::readGridFlags(CArchiveX &archive)
{
    const auto bit = [flags = archive.toUInt()](int number) { return bool(flags >> number & 1); };
    m_bDirectExec = bit(0);
    m_bReadOnly = bit(1);
    m_bCanSave = bit(9);
    m_bSortEnable = bit(14);
}
