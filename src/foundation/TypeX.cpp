/*
 * The three functions report their names to notBuilt() and return a null text or false, whatever
 * the argument.
 */
#include "foundation/TypeX.h"

#include "platform/NotBuilt.h"

QString TypeX::toString(double)
{
    notBuilt("TypeX::toString");
    return {};
}

QString TypeX::getMimeTypeWithExtension(const QString &)
{
    notBuilt("TypeX::getMimeTypeWithExtension");
    return {};
}

bool TypeX::isDocumentType(const QString &)
{
    notBuilt("TypeX::isDocumentType");
    return {};
}
