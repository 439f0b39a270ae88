#include "engine/widget/Calculate.h"

#include "platform/NotBuilt.h"

Calculate::Calculate(DBMaster *, const CObArray &, const AtomMap *, int) {}

QString Calculate::getResult()
{
    notBuilt("Calculate::getResult");
    return {};
}
