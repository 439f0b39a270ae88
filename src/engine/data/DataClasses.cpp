/*
 * Enters five record classes in RuntimeClasses, each under a number of its own.
 */
#include "engine/data/DataClasses.h"

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/structured/IStructDataNode.h"
#include "foundation/archive/RuntimeClasses.h"

void registerDataClasses()
{
    // The number belongs to the class beside it, so reordering these lines is harmless but
    // swapping numbers would bind them to other classes.
    RuntimeClasses::add<DBMaster>(103);
    RuntimeClasses::add<TableMaster>(104);
    RuntimeClasses::add<FieldMaster>(105);
    RuntimeClasses::add<DocQueryMgr>(264);
    RuntimeClasses::add<ByteDataNode>(407);
}
