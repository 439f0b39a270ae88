#include "widgets/input/text/InputSpinnerAttrib.h"

#include "foundation/archive/CArchiveX.h"

#include <limits>

void InputSpinnerAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nMin = archive.toInt();
    m_nMax = archive.toInt();
    m_nStep = archive.toInt();
    m_bReadOnly = archive.toBoolean();
}

void InputSpinnerAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const InputSpinnerAttrib *>(source);
    if (!other)
        return;
    m_nMin = other->m_nMin;
    m_nMax = other->m_nMax;
    m_nStep = other->m_nStep;
    m_bReadOnly = other->m_bReadOnly;
}

int InputSpinnerAttrib::limited(qint64 value) const
{
    using All = std::numeric_limits<int>;
    const bool isLimited = m_nMin <= m_nMax;
    const qint64 least = isLimited ? m_nMin : All::min();
    const qint64 most = isLimited ? m_nMax : All::max();
    return int(qBound(least, value, most));
}
