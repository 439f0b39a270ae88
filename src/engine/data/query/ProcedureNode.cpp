#include "engine/data/query/ProcedureNode.h"

#include "engine/data/query/NodeLists.h"

#include <algorithm>

void ProcedureNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    m_dbIndex = archive.toInt();
    m_arParameters = readRecords<ParameterNode>(archive, *this);
}

void ProcedureNode::open(const SQLNode &source)
{
    if (const auto *procedure = dynamic_cast<const ProcedureNode *>(&source)) {
        m_dbIndex = procedure->m_dbIndex;
        m_arParameters = copyRecords(procedure->m_arParameters, *this);
    }
    SQLNode::open(source);
}

int ProcedureNode::getUsedParameterCount() const
{
    return int(std::count_if(m_arParameters.begin(), m_arParameters.end(),
                             [](const auto &parameter) { return parameter->getUse(); }));
}
