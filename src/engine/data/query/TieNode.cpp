/*
 * Reads and copies the names and the flag of a tie, in the fixed order in which the archive holds
 * them.
 */
#include "engine/data/query/TieNode.h"

#include "foundation/archive/CArchiveX.h"

void TieNode::serialize(CArchiveX &archive)
{
    SQLNode::serialize(archive);
    m_tieName = archive.toStringX();
    m_linkedVariable = archive.toStringX();
    // Only the lowest bit counts: 3 gives true, 2 gives false.
    m_isScriptVariable = archive.toInt() & 1;
}

void TieNode::open(const SQLNode &source)
{
    if (const auto *tie = dynamic_cast<const TieNode *>(&source)) {
        m_tieName = tie->m_tieName;
        m_linkedVariable = tie->m_linkedVariable;
        m_isScriptVariable = tie->m_isScriptVariable;
    }
    SQLNode::open(source);
}
