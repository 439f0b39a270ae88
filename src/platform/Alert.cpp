#include "platform/Alert.h"

#include "platform/NotBuilt.h"

namespace plat {

void show(const Alert &)
{
    notBuilt("show");
}

const Alert *shownAlert()
{
    notBuilt("shownAlert");
    return {};
}

void answer(int, const QString &)
{
    notBuilt("answer");
}

} // namespace plat
