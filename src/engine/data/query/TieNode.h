#pragma once

#include "engine/data/query/SQLNode.h"

// A further variable that belongs to a column.
class TieNode : public SQLNode
{
    STORED_CLASS(TieNode, SQLNode)
public:
    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;

    QString getTieName() const { return m_tieName; }
    QString getLinkedVariable() const { return m_linkedVariable; }
    bool isScriptVariable() const { return m_isScriptVariable; } // else a widget

private:
    QString m_tieName;
    QString m_linkedVariable;
    bool m_isScriptVariable = false;
};
