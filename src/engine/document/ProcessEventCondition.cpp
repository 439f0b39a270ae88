#include "engine/document/ProcessEventCondition.h"

#include "platform/NotBuilt.h"

ProcessEventCondition::ProcessEventCondition(const QStringList &)
{
}

int ProcessEventCondition::getConvertConditionType(const QString &)
{
    notBuilt("ProcessEventCondition::getConvertConditionType");
    return {};
}

void ProcessEventCondition::serialize(CArchiveX &)
{
    notBuilt("ProcessEventCondition::serialize");
}

bool ProcessEventCondition::compare(VudirERer &) const
{
    notBuilt("ProcessEventCondition::compare");
    return {};
}
