#include "engine/document/processing/ProcessEventCondition.h"

#include "engine/document/VudirERer.h"
#include "engine/document/processing/PMInfo.h"
#include "engine/roles/DateField.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

namespace {

QString valueOf(const QString &name, VudirERer &document)
{
    const QString value = PMInfo::getRealValue(name, document);
    const auto *date = dynamic_cast<const DateField *>(document.getProperVarMap()->lookup(name));
    return date ? date->digitsIn(value) : value;
}

} // namespace

ProcessEventCondition::ProcessEventCondition(const QStringList &conditions)
    : m_strSource(StringLib::nonString(conditions.value(3))),
      m_strConvertSource(StringLib::nonString(conditions.value(0))),
      m_strValue(StringLib::nonString(conditions.value(4))),
      m_strConverValue(StringLib::nonString(conditions.value(2))),
      m_nConditionType(getConvertConditionType(conditions.value(1)))
{}

int ProcessEventCondition::getConvertConditionType(const QString &sign)
{
    static const QStringList signs = {"=", ">", ">=", "<", "<="};
    const int type = int(signs.indexOf(sign));
    return type < 0 ? NotEqual : type;
}

void ProcessEventCondition::serialize(CArchiveX &archive)
{
    m_strSource = archive.toStringX();
    m_strConvertSource = archive.toStringX();
    m_strValue = archive.toStringX();
    m_strConverValue = archive.toStringX();
    m_nConditionType = archive.toInt();
    m_nAndOrType = archive.toInt();
}

bool ProcessEventCondition::compare(VudirERer &document) const
{
    if (m_strSource.isEmpty() && m_strValue.isEmpty())
        return true;
    const QString left = valueOf(m_strSource, document);
    const QString right = valueOf(m_strValue, document);
    const auto order = StringLib::isNumber(left) && StringLib::isNumber(right)
                           ? Kiss::toDouble(left) <=> Kiss::toDouble(right)
                           : std::partial_ordering(left.compare(right) <=> 0);
    switch (m_nConditionType) {
    case Equal:
        return order == 0;
    case Greater:
        return order > 0;
    case GreaterOrEqual:
        return order >= 0;
    case Less:
        return order < 0;
    case LessOrEqual:
        return order <= 0;
    case NotEqual:
        return order != 0;
    default:
        return true;
    }
}
