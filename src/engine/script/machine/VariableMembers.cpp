/*
 * Serves the members that scripts use on a variable: array elements, sorting, conversions, text
 * work and mathematics. Reads and method calls look up a number in one table and run the function
 * found there, while assignments handle elements alone. The functions share a Call, which bundles
 * the variable, the arguments and the result, and hand over a value through its done. Done as a
 * ScriptResult does not promise that a result was written.
 */
#include "engine/script/machine/VariableMembers.h"

#include "engine/script/machine/InPlace.h"
#include "engine/script/machine/ScriptOperators.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/MathLib.h"
#include "foundation/values/VxDataTable.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int Ascending = 1087;

// One call of a member.
struct Call
{
    const VariableMembers &members; // converts positions
    VariantX &variable;
    const CVarArrayX &args;
    VariantX &result;

    // Arguments count from 1 in args, so argument n exists when argCount() is at least n.
    int argCount() const { return args.argCount(); }
    QString text() const { return variable.toStringX(); }
    int index(int argument) const { return members.getRealIndex(args[argument].toInt()); }
    // Takes a value of its own, so that nothing is lost if the result is the variable itself. The
    // length is checked before the result changes.
    ScriptResult done(VariantX value) const
    {
        if (const QString *text = InPlace::text(value))
            checkLength(text->size());
        result = std::move(value);
        return ScriptResult::Done;
    }
};

ScriptResult count(const Call &call)
{
    if (const CVarArrayX *array = call.variable.pvaArray())
        return call.done(array->getCount());
    const VxDataTable *table = call.variable.datatable();
    return call.done(table ? table->getRowCount() : -1);
}

ScriptResult length(const Call &call)
{
    return call.done(int(call.text().size()));
}

ScriptResult typeCode(const Call &call)
{
    switch (call.variable.type()) {
    case VariantX::Integer:
        return call.done(1080);
    case VariantX::Double:
        return call.done(1081);
    case VariantX::String:
        return call.done(1082);
    case VariantX::PlatformObject:
        return call.done(1083);
    // Kinds without a code of their own, among them Empty and DecimalNumber, give -1.
    default:
        return call.done(-1);
    }
}

// Elements. Of a value that is no array, each element is the value itself.

ScriptResult element(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    const CVarArrayX *array = call.variable.pvaArray();
    const int index = call.index(1);
    // An index outside the array does not fail: control goes on to the switch below, where single
    // values yield themselves and anything else leaves the result as it is.
    if (array && index >= 0 && index < array->getCount()) {
        const VariantX &found = (*array)[index];
        // Exactly two arguments go one level deeper, into an array held by the element. An element
        // that is no array then gives an empty value.
        if (call.argCount() != 2)
            return call.done(found);
        const CVarArrayX *inner = found.pvaArray();
        return call.done(inner ? (*inner)[call.index(2)] : VariantX());
    }
    switch (call.variable.type()) {
    case VariantX::Integer:
    case VariantX::Double:
    case VariantX::String:
    case VariantX::PlatformObject:
        return call.done(call.variable);
    default:
        return ScriptResult::Done;
    }
}

ScriptResult addElement(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    // Comes after the argument check, so that a call without arguments leaves the variable
    // unchanged.
    CVarArrayX &array = call.variable.makeVarArray();
    checkElements(qint64(array.getCount()) + 1);
    if (call.argCount() == 1)
        return call.done(array.add(call.args[1]));
    if (call.argCount() != 2)
        return call.done(-1);
    const int index = call.index(1);
    if (index < 0)
        return call.done(array.add(call.args[2]));
    // The array grows up to the position, however few elements it has, so the position needs its
    // own check.
    checkElements(qint64(index) + 1);
    // Inside the array later elements move up; behind the end the array is extended. With 3
    // elements, index 1 inserts and index 5 makes 6 elements.
    if (index < array.getCount())
        array.insertAt(index, call.args[2]);
    else
        array.setAtGrow(index, call.args[2]);
    return call.done(index);
}

