#include "engine/document/processing/PMInfo.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"

namespace {

QStringList textsOf(const CArrayX *list)
{
    QStringList texts;
    for (int i = 0; list && i < list->getCount(); ++i)
        texts.append(PMInfo::textAt(*list, i));
    return texts;
}

} // namespace

void PMInfo::serialize(CArchiveX &archive)
{
    m_strEvt = archive.toStringX();
    if (archive.getVersion("__PMInfo") < 100) {
        archive.toStringX();
        if (const auto record = archive.readObject<CArrayX>())
            setCondInfo(*record);
        return;
    }
    m_saCond = textsOf(archive.readObject<CArrayX>().get());
    m_strOutput = archive.toStringX();
    m_bCondValue = archive.toBoolean();
}

void PMInfo::setCondInfo(const CArrayX &record)
{
    m_saCond = textsOf(record.at<CArrayX>(0));
    m_strOutput = textAt(record, 1);
    m_bCondValue = Kiss::toBoolean(record.getAt(2));
}

QString PMInfo::getRealValue(const QString &text, VudirERer &document)
{
    if (text.startsWith('"'))
        return StringLib::trimCharacters(text, "\"");
    if (const CAtom *atom = atomInSelectedRow(document.getProperVarMap()->lookup(text)))
        return Calculate::withoutZeros(atom->getContentString(true));
    AppSetting *setting = document.appSetting();
    if (setting && setting->globalInfo()->containsGlobalInfo(text))
        return setting->globalInfo()->lookupGlobalInfo(text);
    const CMapStringToStringX &variables = document.PMVariable();
    return variables.containsKey(text) ? variables.lookup(text).toString() : text;
}

QStringList PMInfo::remakeValue(const QStringList &texts, VudirERer &document)
{
    QStringList values;
    for (const QString &text : texts)
        values.append(getRealValue(text, document));
    return values;
}

VariantX PMInfo::toNumber(const QString &text)
{
    static constexpr double exactBelow = 1e15; // a double holds 15 digits; a card number has more
    const int whole = Kiss::toInt32(text);
    const double value = Kiss::toDouble(text);
    if (qAbs(value) >= exactBelow)
        return text;
    return value == whole ? VariantX(whole) : VariantX(value);
}

QString PMInfo::textAt(const CArrayX &list, int index)
{
    const QVariant object = list.getAt(index);
    return object.isValid() ? StringLib::nonString(Kiss::toString(object)) : "";
}

CVarArrayX PMInfo::makeArguments(const CArrayX *parameters, VudirERer &document, LeadingZero zero)
{
    if (!parameters || parameters->getCount() != 2)
        return {};
    return makeParameter(remakeValue(textsOf(parameters->at<CArrayX>(1)), document), zero);
}

void PMInfo::setOutputValue(VudirERer &document, const VariantX &value) const
{
    const QString text = value.toStringX();
    if (CAtom *atom = atomInSelectedRow(document.getAtomByVaName(m_strOutput))) {
        if (!text.isNull())
            atom->setContentString(text, true);
    } else if (document.PMVariable().containsKey(m_strOutput)) {
        document.PMVariable().setAt(m_strOutput, StringLib::nonString(text));
    }
}

CVarArrayX PMInfo::makeParameter(const QStringList &texts, LeadingZero zero)
{
    CVarArrayX args;
    args.add(int(texts.size()));
    for (const QString &text : texts) {
        const bool hasZero = text.size() > 1 && text.startsWith('0') && !text.contains('.');
        if (StringLib::isNumber(text) && !(hasZero && zero == StaysText))
            args.add(toNumber(text));
        else
            args.add(text);
    }
    return args;
}
