#include "foundation/archive/RuntimeClasses.h"

#include "foundation/containers/CMapWordToStringX.h"
#include "foundation/containers/CObMapX.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/containers/CUIntArray.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/graphics/ObjectPen.h"

#include <unordered_map>
#include <vector>

namespace {

std::vector<const StoredClass *> idToClass;
std::unordered_map<const StoredClass *, int> classToId;

} // namespace

const StoredClass *RuntimeClasses::getRuntimeClass(int id)
{
    return id >= 0 && id < getCount() ? idToClass[id] : nullptr;
}

int RuntimeClasses::getId(const StoredClass &type)
{
    const auto found = classToId.find(&type);
    return found == classToId.end() ? -1 : found->second;
}

int RuntimeClasses::getCount()
{
    return int(idToClass.size());
}

void RuntimeClasses::setRuntimeClass(int id, const StoredClass &type)
{
    if (id >= getCount())
        idToClass.resize(id + 1);
    Q_ASSERT_X(!idToClass[id] || idToClass[id] == &type, type.name, "its number already belongs to another class");
    idToClass[id] = &type;
    classToId[&type] = id;
}

void registerFoundationClasses()
{
    RuntimeClasses::add<CObArray>(1);
    RuntimeClasses::add<CStringArray>(3);
    RuntimeClasses::add<CUIntArray>(6);
    RuntimeClasses::add<CMapX>(10);
    RuntimeClasses::add<CMapWordToStringX>(12);
    RuntimeClasses::add<CObMapX>(15);
    RuntimeClasses::add<ObjectBrush>(114);
    RuntimeClasses::add<ObjectFont>(115);
    RuntimeClasses::add<ObjectPen>(116);
    RuntimeClasses::add<ObjectImage>(117);
    RuntimeClasses::add<CArrayX>(121);
}