ScriptResult removeElements(const Call &call)
{
    CVarArrayX *array = call.variable.pvaArray();
    VxDataTable *table = call.variable.datatable();
    if (!array && !table)
        return ScriptResult::Done;
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    const int index = array ? call.index(1) : call.args[1].toInt(); // rows of a table count from 0 in all scripts
    const int size = array ? array->getCount() : table->getRowCount();
    const int wanted = call.argCount() >= 2 ? call.args[2].toInt() : 1;
    if (wanted < 1 || index < 0 || index >= size)
        return ScriptResult::Done;
    // Runs from the last element to the first, so that a removal does not shift the indexes still
    // to come. With 5 elements, index 3 and 10 wanted, it removes 4 and then 3.
    for (int i = index + std::min(wanted, size - index) - 1; i >= index; --i)
        array ? array->removeAt(i) : table->removeRow(i);
    return ScriptResult::Done;
}

ScriptResult removeAll(const Call &call)
{
    if (CVarArrayX *array = call.variable.pvaArray())
        array->removeAll();
    return ScriptResult::Done;
}

ScriptResult emptyArray(const Call &call)
{
    return call.done(CVarArrayX());
}

// What a value is sorted by: numbers stand before texts.
struct SortKey
{
    explicit SortKey(const VariantX &source) : value(source)
    {
        const VariantX::Type type = source.type();
        if (type == VariantX::Integer || type == VariantX::Double || type == VariantX::DecimalNumber)
            number = source.toDouble();
        // NaN marks a text. A double that is NaN itself is thereby sorted as text too, which keeps
        // NaN out of the number comparison, where it would break the order that the sort relies
        // on.
        isNumber = !std::isnan(number);
        if (!isNumber)
            text = source.toStringX();
    }

    VariantX value;
    double number = std::numeric_limits<double>::quiet_NaN();
    bool isNumber = false;
    QString text;
};

ScriptResult sort(const Call &call)
{
    CVarArrayX *array = call.variable.pvaArray();
    if (!array || call.argCount() != 1)
        return ScriptResult::Done;
    std::vector<SortKey> keys;
    keys.reserve(size_t(array->getCount()));
    for (int i = 0; i < array->getCount(); ++i)
        keys.emplace_back((*array)[i]);
    const bool isAscending = call.args[1].toInt() == Ascending;
    std::stable_sort(keys.begin(), keys.end(), [isAscending](const SortKey &one, const SortKey &other) {
        // Independent of the direction, which reverses only the order within a kind. The values b,
        // 2, a, 1 become 1, 2, a, b ascending and 2, 1, b, a descending; equal values keep their
        // order either way.
        if (one.isNumber != other.isNumber)
            return one.isNumber;
        const SortKey &low = isAscending ? one : other;
        const SortKey &high = isAscending ? other : one;
        return one.isNumber ? low.number < high.number : low.text < high.text;
    });
    for (int i = 0; i < array->getCount(); ++i)
        array->setAt(i, std::move(keys[size_t(i)].value));
    return ScriptResult::Done;
}

// Conversions

ScriptResult rounded(const Call &call)
{
    enum { Nearest = 1086 };
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    const int decimals = call.args[1].toInt();
    if (decimals < 0)
        return call.done(call.text());
    // Checked before the call, because the decimals alone could make the text huge; done would
    // notice only after it was built.
    checkLength(decimals);
    const int mode = call.argCount() >= 2 ? call.args[2].toInt() : int(Nearest);
    return call.done(StringLib::handlePeriod(call.text(), QString::number(decimals), mode));
}

// With an argument the text is read as a number of that base.
ScriptResult integer(const Call &call)
{
    if (call.argCount() == 0)
        return call.done(call.variable.toInt());
    // The Decimal carries the full 64 bits, more than an int holds. Reading stops at the first
    // character that is no digit of the base: ff in base 16 gives 255, 12x in base 10 gives 12.
    if (call.argCount() == 1)
        return call.done(
            Decimal(qint64(std::strtoll(call.text().toUtf8().constData(), nullptr, call.args[1].toInt()))));
    return ScriptResult::Done;
}

