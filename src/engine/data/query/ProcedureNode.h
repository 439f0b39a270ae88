#pragma once

#include "engine/data/query/ParameterNode.h"

// The call of a stored procedure. Its text is the procedure's name.
class ProcedureNode : public SQLNode
{
    STORED_CLASS(ProcedureNode, SQLNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;

    int getDBIndex() const { return m_dbIndex; }
    const std::vector<std::shared_ptr<ParameterNode>> &getParameters() const { return m_arParameters; }
    int getUsedParameterCount() const;

private:
    int m_dbIndex = 0;
    std::vector<std::shared_ptr<ParameterNode>> m_arParameters; // in the order of the call
};
