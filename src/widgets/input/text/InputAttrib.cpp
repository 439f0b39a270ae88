/*
 * Loads an input's designed settings from an archive and copies them between records. It also
 * applies them: it finds the prefix, checks a text against the rule and brings a number to its set
 * decimals. A new setting needs its place in both serialize() and copyStruct().
 */
#include "widgets/input/text/InputAttrib.h"

#include "engine/data/FieldMaster.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"

#include <QRegularExpression>
#include <QSet>

void InputAttrib::serialize(CArchiveX &archive)
{
    // The archive is read in sequence, so the order of these reads is its format.
    InputScndAttrib::serialize(archive);
    m_strDefault = archive.toStringX();
    m_strHelp = archive.toStringX();
    m_strFillChar = archive.toStringX();
    m_strRule = archive.toStringX();
    m_nLinkType = archive.toInt();
    m_nPeriod = archive.toInt();
    m_nRoundMode = archive.toInt();
    // One bit for each switch: 5 means read-only and auto-sized.
    const int flags = archive.toUInt();
    m_bReadOnly = flags & 1;
    m_bMultiline = flags & 2;
    m_bAutoSize = flags & 4;
    m_bComma = flags & 8;
    m_saMenuList.serialize(archive);
    m_oaBoundsStatus.serialize(archive);
}

void InputAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const InputAttrib *>(source);
    if (!other)
        return;
    m_strDefault = other->m_strDefault;
    m_strHelp = other->m_strHelp;
    m_strFillChar = other->m_strFillChar;
    m_strRule = other->m_strRule;
    m_nLinkType = other->m_nLinkType;
    m_nPeriod = other->m_nPeriod;
    m_nRoundMode = other->m_nRoundMode;
    m_bReadOnly = other->m_bReadOnly;
    m_bMultiline = other->m_bMultiline;
    m_bAutoSize = other->m_bAutoSize;
    m_bComma = other->m_bComma;
    m_saMenuList = other->m_saMenuList;
    m_oaBoundsStatus = other->m_oaBoundsStatus;
}

QString InputAttrib::getPrefix(const GlobalInfo *globalInfo) const
{
    return FieldMaster::prefixOf(m_strDefault, globalInfo);
}

bool InputAttrib::passesRule(const QString &text) const
{
    if (m_strRule.isEmpty())
        return true;
    // The whole text must match: \d{3} takes 123 but not 1234. The dot takes line breaks too, as a
    // text may have many lines.
    const QRegularExpression rule(QRegularExpression::anchoredPattern(m_strRule),
                                  QRegularExpression::DotMatchesEverythingOption);
    if (rule.isValid())
        return rule.match(text).hasMatch();
    static QSet<QString> known; // told once
    if (!known.contains(m_strRule)) {
        known.insert(m_strRule);
        VxLog::error(QStringLiteral("%1: the rule is no regular expression: %2").arg(getProperVar(), m_strRule));
    }
    // An invalid rule lets each text pass, so the input isn't marked for it.
    return true;
}

QString InputAttrib::reCalcProcessPeriod(const QString &number) const
{
    // A negative count of decimals leaves the number as it is.
    return m_nPeriod < 0 || number.isEmpty()
               ? number
               : StringLib::handlePeriod(number, QString::number(m_nPeriod), m_nRoundMode);
}

bool InputAttrib::isNumber() const
{
    return getType() == Int || getType() == Float || getType() == Double;
}
