/*
 * Reads the record's fields in their stored order, after those of the base. The detection type
 * goes through setDetectionType, so the member ends up with the service's name even where the
 * archive holds the designer's word.
 */
#include "widgets/device/annotation/VerbalITTAttrib.h"

#include "foundation/archive/CArchiveX.h"

void VerbalITTAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_strApiKey = archive.toStringX();
    setDetectionType(archive.toStringX());
    m_nInputMethod = archive.toInt();
    m_nOutputMethod = archive.toInt();
    m_strInputValue = archive.toStringX();
    m_strOutputValue = archive.toStringX();
}

void VerbalITTAttrib::setDetectionType(const QString &name)
{
    static const QHash<QString, QString> types = {
        {"텍스트", "TEXT_DETECTION"},       {"물체", "LABEL_DETECTION"}, {"얼굴표정", "FACE_DETECTION"},
        {"랜드마크", "LANDMARK_DETECTION"}, {"로고", "LOGO_DETECTION"},  {"웹검색", "WEB_DETECTION"},
    };
    // A name outside the table is kept: "로고" becomes LOGO_DETECTION, and LOGO_DETECTION stays as
    // it is.
    m_strDetectionType = types.value(name, name);
}
