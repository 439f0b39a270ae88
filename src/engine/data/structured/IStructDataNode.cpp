#include "engine/data/structured/IStructDataNode.h"

#include "foundation/archive/CArchiveX.h"

IStructDataNode::Entries readStructDataEntries(CArchiveX &archive)
{
    IStructDataNode::Entries entries;
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        const QString key = archive.toObject().toString();
        entries.append({key, archive.toObject().toString()});
    }
    return entries;
}

template <class Node> void IStructDataNode::readValueList(CArchiveX &archive)
{
    const CArchiveX::Level level(archive);
    if (level.isTooDeep())
        return;
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        m_valueList.push_back(std::make_unique<Node>());
        m_valueList.back()->serialize(archive);
    }
}

void JsonDataNode::serialize(CArchiveX &archive)
{
    m_strName = archive.toStringX();
    m_valueType = archive.toInt();
    m_dataType = archive.toInt();
    if (m_valueType == Group || m_valueType == Records)
        readValueList<JsonDataNode>(archive);
    m_strVariable = archive.toStringX();
    if (archive.getVersion("JsonDataNode") == 2)
        archive.toStringX(); // a mark of the designer's tool
}

void XmlDataNode::serialize(CArchiveX &archive)
{
    const int version = archive.getVersion("XmlDataNode");
    m_strName = archive.toStringX();
    m_valueType = archive.toInt();
    m_dataType = archive.toInt();
    if (m_valueType == List || m_valueType == Group || m_valueType == Records)
        readValueList<XmlDataNode>(archive);
    m_strVariable = archive.toStringX();
    if (version >= 2)
        m_attributes = readStructDataEntries(archive);
    if (version >= 3 && m_valueType == List)
        m_conditionList = readStructDataEntries(archive);
}

void TextDataNode::serialize(CArchiveX &archive)
{
    m_strName = archive.toStringX();
    m_strVariable = archive.toStringX();
    if (archive.getVersion("TextDataNode") == 2)
        archive.toStringX(); // a mark of the designer's tool
}

void ByteDataNode::serialize(CArchiveX &archive)
{
    m_strName = archive.toStringX();
    m_valueType = archive.toInt();
    m_dataType = archive.toInt();
    m_nDataLength = archive.toInt();
    if (m_valueType == List || m_valueType == Group || m_valueType == Records)
        readValueList<ByteDataNode>(archive);
    m_strVariable = archive.toStringX();
    archive.toStringX(); // a mark of the designer's tool
}
