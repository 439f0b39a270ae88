/*
 * The methods report their names to notBuilt() and store nothing; those with a result return a
 * null text, false or an empty list. The constructor differs: it has an empty body and reports
 * nothing.
 */
#include "foundation/VxDataRow.h"

#include "platform/NotBuilt.h"

// The texts are ignored, so the row starts out as its members' defaults make it.
VxDataRow::VxDataRow(const QStringList &)
{
}

QString VxDataRow::getAt(int) const
{
    notBuilt("VxDataRow::getAt");
    return {};
}

bool VxDataRow::isNull(int) const
{
    notBuilt("VxDataRow::isNull");
    return {};
}

QStringList VxDataRow::toStringList() const
{
    notBuilt("VxDataRow::toStringList");
    return {};
}

void VxDataRow::reserve(int, int)
{
    notBuilt("VxDataRow::reserve");
}

void VxDataRow::add(const QString &)
{
    notBuilt("VxDataRow::add");
}

void VxDataRow::add(const char *, qsizetype)
{
    notBuilt("VxDataRow::add");
}

void VxDataRow::setAt(int, const QString &)
{
    notBuilt("VxDataRow::setAt");
}

void VxDataRow::insertAt(int, const QString &)
{
    notBuilt("VxDataRow::insertAt");
}

void VxDataRow::removeAll()
{
    notBuilt("VxDataRow::removeAll");
}
