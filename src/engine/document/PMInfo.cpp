#include "engine/document/PMInfo.h"

#include "platform/NotBuilt.h"

QString PMInfo::getRealValue(const QString &, VudirERer &)
{
    notBuilt("PMInfo::getRealValue");
    return {};
}

QStringList PMInfo::remakeValue(const QStringList &, VudirERer &)
{
    notBuilt("PMInfo::remakeValue");
    return {};
}

CVarArrayX PMInfo::makeParameter(const QStringList &)
{
    notBuilt("PMInfo::makeParameter");
    return {};
}

void PMInfo::setCondInfo(const CArrayX &)
{
    notBuilt("PMInfo::setCondInfo");
}

void PMInfo::setOutputValue(VudirERer &, const VariantX &) const
{
    notBuilt("PMInfo::setOutputValue");
}

QStringList PMInfo::secondTexts(const CArrayX *)
{
    notBuilt("PMInfo::secondTexts");
    return {};
}

CVarArrayX PMInfo::makeArguments(const CArrayX *, VudirERer &)
{
    notBuilt("PMInfo::makeArguments");
    return {};
}
