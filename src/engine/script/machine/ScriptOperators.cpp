/*
 * Works out the operators of scripts on values of mixed kinds and stops texts and arrays that grow
 * too large. operate settles special cases in a fixed order, first Negate, then empty operands,
 * then comparisons through compare, so that the final switch sees two values that are not empty.
 * Because the result may also be an operand, the operands must be read before it is written.
 */
#include "engine/script/machine/ScriptOperators.h"

#include "engine/script/ScriptLimit.h"
#include "engine/script/machine/InPlace.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

// Numbers wrap at 32 bits.
int wrap(qint64 number)
{
    // The way through unsigned types keeps just the low 32 bits: 2147483647 + 1 becomes
    // -2147483648.
    return int(quint32(quint64(number)));
}

void appendText(QString &text, const VariantX &value)
{
    if (const QString *other = InPlace::text(value)) {
        checkLength(text.size() + other->size());
        text.append(*other);
    } else if (const int *number = InPlace::integer(value)) {
        // The longest integer, -2147483648, takes 11 characters, so the conversion cannot run out
        // of room.
        char digits[12];
        const char *end = std::to_chars(digits, std::end(digits), *number).ptr;
        text.append(QLatin1String(digits, end));
    } else {
        text.append(value.toStringX());
    }
}

void join(VariantX &left, const VariantX &right, VariantX &result, bool isLeftFree)
{
    // A left value that is the result or may be used up is extended in place, which spares a copy
    // of a long text. It must not be moved when the right value is the result, because that would
    // overwrite what is still to be appended.
    if (&left == &result || (isLeftFree && &right != &result)) {
        if (&left != &result)
            result = std::move(left);
        if (QString *text = InPlace::text(result)) {
            appendText(*text, right);
            return;
        }
        QString text = result.toStringX();
        appendText(text, right);
        result.setValueWithString(text);
        return;
    }
    QString text = left.toStringX();
    appendText(text, right);
    result.setValueWithString(text);
}

bool isDigits(const QString &text)
{
    return !text.isEmpty() && std::all_of(text.begin(), text.end(), [](QChar c) { return c >= '0' && c <= '9'; });
}

Decimal negative(const QString &number)
{
    // Changing the sign in the text keeps digits that a double might round: -12.50 becomes 12.50.
    return Decimal(number.startsWith('-') ? number.mid(1) : '-' + number);
}

template <class Value> bool holds(Operator code, const Value &left, const Value &right)
{
    switch (code) {
    case Operator::Equal:
        return left == right;
    case Operator::LessThan:
        return left < right;
    case Operator::GreaterThan:
        return left > right;
    case Operator::LessEqual:
        return left <= right;
    case Operator::GreaterEqual:
        return left >= right;
    default:
        return left != right;
    }
}

int power(int base, int exponent)
{
    const double result = std::pow(double(base), double(exponent));
    constexpr double Least = std::numeric_limits<int>::min();
    constexpr double Most = std::numeric_limits<int>::max();
    // The range is cut off here, not wrapped: 10 to the power of 10 gives 2147483647, and 2 to the
    // power of -1 gives 0.
    return std::isnan(result) ? 0 : int(std::clamp(result, Least, Most));
}

} // namespace

void checkLength(qsizetype length)
{
    if (length > 1 << 26)
        throw ScriptLimit("text too long");
}

void checkElements(qint64 count)
{
    if (count > 1 << 24)
        throw ScriptLimit("too many elements");
}

bool compare(Operator code, const VariantX &left, const VariantX &right)
{
    // An empty value fulfils no comparison, not even NotEqual, or Equal with another empty one.
    if (left.type() == VariantX::Empty || right.type() == VariantX::Empty)
        return false;
    const QString *leftText = InPlace::text(left);
    const QString *rightText = InPlace::text(right);
    if (leftText && rightText)
        return holds(code, *leftText, *rightText);
    // A text equals a number only when it is written with digits alone.
    if (code == Operator::Equal && ((leftText && !isDigits(*leftText)) || (rightText && !isDigits(*rightText))))
        return false;
    // One number is enough to compare as numbers: 10 is greater than the text 9, while as two
    // texts 10 stands before 9.
    return holds(code, left.toDouble(), right.toDouble());
}

bool operate(Operator code, VariantX &left, const VariantX &right, VariantX &result, bool isLeftFree)
{
    const bool isLogical = code >= Operator::Equal && code <= Operator::Or;
    if (code == Operator::Negate) {
        // Widened first, because -2147483648 has no positive counterpart in 32 bits; it wraps back
        // to itself.
        if (const int *number = InPlace::integer(left))
            InPlace::set(result, wrap(-qint64(*number)));
        else if (left.type() == VariantX::DecimalNumber)
            result.setValueWithDecimal(negative(left.toStringX()));
        else if (left.type() == VariantX::Empty)
            result.clear();
        else
            InPlace::set(result, -left.toDouble());
        return true;
    }
    // In arithmetic the other operand becomes the result, whatever the operator: empty minus 5
    // gives 5, and empty divided by 0 gives 0 without failing.
    if (left.type() == VariantX::Empty || right.type() == VariantX::Empty) {
        if (isLogical)
            InPlace::set(result, 0);
        else
            InPlace::copy(result, left.type() == VariantX::Empty ? right : left);
        return true;
    }
    if (code >= Operator::Equal && code <= Operator::NotEqual) {
        InPlace::set(result, int(compare(code, left, right)));
        return true;
    }

    const int *leftNumber = InPlace::integer(left);
    const int *rightNumber = InPlace::integer(right);
    const bool areIntegers = leftNumber && rightNumber;
    switch (code) {
    case Operator::Plus:
        if (InPlace::text(left) || InPlace::text(right))
            join(left, right, result, isLeftFree);
        else if (areIntegers)
            InPlace::set(result, wrap(qint64(*leftNumber) + *rightNumber));
        else
            InPlace::set(result, left.toDouble() + right.toDouble());
        break;
    case Operator::Minus:
        if (areIntegers)
            InPlace::set(result, wrap(qint64(*leftNumber) - *rightNumber));
        else
            InPlace::set(result, left.toDouble() - right.toDouble());
        break;
    case Operator::Multiply:
        if (areIntegers)
            InPlace::set(result, wrap(qint64(*leftNumber) * *rightNumber));
        else
            InPlace::set(result, left.toDouble() * right.toDouble());
        break;
    // Integers are divided as doubles too: 7 / 2 gives 3.5. A zero divisor leaves the result
    // untouched.
    case Operator::Division: {
        const double divisor = right.toDouble();
        if (divisor == 0)
            return false;
        InPlace::set(result, left.toDouble() / divisor);
        break;
    }
    case Operator::Modulus: {
        // In 64 bits -2147483648 % -1 cannot overflow. A divisor of 0 gives the left number back,
        // and -7 % 3 gives -1.
        const qint64 number = left.toInt();
        const int divisor = right.toInt();
        InPlace::set(result, int(divisor ? number % divisor : number));
        break;
    }
    case Operator::Concat:
        join(left, right, result, isLeftFree);
        break;
    case Operator::And:
        InPlace::set(result, int(left.toBool() && right.toBool()));
        break;
    case Operator::Or:
        InPlace::set(result, int(left.toBool() || right.toBool()));
        break;
    default: // Square
        if (areIntegers)
            InPlace::set(result, power(*leftNumber, *rightNumber));
        else
            InPlace::set(result, std::pow(left.toDecimal().toDouble(), right.toDecimal().toDouble()));
    }
    return true;
}