ScriptResult number(const Call &call)
{
    return call.done(call.variable.toDouble());
}

// With an argument the integer is written in that base.
ScriptResult text(const Call &call)
{
    if (call.argCount() == 0)
        return call.done(call.text());
    if (call.argCount() == 1)
        return call.done(MathLib::convertToString(call.variable.toInt(), call.args[1].toInt()));
    return ScriptResult::Done;
}

ScriptResult squareRoot(const Call &call)
{
    if (call.text().isEmpty())
        return call.done(QString());
    // The float limits the root to about 7 digits, and the result is a text with 6 decimals: 2
    // gives 1.414214, 4 gives 2.000000.
    return call.done(QString::asprintf("%f", double(std::sqrt(float(call.variable.toDouble())))));
}

ScriptResult grouped(const Call &call)
{
    return call.done(StringLib::insertComma(call.text()));
}

// Texts

ScriptResult isEqual(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    // Case is ignored only when the second argument is present and false.
    const bool ignoresCase = call.argCount() >= 2 && !call.args[2].toBool();
    const QString one = call.text();
    const QString other = call.args[1].toStringX();
    return call.done(ignoresCase ? one.toUpper() == other.toUpper() : one == other);
}

ScriptResult trim(const Call &call)
{
    enum { Left = 1089, Right = 1090, Both = 1052 };
    switch (call.argCount() >= 1 ? call.args[1].toInt() : int(Both)) {
    case Left:
        return call.done(StringLib::trimLeft(call.text()));
    case Right:
        return call.done(StringLib::trimRight(call.text()));
    case Both:
        return call.done(StringLib::trimAll(call.text()));
    default:
        return ScriptResult::Done;
    }
}

ScriptResult position(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    const QString text = call.text();
    // The start is converted from the counting of the script and the index found is converted
    // back; a negative start is raised to 0.
    const int start = call.argCount() >= 2 ? std::max(call.index(2), 0) : 0;
    return call.done(call.members.getRealReturnIndex(StringLib::indexOf(text, call.args[1].toStringX(), start)));
}

ScriptResult lastPosition(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    return call.done(call.members.getRealReturnIndex(StringLib::lastIndexOf(call.text(), call.args[1].toStringX())));
}

ScriptResult replace(const Call &call)
{
    if (call.argCount() < 2)
        return ScriptResult::BadArguments;
    QString text = call.text();
    const QString before = call.args[1].toStringX();
    const QString after = call.args[2].toStringX();
    // An empty search text would match around every letter and insert the new text there.
    if (before.isEmpty())
        return call.done(text);
    // Only a longer replacement can make the text grow. The count includes overlapping matches, so
    // this is an upper bound: aa is counted twice in aaa but replaced once.
    if (after.size() > before.size())
        checkLength(text.size() + text.count(before) * (after.size() - before.size()));
    return call.done(text.replace(before, after));
}

// The letters from a position on; with a negative one the last letters.
ScriptResult part(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    const QString text = call.text();
    const int count = call.argCount() >= 2 ? call.args[2].toInt() : -1;
    qsizetype start = call.index(1);
    if (text.isEmpty())
        return call.done(text);
    // With a count the start is taken from the end: 3 letters of abcdef start at 6 - 3 = 3 and
    // give def. Without one, count is -1 and the whole text results.
    if (start < 0)
        start = count < 0 ? 0 : text.size() - count;
    if (start < 0) // more letters than there are
        return ScriptResult::BadArguments;
    return call.done(text.mid(start, count));
}

ScriptResult upperCase(const Call &call)
{
    return call.done(call.text().toUpper());
}

ScriptResult lowerCase(const Call &call)
{
    return call.done(call.text().toLower());
}

ScriptResult split(const Call &call)
{
    const QString text = call.text();
    const QString separator = call.args[1].toStringX();
    if (call.argCount() < 1 || separator.isEmpty())
        return ScriptResult::BadArguments;
    // There is one more part than separators, and empty parts stay: a,,b split at a comma gives 3.
    checkElements(text.count(separator) + 1);
    CVarArrayX parts;
    for (const QString &part : text.split(separator))
        parts.add(part);
    return call.done(parts);
}

