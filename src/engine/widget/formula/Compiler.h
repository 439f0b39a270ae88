#pragma once

#include "foundation/containers/CObArray.h"

#include <QString>
#include <QStringList>

// Turns the text of a formula into tokens in the order in which Calculate works them off: first the operands, then the
// operator. A formula is an expression such as "PRICE * 2 + TAX", or one function: "@ROUND(PRICE, -3, U)".
class Compiler
{
public:
    // What a token does, as files store it.
    enum TokenType {
        At = 0,
        And = 1,
        Average = 2,
        Comma = 3,
        DateAmount = 4,
        DateTerm = 5,
        Divide = 6,
        Equal = 7,
        GreaterEqualStored = 8, // some files hold these three in place of 46 to 48
        Greater = 9,
        If = 10,
        OpenBracket = 11,
        LessEqualStored = 12,
        Less = 13,
        Max = 14,
        Min = 15,
        Minus = 16,
        Multiply = 17,
        NotEqualStored = 18,
        Or = 19,
        Plus = 20,
        CloseBracket = 22,
        Round = 23,
        OpenBrace = 32,
        CloseBrace = 33,
        Assign = 34,
        True = 35,
        False = 36,
        Sum = 41,
        Colon = 42,
        Join = 44,
        GreaterEqual = 46,
        LessEqual = 47,
        NotEqual = 48,
        Negate = 49,
        Other = 51,
        Distance = 54,
        TimeTerm = 55
    };

    static CObArray preParsing(const QString &formula);        // a list of Token; empty when the formula cannot be read
    static QStringList makeTokenArray(const QString &formula); // names, operators and brackets as they stand
    static bool isFuncName(const QString &text);
    static int getTokenType(const QString &text); // a TokenType
};
