/*
 * Restores one list column from an archive, turns codes into display texts and writes values for
 * SQL statements. serialize() reads the fields in stored order and has readFlags() take the packed
 * switches midway. The display format goes through setDisplay(), which drops the code table that
 * getValueByUserType() builds from it at the next lookup.
 */
#include "widgets/list/base/BrowseAtom.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/archive/CArchiveX.h"

#include <algorithm>

namespace {

int boundedWidth(int width)
{
    return std::clamp(width, 0, 10000);
}

} // namespace

void BrowseAtom::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_strLabel = archive.toStringX();
    m_nOrder = archive.toInt();
    m_strUserType = archive.toStringX();
    m_strBrowseVar = archive.toStringX();
    setDisplay(archive.toStringX());
    m_nDBIndex = archive.toInt();
    m_strOwner = archive.toStringX();
    // Both copies start equal, but setTable() and setField() change only the m_strOrg ones, so
    // getTableName(false) goes on giving the archived name.
    m_strTable = m_strOrgTable = archive.toStringX();
    m_strField = m_strOrgField = archive.toStringX();
    m_strType = archive.toStringX();
    m_nLen = archive.toInt();
    m_nPeriod = archive.toInt();
    m_nAlignType = archive.toInt();
    m_nRealLen = boundedWidth(archive.toInt());
    m_nColumnWidth = boundedWidth(archive.toInt());
    m_nDisplayOrHide = archive.toInt();
    // Has to run at this point: it takes the flags and, when bit 20 is set, a text from the
    // archive, so elsewhere the later reads would start at the wrong place.
    readFlags(archive);
    const int version = archive.getVersion("__CAttrib");
    if (version >= 113) {
        m_bVisible = archive.toBoolean();
        m_bFixDataSumCheck = archive.toBoolean();
        m_nColumnType = archive.toInt();
        m_nColumnKind = archive.toInt();
        m_strSumData = archive.toStringX();
    }
    if (version >= 125) {
        m_strDocumentSerialNumber = archive.toStringX();
        m_strDocumentFilePath = archive.toStringX();
    }
}

void BrowseAtom::setDisplay(const QString &display)
{
    m_strOrgDisplay = display;
    m_displayMapByUserType.reset();
}

std::optional<QString> BrowseAtom::getValueByUserType(const QString &code) const
{
    if (!m_displayMapByUserType)
        m_displayMapByUserType = makeDisplayMapByUserType();
    const auto found = m_displayMapByUserType->constFind(code);
    return found == m_displayMapByUserType->cend() ? std::nullopt : std::optional(*found);
}

Qt::Alignment BrowseAtom::alignment() const
{
    return m_nAlignType == 1 ? Qt::AlignHCenter : m_nAlignType == 2 ? Qt::AlignRight : Qt::AlignLeft;
}

void BrowseAtom::setWidth(int width)
{
    m_nRealLen = boundedWidth(width);
}

// The other bits are the designer's own.
void BrowseAtom::readFlags(CArchiveX &archive)
{
    const auto bit = [flags = archive.toUInt()](int number) { return bool(flags >> number & 1); };
    m_bLoadField = bit(8);
    m_bSumCheck = bit(9);
    m_bParent = bit(10);
    m_bChild = bit(11);
    m_bSameDataHide = bit(14);
    // The lowest set bit wins: 17 and 18 together give 1.
    m_nColumnKind = bit(16) ? 0 : bit(17) ? 1 : bit(18) ? 2 : 0; // from version 113 on the kind follows
    if (bit(20))
        m_strColumnName = archive.toStringX();
}

// "$USER:1=Cash,2=Card" gives 1 the text Cash and 2 the text Card; "$PERIOD:" and what follows it
// are cut off first. A repeated code keeps its last text.
BrowseAtom::CodeMap BrowseAtom::makeDisplayMapByUserType() const
{
    CodeMap texts;
    if (!m_strOrgDisplay.contains(DisplayKind::User))
        return texts;
    const QString items = m_strOrgDisplay.mid(DisplayKind::User.size()).section(DisplayKind::Period, 0, 0);
    for (const QString &item : items.split(u',')) {
        // An equals sign goes before a dollar sign, so "A=5$" gives A the text "5$"; an item with
        // neither is left out.
        const qsizetype separator = item.indexOf(item.contains(u'=') ? u'=' : u'$');
        if (separator >= 0)
            texts.insert(item.first(separator), item.sliced(separator + 1));
    }
    return texts;
}

QString columnLiteral(const BrowseAtom &column, const QString &value, const DataSourceInfo *source)
{
    if (column.dataType() == u"datetime" && source && source->getDbKind() == DataSourceInfo::MsSql)
        return '\'' + sqlText(sqlDateTime(value, source), source) + '\''; // a bare number would count days
    // A "char" value is quoted even when it consists of digits, so 007 keeps its zeros.
    return column.dataType() == u"char" ? '\'' + sqlText(value, source) + '\'' : sqlLiteral(value, source);
}
