/*
 * Keeps one field's value beside three texts: what the database gave, what the form showed for it,
 * and what a save has sent. setFieldValue fits a text to the field's type and length, setLoaded
 * ties the result to the loaded text, setSent notes what a save takes along, and setSaved makes
 * that the new loaded state. A null loaded or sent text means there is none, which is not the same
 * as an empty one. Prefixes come off on the way in and go back on for the database.
 */
#include "engine/data/FieldMaster.h"

#include "engine/app/GlobalInfo.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "engine/roles/DateField.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/Kiss.h"

#include <utility>

namespace {

// What the field has room for. A length of 0 was never set.
QString shortened(const QString &text, int length)
{
    if (length <= 0 || text.size() <= length)
        return text;
    // A character outside the basic plane takes two units. If the cut falls between them, the text
    // ends one unit earlier, so a length of 5 may give 4.
    const bool isHalfLetter = text[length - 1].isHighSurrogate();
    return text.left(isHalfLetter ? length - 1 : length);
}

bool isDate(const Attrib &attrib)
{
    return QLatin1String(attrib.storedClass().name) == QLatin1String("DateAttrib");
}

// Some servers write large and small numbers as "1.5E7".
QString withoutExponent(const QString &number)
{
    bool isNumber = false;
    // Only a text with an exponent goes through a double. Other numbers keep their digits exactly
    // as written, and so does a text with an "e" that is no number.
    const double value = number.contains(u'e', Qt::CaseInsensitive) ? number.toDouble(&isNumber) : 0;
    return isNumber ? Kiss::doubleToString(value) : number;
}

bool hasType(const Attrib *attrib, int type)
{
    const auto *record = dynamic_cast<const InputScndAttrib *>(attrib);
    return record && record->getType() == type;
}

} // namespace

void FieldMaster::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    // Read all the same, because the attribute comes after it in the archive.
    archive.toBoolean(); // not used
    m_pAttrib = archive.readObject<Attrib>();
}

QString FieldMaster::getFieldName() const
{
    return m_pAttrib ? m_pAttrib->getFieldName() : "";
}

int FieldMaster::getFieldLen() const
{
    return m_pAttrib ? m_pAttrib->getFieldLen() : 0;
}

QString FieldMaster::getFieldValue(bool includePrefix, GlobalInfo *globalInfo) const
{
    return includePrefix ? appendPrefix(m_strValue, globalInfo) : m_strValue;
}

void FieldMaster::setFieldValue(const QString &value, GlobalInfo *globalInfo)
{
    // Line ends are unified first, so that the loops below also take off a "\r\n" at either end.
    QString text = QString(value).replace(QLatin1String("\r\n"), QLatin1String("\n"));
    while (text.startsWith(u'\n'))
        text.remove(0, 1);
    while (text.endsWith(u'\n'))
        text.chop(1);
    // Comes before the cut to length, so the prefix takes none of the field's room.
    text = removePrefix(text, globalInfo);
    if (const auto *attrib = dynamic_cast<const InputScndAttrib *>(m_pAttrib.get())) {
        switch (attrib->getType()) {
        case InputScndAttrib::Float:
        case InputScndAttrib::Double:
            text = attrib->reCalcProcessPeriod(withoutExponent(text));
            break;
        case InputScndAttrib::Int:
            // Cuts the decimals off without rounding: "12.9" becomes "12".
            text = withoutExponent(text).section(u'.', 0, 0);
            break;
        case InputScndAttrib::Char:
            // A date gives up its separators only when it is too long: "2024-05-01" becomes
            // "20240501" in a field of 8, where a plain cut would leave "2024-05-". A field of 10
            // keeps it as it is.
            if (isDate(*attrib) && attrib->getFieldLen() > 0 && text.size() > attrib->getFieldLen())
                text.remove(u'-').remove(u'/');
            text = shortened(text, attrib->getFieldLen());
            break;
        }
    }
    // The value must not be null, since setSent copies it and a null m_strSent means that nothing
    // was sent.
    m_strValue = text.isNull() ? "" : text;
    m_bIsOwnNumber = false;
}

void FieldMaster::emptyValue()
{
    setFieldValue("", nullptr);
    // m_strShown keeps its old text, which counts for nothing while m_strLoaded is null.
    forgetLoaded();
}

