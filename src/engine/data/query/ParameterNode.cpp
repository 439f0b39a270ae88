#include "engine/data/query/ParameterNode.h"

#include "engine/data/query/NodeLists.h"

void ParameterNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    m_bDBBase = archive.toBoolean();
    m_bUse = archive.toBoolean();
    m_dataLength = archive.toInt();
    m_parameterType = archive.toInt();
    m_dataType = archive.toInt();
    m_linkedVariableList = readTexts(archive);
}

void ParameterNode::open(const SQLNode &source)
{
    if (const auto *parameter = dynamic_cast<const ParameterNode *>(&source)) {
        m_bDBBase = parameter->m_bDBBase;
        m_bUse = parameter->m_bUse;
        m_dataLength = parameter->m_dataLength;
        m_linkedVariableList = parameter->m_linkedVariableList;
        m_parameterType = parameter->m_parameterType;
        m_dataType = parameter->m_dataType;
    }
    SQLNode::open(source);
}
