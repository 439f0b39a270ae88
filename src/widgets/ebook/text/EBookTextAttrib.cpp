/*
 * Reads the record of a text and keeps its RTF and the converted text in step, since both are set
 * in setRtfData alone. The fields have no marks of their own, so their order and the version tests
 * must match the archive.
 */
#include "widgets/ebook/text/EBookTextAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "widgets/ebook/base/EBookRecords.h"
#include "widgets/ebook/rich/RtfReader.h"
#include "widgets/ebook/text/RtfRewriting.h"

void EBookTextAttrib::serialize(CArchiveX &archive)
{
    EBookAtomExAttrib::serialize(archive);
    isEditted = archive.toBoolean();
    guideText = archive.toStringX();
    isAutoHight = archive.toBoolean();
    if (!EBookRecords::hasRTF(archive)) {
        serializeOldText(archive);
        return;
    }
    VxLog::debug(QStringLiteral("RTF 파일 지원")); // "RTF is supported"
    const int version = EBookRecords::version(archive);
    nVerticalAlign = archive.toInt();
    serializeLoadRTF(archive);
    // Version 102 ends after the RTF and 103 after the XAML; 104 to 108 have the four infos, and
    // from 109 the bound widgets follow.
    if (version >= 103)
        xamlData = archive.toRTF();
    if (version < 104)
        return;
    m_ParagraphInfo.serialize(archive);
    m_VoiceInfo.serialize(archive);
    m_MaskingInfo.serialize(archive);
    m_DictionaryInfo.serialize(archive);
    if (version >= 109)
        m_oaBoundsStatus.serialize(archive);
}

void EBookTextAttrib::setRtfData(const QByteArray &data)
{
    m_rtfData = RtfRewriting::checkFontHasBold(data);
    // RTF that cannot be read gives an empty text, not an error.
    m_rtfString = RtfReader::read(m_rtfData).value_or(RichText());
}

void EBookTextAttrib::serializeOldText(CArchiveX &archive) const
{
    // "This version has no RTF. Save the page again in the builder."
    VxLog::info(QStringLiteral("RTF지원 버젼이 아닙니다. 빌더에서 재저장후 사용하세요!!!!"));
    // Old text data follows only in an edited record; it is skipped so that the archive stands
    // behind it.
    if (!isEditted)
        return;
    EBookRecords::skipFontMap(archive);
    EBookRecords::skipFormattedText(archive);
}

void EBookTextAttrib::serializeLoadRTF(CArchiveX &archive)
{
    setRtfData(EBookRecords::readRTF(archive));
    VxLog::debug(ttsString());
}
