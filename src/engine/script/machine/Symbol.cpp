/*
 * Rebuilds one symbol of a compiled script from the archive: a kind number, then a part that
 * depends on the script version, then the fields of that kind. The reads must keep this order,
 * because a skipped or extra one shifts all that follow.
 */
#include "engine/script/machine/Symbol.h"

#include "engine/script/machine/StoredList.h"

Symbol Symbol::read(CArchiveX &archive)
{
    // Stored numbers are places in this list, not values of the enum: 0 is Constant here but
    // Variable there.
    static constexpr SymbolKind Kinds[] = {SymbolKind::Constant, SymbolKind::Variable, SymbolKind::Function,
                                           SymbolKind::Field};
    const int stored = archive.toInt();
    if (stored < 0 || stored >= int(std::size(Kinds)))
        return {};
    Symbol symbol(Kinds[stored]);
    skipServerExecute(archive, "__Symbol");
    switch (symbol.m_kind) {
    case SymbolKind::Constant:
        switch (archive.toInt()) {
        case Integer:
            symbol.setValueWithInt(archive.toInt());
            break;
        case Double:
            symbol.setValueWithDouble(archive.toDouble());
            break;
        case String:
            symbol.setValueWithString(archive.toStringX());
            break;
        default:
            break;
        }
        break;
    case SymbolKind::Function:
        symbol.m_strName = archive.toStringX();
        symbol.m_wExeId = archive.toInt();
        if (archive.getScriptVersion() >= 4)
            archive.toInt(); // source line
        break;
    case SymbolKind::Field:
        symbol.m_strName = archive.toStringX();
        break;
    default:
        break;
    }
    return symbol;
}
