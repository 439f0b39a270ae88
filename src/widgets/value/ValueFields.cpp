#include "widgets/value/ValueFields.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/values/VariantX.h"
#include "widgets/value/ValueMemberId.h"

#include <limits>

void ValueFields::read(CArchiveX &archive)
{
    barColor = Color(archive.toInt());
    maxValue = archive.toInt();
    minValue = archive.toInt();
    step = archive.toInt();
    value = archive.toInt();
}

void ValueFields::getMember(int id, VariantX &result) const
{
    switch (id) {
    case MemberId::Value:
    case MemberId::Position:
        result.setValueWithInt(value);
        break;
    case MemberId::Minimum:
        result.setValueWithInt(minValue);
        break;
    case MemberId::Maximum:
        result.setValueWithInt(maxValue);
        break;
    case ValueMemberId::Step:
        result.setValueWithInt(step);
        break;
    }
}

bool ValueFields::setLimit(int id, int number)
{
    const int low = id == MemberId::Minimum ? number : minValue;
    const int high = id == MemberId::Maximum ? number : maxValue;
    if (low >= high)
        return false;
    minValue = low;
    maxValue = high;
    return true;
}

// A step ends at the maximum. A step backwards is not stopped by the minimum.
void ValueFields::runAction(int id)
{
    if (id == ValueMemberId::Reset)
        value = minValue;
    else
        value = int(std::clamp<qint64>(qint64(value) + step, std::numeric_limits<int>::min(), maxValue));
}
