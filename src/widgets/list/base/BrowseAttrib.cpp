/*
 * Restores the common settings of a list from an archive and answers lookups over its columns.
 * serialize() reads in stored order, after the fields of LandAttrib, and leaves the arrays to
 * readLists() and the packed switches to readFlags(). The archive's version decides which of the
 * later fields are present. A column's position in the vector is its number, which
 * getColIDFromName() returns and insertColumn() can shift.
 */
#include "widgets/list/base/BrowseAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CStringArray.h"

namespace {

// Every column costs memory in every row; a damaged file could name one column without end.
constexpr size_t MostColumns = 2000;

} // namespace

void BrowseAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    readLists(archive);
    m_nDBIndex = archive.toInt();
    m_clrHeaderBack = Color(archive.toInt());
    m_clrHeaderFont = Color(archive.toInt());
    m_nLineGap = archive.toInt();
    m_nHeaderMargin = archive.toInt();
    // Records up to version 121 hold this text and the three further down; in later ones, reading
    // them would swallow the fields that follow. Version 121 has both these texts and the header
    // font.
    if (version <= 121)
        m_strOrgSQLComment = archive.toStringX();
    setForeColor(Color(archive.toInt()));
    setBackColor(Color(archive.toInt()));
    if (version <= 121) {
        m_strOrgSort = archive.toStringX();
        m_strorgGroupBy = archive.toStringX();
        m_strOrgDefaultCond = archive.toStringX();
    }
    readFlags(archive);
    if (version >= 117)
        m_nItemHeight = archive.toInt();
    if (version >= 121)
        m_fontHeader = archive.toFont();
}

QString BrowseAttrib::getTableName(bool stored) const
{
    return commonName(&BrowseAtom::getTableName, stored);
}

QString BrowseAttrib::getFieldName(bool stored) const
{
    return commonName(&BrowseAtom::getFieldName, stored);
}

// Of several columns with the same name the first is found. An empty name gives -1 even if some
// column has no name.
int BrowseAttrib::getColIDFromName(const QString &browseVar) const
{
    const BrowseColumns &columns = getColumnList();
    const auto found = std::ranges::find(columns, browseVar, &BrowseAtom::browseVar);
    return browseVar.isEmpty() || found == columns.end() ? -1 : int(found - columns.begin());
}

// With three columns, index 1 moves the old columns 1 and 2 to 2 and 3, while -1 or 3 appends. The
// column must not be null, since the lookups dereference each entry unchecked.
void BrowseAttrib::insertColumn(int index, std::shared_ptr<BrowseAtom> column)
{
    const bool isInside = index >= 0 && size_t(index) < m_oaBrowseAtom.size();
    m_oaBrowseAtom.insert(isInside ? m_oaBrowseAtom.begin() + index : m_oaBrowseAtom.end(), std::move(column));
}

void BrowseAttrib::readLists(CArchiveX &archive)
{
    CObArray columns;
    CStringArray sums;
    CStringArray conditions;
    columns.serialize(archive);
    m_oaAppInfoAtom.serialize(archive);
    m_oaRecordAtom.serialize(archive);
    sums.serialize(archive);
    conditions.serialize(archive);

    for (BrowseAtom *column : columns.all<BrowseAtom>()) {
        // The whole array has been read by now, so dropping the columns beyond the limit does not
        // disturb the reads that follow.
        if (m_oaBrowseAtom.size() < MostColumns)
            m_oaBrowseAtom.push_back(shared(column));
    }
    m_saOrgSumInfo = sums.toStringList();
    for (const QVariant &value : conditions.nsArray()) {
        if (const auto *condition = objectCast<BrowseCondInfo>(value))
            m_saCondition.append(*condition);
    }
}

// The other bits are the designer's own.
void BrowseAttrib::readFlags(CArchiveX &archive)
{
    const auto bit = [flags = archive.toInt()](int number) { return bool(flags >> number & 1); };
    m_bMultiSelect = bit(1);
    m_bCheckBoxes = bit(2);
    m_bGridLines = bit(4);
    m_bAllLoad = bit(5);
    m_bDirectExec = bit(6);
    m_bHideProgress = bit(9);
    // The stored bit has the opposite sense: flags of 2048, which is bit 11 alone, give false.
    m_bUnlockHeader = !bit(11);
    m_bHeaderHidden = bit(16);
}

// Each round overwrites the name, so columns with A, B and C give C, while A, "" and C stop at the
// second and give "". Without columns the result is "" too.
QString BrowseAttrib::commonName(const QString &(BrowseAtom::*nameOf)(bool) const, bool stored) const
{
    QString name = "";
    for (const auto &column : m_oaBrowseAtom) {
        name = (*column.*nameOf)(stored);
        if (name.isEmpty())
            break;
    }
    return name;
}
