#include "engine/script/machine/ExprItem.h"

#include "engine/script/machine/StoredList.h"
#include "foundation/archive/CArchiveX.h"

namespace {

// Which parts the record of a kind has, in their order.
enum Part { Args = 1, Object = 2, SecondMember = 4, Index = 8, IndexProperty = 16 };

const int s_parts[] = {
    0,                                    // OpItem
    0,                                    // IDItem
    Args,                                 // FuncItem
    Object,                               // ObjectItem
    Object | SecondMember,                // ObjectItemEx
    Args | Object,                        // FuncObjItem
    Args | Object | SecondMember,         // FuncObjItemEx
    Object,                               // TempItem
    Object | SecondMember,                // TempItemEx
    Args | Object,                        // FuncTempItem
    Args | Object | SecondMember,         // FuncTempItemEx
    Object | Index | IndexProperty,       // TempItemS
    Object | SecondMember | Index,        // TempItemExS
    Args | Object | Index,                // FuncTempItemS
    Args | Object | SecondMember | Index, // FuncTempItemExS
    Args,                                 // FormatIDItem
};

// Older files have 16 bits for the number of a statement, so 65535 stands for none in newer ones too.
int readExeId(CArchiveX &archive)
{
    const int id = archive.getScriptVersion() >= 10 ? archive.toInt() : archive.toWord();
    return id == 0xffff ? -1 : id;
}

} // namespace

std::unique_ptr<ExprItem> ExprItem::read(CArchiveX &archive, int kind)
{
    if (kind < 0 || kind >= int(std::size(s_parts)))
        return nullptr;
    auto item = std::make_unique<ExprItem>();
    item->kind = ItemKind(kind);
    const int version = archive.getScriptVersion();
    if (version >= 1)
        item->exeId = readExeId(archive);
    item->symId = archive.toInt();
    if (version >= 2)
        archive.toInt(); // source line

    const int parts = s_parts[kind];
    if (!parts)
        return item;
    item->call = std::make_unique<Call>();
    if (parts & Args)
        item->call->args = readWordList(archive);
    if (parts & Object) {
        item->call->objId = archive.toInt();
        item->call->propId = archive.toInt();
    }
    if (parts & SecondMember) {
        item->call->propIdEx = archive.toInt();
        item->call->hasArgsEx = archive.toBoolean();
        if (item->call->hasArgsEx)
            item->call->argsEx = readWordList(archive);
    }
    if (parts & Index)
        item->call->atomIndex = archive.toInt();
    if (parts & IndexProperty && version >= 5)
        archive.toInt(); // an expression that nothing uses
    return item;
}
