#include "widgets/input/choice/DateAttrib.h"

#include "foundation/archive/CArchiveX.h"

void DateAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nIsDateAtom = archive.toInt();
    m_strFormat = archive.toStringX();
    m_bReadOnly = archive.toBoolean();
}

void DateAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const DateAttrib *>(source);
    if (!other)
        return;
    m_nIsDateAtom = other->m_nIsDateAtom;
    m_strFormat = other->m_strFormat;
    m_bReadOnly = other->m_bReadOnly;
}

QString DateAttrib::getFormat() const
{
    if (!m_strFormat.isEmpty())
        return m_strFormat;
    return m_nIsDateAtom == TimeKind       ? QStringLiteral("HH:mm")
           : m_nIsDateAtom == DateTimeKind ? QStringLiteral("YYYY-MM-DD HH:mm")
                                           : QStringLiteral("YYYY-MM-DD");
}
