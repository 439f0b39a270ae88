/*
 * Reads the stored statements of a compiled script from an archive. Each serialize lets its base
 * class read first, so the order of the calls is the order of the bytes, and one value read too
 * often or too seldom shifts what follows.
 */
#include "engine/script/machine/ExeCore.h"

#include "engine/script/machine/StoredList.h"

void ExeCore::serialize(CArchiveX &archive)
{
    m_wNextExeId = archive.toInt();
    skipServerExecute(archive, "__ExeCore");
}

void AssignExe::serialize(CArchiveX &archive)
{
    ExeCore::serialize(archive);
    m_wLOpndKey = archive.toInt();
    m_wROpndKey = archive.toInt();
}

void BlockExe::serialize(CArchiveX &archive)
{
    ExeCore::serialize(archive);
    m_exprItemTable = readTable(archive, [&archive] { return ExprItem::read(archive, archive.toInt()); });
    m_exprExeTable = readTable(archive, [&archive] {
        ExeCore(ExeKind::Assign).serialize(archive); // an expression begins like a statement
        return readWordList(archive);
    });
}

const ExprItem *BlockExe::getExprItem(int id) const
{
    return id >= 0 && id < int(m_exprItemTable.size()) ? m_exprItemTable[id].get() : nullptr;
}

// The pointer leads into the table, so it is good only until serialize fills the table anew.
const std::vector<int> *BlockExe::getExprExe(int id) const
{
    return id >= 0 && id < int(m_exprExeTable.size()) ? &m_exprExeTable[id] : nullptr;
}

void DeclVarExe::serialize(CArchiveX &archive)
{
    BlockExe::serialize(archive);
    // In old versions a symbol takes no bytes, so the bytes left say nothing about their number.
    m_nSymbols = qBound(0, archive.toInt(), 0xffff);
    // Stops at the end of the archive too, so a count of 65535 in a short file costs no empty
    // rounds; m_nSymbols keeps the count all the same.
    for (int i = 0; i < m_nSymbols && !archive.atEnd(); ++i)
        skipServerExecute(archive, "__Symbol");

    if (getExeKind() == ExeKind::Function) {
        if (archive.getScriptVersion() >= 7) {
            for (int names = archive.toCount(); names > 0; --names)
                archive.toStringX(); // names of objects that nothing uses
        }
    } else {
        m_wCondKey = archive.toInt();
        m_wBranchKey = archive.toInt();
    }
}
