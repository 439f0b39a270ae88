#include "engine/data/DataClasses.h"

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/structured/IStructDataNode.h"
#include "foundation/archive/RuntimeClasses.h"

namespace {

// Nodes are read in place by their owners. Only this kind may also stand behind a number, and must be read there too.
class StoredByteDataNode : public ISerializeX
{
    STORED_CLASS(StoredByteDataNode, ISerializeX)
public:
    void serialize(CArchiveX &archive) override { m_node.serialize(archive); }

private:
    ByteDataNode m_node;
};

} // namespace

void registerDataClasses()
{
    RuntimeClasses::add<DBMaster>(103);
    RuntimeClasses::add<TableMaster>(104);
    RuntimeClasses::add<FieldMaster>(105);
    RuntimeClasses::add<DocQueryMgr>(264);
    RuntimeClasses::add<StoredByteDataNode>(407);
}
