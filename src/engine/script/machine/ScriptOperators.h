#pragma once

#include <QtGlobal>

class VariantX;

// The operators of scripts by their codes in files, for values of any kind.
enum class Operator {
    Plus,
    Minus,
    Multiply,
    Division,
    Modulus,
    Concat,
    Equal,
    LessThan,
    GreaterThan,
    LessEqual,
    GreaterEqual,
    NotEqual,
    And,
    Or,
    Negate, // of the left value alone
    Square, // the left value to the power of the right one
};

// The result may be one of the operands. When `isLeftFree`, the left value may be used up for it.
// False: a division by zero, which gives nothing. Throws a ScriptLimit for a text that becomes too long.
bool operate(Operator code, VariantX &left, const VariantX &right, VariantX &result, bool isLeftFree);

// Checks that throw a ScriptLimit for what would fill the memory
void checkLength(qsizetype length); // of a text
void checkElements(qint64 count);   // of an array or table

// Equal to NotEqual.
bool compare(Operator code, const VariantX &left, const VariantX &right);
