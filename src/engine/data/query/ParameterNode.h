#pragma once

#include "engine/data/query/SQLNode.h"

#include <QStringList>

// A parameter of a stored procedure. Its text is the parameter's name.
class ParameterNode : public SQLNode
{
    STORED_CLASS(ParameterNode, SQLNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;

    bool getDBBase() const { return m_bDBBase; }
    bool getUse() const { return m_bUse; }
    int getDataLength() const { return m_dataLength; }
    int getParameterType() const { return m_parameterType; } // 0 in, 1 in and out, 2 out
    int getDataType() const { return m_dataType; }
    const QStringList &getLinkedVariables() const { return m_linkedVariableList; }

private:
    bool m_bDBBase = false;
    bool m_bUse = false;
    int m_dataLength = 0;
    QStringList m_linkedVariableList;
    int m_parameterType = 0;
    int m_dataType = 0;
};