// Call it after setFieldValue: the value the field has now is taken as the form's version of the
// loaded text.
void FieldMaster::setLoaded(const QString &text)
{
    m_strLoaded = text.isNull() ? "" : text;
    m_strShown = m_strValue;
    m_strSent = QString();
}

bool FieldMaster::isUntouched() const
{
    // Once a value was sent, the field counts as changed until setSaved or a new load, even if the
    // old value is back.
    return m_strSent.isNull() && (m_strLoaded.isNull() ? m_strValue.isEmpty() : m_strValue == m_strShown);
}

void FieldMaster::setSent()
{
    // A filled key field is marked even when untouched, because TableMaster::isUncertain compares
    // the key with what was sent.
    if (!isUntouched() || (isLoadField() && !m_strValue.isEmpty()))
        m_strSent = m_strValue;
}

QString FieldMaster::sentText(GlobalInfo *globalInfo) const
{
    if (m_strSent.isNull())
        return m_strLoaded.isNull() ? "" : m_strLoaded;
    // An emptied field goes out empty, not as a bare prefix.
    return m_strSent.isEmpty() ? "" : appendPrefix(m_strSent, globalInfo);
}

void FieldMaster::setSaved(GlobalInfo *globalInfo)
{
    const QString sent = std::exchange(m_strSent, QString());
    if (sent.isNull() || (!m_strLoaded.isNull() && sent == m_strShown)) // then the loaded text was sent
        return;
    // With the prefix "A-" and "17" sent, the loaded text becomes "A-17" and the shown one "17".
    // The present value is left alone, as a script may have changed it meanwhile.
    m_strLoaded = appendPrefix(sent, globalInfo);
    m_strShown = sent;
}

QString FieldMaster::getFieldProperVar() const
{
    return m_pAttrib ? m_pAttrib->getProperVar() : "";
}

bool FieldMaster::isCharType() const
{
    return m_pAttrib && m_pAttrib->isCharType();
}

bool FieldMaster::isLoadField() const
{
    return m_pAttrib && m_pAttrib->isLoadField();
}

bool FieldMaster::isLongField() const
{
    return hasBytes() || hasType(m_pAttrib.get(), InputScndAttrib::Text);
}

bool FieldMaster::hasBytes() const
{
    return hasType(m_pAttrib.get(), InputScndAttrib::Image);
}

QString FieldMaster::prefixOf(const QString &designed, const GlobalInfo *globalInfo)
{
    // Quotes are looked at first, so a quoted text is never taken for the name of a global value.
    // The size check keeps a single quote from counting as both ends.
    if (designed.size() >= 2 && designed.startsWith(u'"') && designed.endsWith(u'"'))
        return designed.sliced(1, designed.size() - 2);
    return globalInfo && globalInfo->containsGlobalInfo(designed) ? globalInfo->lookupGlobalInfo(designed) : designed;
}

// The prefix of a number, such as the sign of a currency, is only shown.
QString FieldMaster::getPrefix(const GlobalInfo *globalInfo) const
{
    const auto *attrib = dynamic_cast<const InputScndAttrib *>(m_pAttrib.get());
    return attrib && attrib->isCharType() ? prefixOf(attrib->getDefaultString(), globalInfo) : "";
}

QString FieldMaster::appendPrefix(const QString &value, GlobalInfo *globalInfo) const
{
    return getPrefix(globalInfo) + value;
}

QString FieldMaster::removePrefix(const QString &value, GlobalInfo *globalInfo) const
{
    const QString prefix = getPrefix(globalInfo);
    // A text without the prefix comes back whole, so both stored and typed values can be passed
    // in.
    return value.startsWith(prefix) ? value.sliced(prefix.size()) : value;
}

QString FieldMaster::getLiteral(GlobalInfo *globalInfo, int dbKind) const
{
    // Only the kind of database is filled in, which is what sqlText goes by.
    const DataSourceInfo source("", "", "", "", "", dbKind, 0);
    if (!isCharType())
        return sqlLiteral(m_strValue, &source);
    const QString text = getFieldValue(true, globalInfo);
    const bool isDateTime = hasType(m_pAttrib.get(), InputScndAttrib::DateTime);
    // Escaping comes last, when the prefix is already in place, so quotes in either part are
    // doubled: O'Neil becomes 'O''Neil'.
    return '\'' + sqlText(isDateTime ? sqlDateTime(text, &source) : text, &source) + '\'';
}
