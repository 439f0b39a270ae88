#include "engine/data/query/FieldNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/NodeLists.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/TableNode.h"
#include "engine/data/query/TieNode.h"

void FieldNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    const int version = archive.getVersion("VK_SQLNode");
    m_fieldName = archive.toStringX();
    m_alias = archive.toStringX();
    m_tail = archive.toStringX();
    m_linkedVariableList = readTexts(archive);
    m_fieldKind = archive.toInt();
    m_dataType = archive.toInt();
    m_fieldIndex = archive.toInt();
    m_isLoadKey = archive.toBoolean();
    if (version > 100)
        m_fieldKey = archive.toStringX();
    if (version >= 102)
        m_isAutoIncrease = archive.toInt() & 1;
    if (version >= 103)
        m_tieFieldList = readRecords<TieNode>(archive, *this);
}

void FieldNode::open(const SQLNode &source)
{
    if (const auto *field = dynamic_cast<const FieldNode *>(&source)) {
        m_fieldName = field->m_fieldName;
        m_alias = field->m_alias;
        m_tail = field->m_tail;
        m_linkedVariableList = field->m_linkedVariableList;
        m_fieldKind = field->m_fieldKind;
        m_dataType = field->m_dataType;
        m_fieldIndex = field->m_fieldIndex;
        m_isLoadKey = field->m_isLoadKey;
        m_tieFieldList = copyRecords(field->m_tieFieldList, *this);
    }
    SQLNode::open(source);
}

QString FieldNode::toQuery() const
{
    const QString column = columnText();
    if (getSqlMode() != DBMgrNode::Select)
        return column;
    const auto *table = dynamic_cast<const TableNode *>(getParent());
    const bool hasPrefix = table && getTableCount() > 1 && m_fieldKind != Expression;
    const QString text = withFunction(hasPrefix ? table->getTableAlias() + '.' + column : column);
    if (m_alias.isEmpty())
        return text;
    return (m_fieldKind == Expression ? '(' + text + ')' : text) + " AS " + m_alias;
}

int FieldNode::getMappingFieldIndex(const ListColumn &column) const
{
    const QString variable = m_linkedVariableList.value(0);
    if (!variable.isEmpty())
        return !column.browseVar.isEmpty() && column.browseVar == getProperVarName(variable) ? 1 : -1;
    const QString name = getProperVarName(m_alias.isEmpty() ? m_fieldName : m_alias);
    return column.columnName == name || column.field == name ? 1 : -1;
}

void FieldNode::walk(NodeProperties &properties)
{
    SQLNode::walk(properties);
    properties.value("isLoadKey", m_isLoadKey);
    properties.value("isAutoIncrease", m_isAutoIncrease);
    properties.value("fieldKind", m_fieldKind);
    properties.value("dataType", m_dataType);
    properties.value("fieldIndex", m_fieldIndex);
    properties.value("fieldKey", m_fieldKey);
    properties.value("fieldName", m_fieldName);
    properties.value("alias", m_alias);
    properties.value("tail", m_tail);
    properties.list("linkedVariablePPList", m_linkedVariableList);
    properties.list("tieFieldPPList", m_tieFieldList);
}

QString FieldNode::getProperVarName(const QString &text)
{
    const QStringList parts = text.split('.');
    return QString(parts.size() > 1 ? parts.at(1) : text).remove('#');
}

QString FieldNode::columnText() const
{
    const bool isNamedApart = m_fieldKind == Substring || m_fieldKind == IfNull;
    return isNamedApart && !m_fieldName.isEmpty() ? m_fieldName : scanTableInfo(m_strText);
}

QString FieldNode::withFunction(const QString &column) const
{
    const auto call = [](const QString &name, const QString &arguments) { return name + '(' + arguments + ')'; };
    const QString arguments = m_tail.isEmpty() ? column : column + ',' + m_tail;
    switch (m_fieldKind) {
    case Average:
        return call("AVG", column);
    case Count:
        return call("COUNT", column);
    case Sum:
        return call("SUM", column);
    case Minimum:
        return call("MIN", column);
    case Maximum:
        return call("MAX", column);
    case Substring:
        return call("[SUBSTR] ", arguments);
    case IfNull:
        // Without a tail the text holds both arguments, with symbols in front of their columns.
        return call("[ISNULL] ", m_tail.isEmpty() && column.contains(',') ? scanTableInfo(m_strText) : arguments);
    default:
        return column;
    }
}
