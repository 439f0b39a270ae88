#include "engine/document/processing/PMInfoAtomFunc.h"

#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"

void PMInfoAtomFunc::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.getVersion("__PMInfo") < 100)
        return;
    m_strAtomName = archive.toStringX();
    m_nProperty = archive.toInt();
    m_oaParam = archive.readObject<CArrayX>();
    m_bIsProperty = archive.toBoolean();
    m_saInputValue = archive.readObject<CArrayX>();
}

VariantX PMInfoAtomFunc::execute(VudirERer &document)
{
    const CVarArrayX args = makeArguments(m_oaParam.get(), document);
    VariantX value = inputValue(document);
    if (m_strAtomName != document.getFormName()) {
        if (m_bIsProperty && m_strOutput.isEmpty()) {
            document.setPropertyWithObjName(m_strAtomName, m_nProperty, args, value);
            return 1; // white is -1, which would cancel the event
        }
        if (m_bIsProperty && args.isEmpty())
            document.getPropertyWithObjName(m_strAtomName, m_nProperty, value);
        else
            document.actionWithString(m_strAtomName, m_nProperty, args, value);
    }
    setOutputValue(document, value);
    return value;
}

VariantX PMInfoAtomFunc::inputValue(VudirERer &document) const
{
    const QString stored = m_saInputValue ? textAt(*m_saInputValue, 1) : "";
    QString text = StringLib::trimAll(stored);
    if (text.startsWith('"'))
        text = StringLib::trimCharacters(text, "\"");
    if (text == "참") // true
        return true;
    if (text == "거짓") // false
        return false;
    if (StringLib::isNumber(stored))
        return toNumber(stored);
    if (m_nProperty == 113 || m_nProperty == 263) // colours, which are numbers or nothing
        return VariantX();
    return getRealValue(stored, document);
}
