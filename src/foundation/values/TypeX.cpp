/*
 * Writes doubles as short text and sorts file extensions, by MIME type and by whether they belong
 * to documents. Extensions are taken without their point and in any case, so "PDF" is found and
 * ".pdf" is not. The two lookups are independent: one needs the whole extension, the other just
 * its beginning.
 */
#include "foundation/values/TypeX.h"

#include "foundation/values/Decimal.h"

#include <QHash>

#include <algorithm>
#include <array>
#include <cmath>

QString TypeX::toString(double value)
{
    // Decimal would write infinity as "NaN", so such values keep Qt's own text.
    if (!std::isfinite(value))
        return QString::number(value);
    // Six decimals are written and Decimal then drops the needless zeros: 2.5 goes through
    // "2.500000" back to "2.5", and 0.0000001 gives "0". Even the largest double, with 309 digits
    // before the point, stays within Decimal's limit.
    return Decimal(QString::number(value, 'f', 6)).toString();
}

QString TypeX::getMimeTypeWithExtension(const QString &extension)
{
    static const QHash<QString, QString> s_types = {
        {"pdf", "application/pdf"},
        {"ppt", "application/vnd.ms-powerpoint"},
        {"xls", "application/vnd.ms-excel"},
        {"doc", "application/msword"},
        {"pptx", "application/vnd.openxmlformats-officedocument.presentationml.presentation"},
        {"xlsx", "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet"},
        {"docx", "application/vnd.openxmlformats-officedocument.wordprocessingml.document"},
        {"html", "text/html"},
        {"txt", "text/plain"},
        {"bmp", "image/bmp"},
        {"gif", "image/gif"},
        {"jpg", "image/jpg"},
        {"jpeg", "image/jpeg"},
        {"png", "image/png"},
        {"tif", "image/tif"},
        {"mp3", "audio/mpeg"},
        {"wav", "audio/x-wav"},
        {"avi", "video/x-msvideo"},
        {"mov", "video/quicktime"},
        {"m2v", "video/mpeg"},
        {"m1v", "video/mpeg"},
        {"mpg", "video/mpeg"},
        {"mpeg", "video/mpeg"},
        {"mp4", "video/mp4"},
        {"smi", "application/smil"},
        {"swf", "application/x-shockwave-flash"},
        {"zip", "application/zip"},
        {"hwp", "application/x-hwp"},
    };
    // An extension that is not in the table gives "", so callers have to choose a type themselves.
    return s_types.value(extension.toLower(), QStringLiteral(""));
}

bool TypeX::isDocumentType(const QString &extension)
{
    // Beginnings cover the longer forms too: "doc" also matches "docx", and "htm" matches "html".
    static const std::array<QLatin1String, 6> s_beginnings = {QLatin1String("doc"), QLatin1String("pdf"),
                                                              QLatin1String("ppt"), QLatin1String("xls"),
                                                              QLatin1String("htm"), QLatin1String("txt")};
    return std::any_of(s_beginnings.begin(), s_beginnings.end(),
                       [&](QLatin1String start) { return extension.startsWith(start, Qt::CaseInsensitive); });
}