// Mathematics

template <double (*function)(double)> ScriptResult calculated(const Call &call)
{
    // Angles are in radians, and a value outside the domain of the function, such as asin of 2,
    // gives NaN.
    return call.done(function(call.variable.toDouble()));
}

ScriptResult logarithm(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    return call.done(std::log10(call.variable.toDouble()) / std::log10(call.args[1].toDouble()));
}

ScriptResult power(const Call &call)
{
    if (call.argCount() < 1)
        return ScriptResult::BadArguments;
    return call.done(std::pow(call.variable.toDouble(), call.args[1].toDouble()));
}

struct Member
{
    enum Use { Property = 1, Method = 2, Both = 3 };

    int id;
    int longId; // properties are read by this number as well; -1: none
    Use use;
    ScriptResult (*run)(const Call &call);
};

const Member s_members[] = {
    {0, -1, Member::Method, element},
    {1, 202, Member::Property, count},
    {2, -1, Member::Method, addElement},
    {3, -1, Member::Method, removeElements},
    {4, -1, Member::Method, removeAll},
    {5, 201, Member::Property, length},
    {6, 204, Member::Property, typeCode},
    {8, -1, Member::Method, rounded},
    {9, 207, Member::Both, integer},
    {10, 208, Member::Both, number},
    {11, 209, Member::Both, text},
    {12, -1, Member::Method, trim},
    {13, -1, Member::Method, position},
    {14, -1, Member::Method, lastPosition},
    {15, -1, Member::Method, replace},
    {16, -1, Member::Method, part},
    {17, -1, Member::Both, upperCase},
    {18, -1, Member::Both, lowerCase},
    {19, -1, Member::Both, squareRoot},
    {20, -1, Member::Both, emptyArray},
    {21, -1, Member::Method, isEqual},
    {22, -1, Member::Method, sort},
    {25, -1, Member::Both, grouped},
    {27, -1, Member::Method, split},
    {28, -1, Member::Both, calculated<::sin>},
    {29, -1, Member::Both, calculated<::cos>},
    {30, -1, Member::Both, calculated<::tan>},
    {31, -1, Member::Both, calculated<::log10>},
    {32, -1, Member::Both, logarithm},
    {33, -1, Member::Both, power},
    {34, -1, Member::Both, calculated<::asin>},
    {35, -1, Member::Both, calculated<::acos>},
    {36, -1, Member::Both, calculated<::atan>},
    {37, -1, Member::Both, calculated<::fabs>},
};

} // namespace

ScriptResult VariableMembers::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    // Needed because a longId of -1 means none: property -1 would otherwise match a member without
    // a long number.
    if (propertyId < 0)
        return ScriptResult::NotServed;
    for (const Member &member : s_members) {
        // A property is run with an empty argument list, so members that need an argument answer
        // BadArguments here.
        if ((member.use & Member::Property) && (member.id == propertyId || member.longId == propertyId))
            return member.run({*this, m_variable, {}, value});
    }
    return ScriptResult::NotServed;
}

ScriptResult VariableMembers::setPropertyWithPropertyId(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    if (propertyId != 0 && propertyId != 203)
        return ScriptResult::NotServed;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const int index = getRealIndex(args[1].toInt());
    // Precedes makeVarArray, so that an index that is too large throws before the variable is
    // changed.
    checkElements(qint64(index) + 1);
    VariantX element = value; // first, since the value may be this variable
    CVarArrayX &array = m_variable.makeVarArray();
    if (index >= 0)
        array.setAtGrow(index, std::move(element));
    return ScriptResult::Done;
}

ScriptResult VariableMembers::actionWithPropetyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    for (const Member &member : s_members) {
        // Methods are found by the short number alone.
        if ((member.use & Member::Method) && member.id == propertyId)
            return member.run({*this, m_variable, args, value});
    }
    return ScriptResult::NotServed;
}
