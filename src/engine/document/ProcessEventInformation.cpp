#include "engine/document/ProcessEventInformation.h"

#include "platform/NotBuilt.h"

ProcessEventInformation::ProcessEventInformation(const std::shared_ptr<PMInfo> &)
{
}

void ProcessEventInformation::serialize(CArchiveX &)
{
    notBuilt("ProcessEventInformation::serialize");
}

bool ProcessEventInformation::compare(VudirERer &) const
{
    notBuilt("ProcessEventInformation::compare");
    return {};
}

VariantX ProcessEventInformation::execute(VudirERer &)
{
    notBuilt("ProcessEventInformation::execute");
    return {};
}

const CObArray *ProcessEventInformation::getCurrentInfo(const CObArray *, int, int)
{
    notBuilt("ProcessEventInformation::getCurrentInfo");
    return {};
}

void ProcessEventInformation::convertProcessing(CObArray *)
{
    notBuilt("ProcessEventInformation::convertProcessing");
}
