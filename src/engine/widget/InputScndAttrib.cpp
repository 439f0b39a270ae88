/*
 * Answers the record calls of InputScndAttrib by passing each method's name to notBuilt(). The
 * parameters have no names, so no argument is read, and no member changes. Where a result is due,
 * the empty braces give the default of its type: false for a bool, a null string for a QString.
 */
#include "engine/widget/InputScndAttrib.h"

#include "platform/NotBuilt.h"

void InputScndAttrib::serialize(CArchiveX &)
{
    notBuilt("InputScndAttrib::serialize");
}

void InputScndAttrib::copyStruct(const Attrib *)
{
    notBuilt("InputScndAttrib::copyStruct");
}

bool InputScndAttrib::assignCopy(const Attrib *, int)
{
    notBuilt("InputScndAttrib::assignCopy");
    return {};
}

QString InputScndAttrib::getTableName(bool) const
{
    notBuilt("InputScndAttrib::getTableName");
    return {};
}

void InputScndAttrib::setTableName(const QString &, bool)
{
    notBuilt("InputScndAttrib::setTableName");
}

QString InputScndAttrib::getFieldName(bool) const
{
    notBuilt("InputScndAttrib::getFieldName");
    return {};
}

void InputScndAttrib::setFieldName(const QString &, bool)
{
    notBuilt("InputScndAttrib::setFieldName");
}

QString InputScndAttrib::getFieldType() const
{
    notBuilt("InputScndAttrib::getFieldType");
    return {};
}

bool InputScndAttrib::isCharType() const
{
    notBuilt("InputScndAttrib::isCharType");
    return {};
}
