#include "foundation/archive/ISerializeX.h"

const StoredClass &ISerializeX::staticClass()
{
    static const StoredClass type{"ISerializeX", nullptr, nullptr};
    return type;
}
