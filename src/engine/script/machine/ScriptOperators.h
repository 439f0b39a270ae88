#pragma once

#include <QtGlobal>

#include <new>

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
// False: a division by zero, which gives nothing. Throws std::bad_alloc for a text that becomes too long.
bool operate(Operator code, VariantX &left, const VariantX &right, VariantX &result, bool isLeftFree);

// Throws std::bad_alloc for a text that a script never needs: one that never stops appending must not fill the memory.
void checkLength(qsizetype length);
inline void checkElements(qint64 count) // the same for an array
{
    if (count > 1 << 24)
        throw std::bad_alloc();
}

// Equal to NotEqual.
bool compare(Operator code, const VariantX &left, const VariantX &right);
