#include "engine/widget/ActionDetails.h"

#include "platform/NotBuilt.h"

void URLLinkInfo::serialize(CArchiveX &)
{
    notBuilt("URLLinkInfo::serialize");
}

void ShareButtonInfo::serialize(CArchiveX &)
{
    notBuilt("ShareButtonInfo::serialize");
}

void PostalButtonInfo::serialize(CArchiveX &)
{
    notBuilt("PostalButtonInfo::serialize");
}

void ContactButtonInfo::serialize(CArchiveX &)
{
    notBuilt("ContactButtonInfo::serialize");
}

void ReportButtonInfo::serialize(CArchiveX &)
{
    notBuilt("ReportButtonInfo::serialize");
}
