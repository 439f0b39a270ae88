#include "engine/widget/bases/InputScndAttrib.h"

#include "foundation/archive/CArchiveX.h"

#include <iterator>

namespace {

struct FieldType
{
    const char *name;
    bool isText;
};

const FieldType fieldTypes[] = {
    // by InputScndAttrib::Type
    {"char", true},    {"int", false},     {"text", true},   {"float", false},
    {"double", false}, {"datetime", true}, {"image", false},
};

const FieldType *findFieldType(int type)
{
    return type >= 0 && type < int(std::size(fieldTypes)) ? &fieldTypes[type] : nullptr;
}

} // namespace

void InputScndAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    m_strDSN = m_strOrgDSN = archive.toStringX();
    m_strTableName = m_strOrgTableName = archive.toStringX();
    m_strFieldName = m_strOrgFieldName = archive.toStringX();
    m_nDBIndex = archive.toInt();
    m_nFieldLength = archive.toInt();
    m_nType = qMax(archive.toInt(), 0);
    const int flags = archive.toUInt();
    m_bLoadField = flags & 0x001;
    m_bAutoLoad = flags & 0x002;
    m_bAutoIncrease = flags & 0x004;
    m_bSaveField = flags & 0x008;
    m_bSaveFieldTie = flags & 0x010;
    m_bSureInput = flags & 0x020;
    m_bSureInputScroll = flags & 0x040;
    m_bIsFormatData = flags & 0x400;
    if (archive.getVersion("__CAttrib") >= 126)
        m_joinDataManager.serialize(archive);
}

void InputScndAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const InputScndAttrib *>(source))
        m_nFieldLength = other->m_nFieldLength;
}

bool InputScndAttrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    if (!LabelAttrib::assignCopy(source, copyOption))
        return false;
    const auto *other = dynamic_cast<const InputScndAttrib *>(source);
    if (!other)
        return true;
    m_nType = other->m_nType;
    m_nDBIndex = other->m_nDBIndex;
    m_bLoadField = other->m_bLoadField;
    m_bAutoLoad = other->m_bAutoLoad;
    m_bAutoIncrease = other->m_bAutoIncrease;
    m_bSaveField = other->m_bSaveField;
    m_bSaveFieldTie = other->m_bSaveFieldTie;
    m_bSureInput = other->m_bSureInput;
    m_bSureInputScroll = other->m_bSureInputScroll;
    m_bOrderBy = other->m_bOrderBy;
    m_bAloneLoad = other->m_bAloneLoad;
    m_bSearchField = other->m_bSearchField;
    m_bIsFormatData = other->m_bIsFormatData;
    if (copyOption == CopyOption::ForRow) { // a list row keeps what its list bound
        m_strDSN = other->m_strDSN;
        m_strTableName = other->m_strTableName;
        m_strFieldName = other->m_strFieldName;
        m_saSubFieldList = other->m_saSubFieldList;
    } else {
        m_strOrgDSN = other->m_strOrgDSN;
        m_strOrgTableName = other->m_strOrgTableName;
        m_strOrgFieldName = other->m_strOrgFieldName;
        m_saOrgSubFieldList = other->m_saOrgSubFieldList;
    }
    return true;
}

QString InputScndAttrib::getTableName(bool stored) const
{
    return stored ? m_strOrgTableName : m_strTableName;
}

void InputScndAttrib::setTableName(const QString &name, bool isSetOrg)
{
    m_strTableName = name;
    if (isSetOrg)
        m_strOrgTableName = name;
}

QString InputScndAttrib::getFieldName(bool stored) const
{
    return stored ? m_strOrgFieldName : m_strFieldName;
}

void InputScndAttrib::setFieldName(const QString &name, bool isSetOrg)
{
    m_strFieldName = name;
    if (isSetOrg)
        m_strOrgFieldName = name;
}

QString InputScndAttrib::getFieldType() const
{
    const FieldType *type = findFieldType(m_nType);
    return type ? type->name : "";
}

bool InputScndAttrib::isCharType() const
{
    const FieldType *type = findFieldType(m_nType);
    return type && type->isText;
}
