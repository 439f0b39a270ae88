#pragma once

#include "foundation/CObArray.h"

#include <QString>
#include <QStringList>

// Turns the text of a formula into tokens in the order in which Calculate works them off.
class Compiler
{
public:
    CObArray preParsing(const QString &formula); // a list of Token; empty when the formula cannot be read

    static QStringList makeTokenArray(const QString &formula); // names, operators and brackets as they stand
    static bool isFuncName(const QString &text);
};
