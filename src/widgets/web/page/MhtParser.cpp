#include "widgets/web/page/MhtParser.h"

#include "foundation/io/FileLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"

#include <QDir>
#include <QFile>
#include <QMimeDatabase>
#include <QStringDecoder>

#include <algorithm>
#include <optional>

namespace {

// Each boundary takes a pass through the whole text. Archives have one, or a few.
constexpr int kMostBoundaries = 32;
constexpr int kLongestBoundary = 200; // mails allow 70 letters

// The markers between the parts, in small letters.
QByteArrayList markersOf(const QByteArray &text)
{
    const QByteArray key = "boundary=\"";
    QByteArrayList markers;
    for (qsizetype at = text.indexOf(key); at >= 0 && markers.size() < kMostBoundaries; at = text.indexOf(key, at)) {
        at += key.size();
        const qsizetype end = text.indexOf('"', at);
        if (end < 0)
            break;
        const QByteArray marker = "--" + text.sliced(at, end - at).toLower();
        if (end - at <= kLongestBoundary && !markers.contains(marker))
            markers << marker;
    }
    return markers;
}

// Case makes no difference. Each marker begins with a dash, which no Base64 holds.
qsizetype nextMarker(QByteArrayView text, QByteArrayView marker, qsizetype from)
{
    for (qsizetype at = text.indexOf('-', from); at >= 0; at = text.indexOf('-', at + 1)) {
        if (text.size() - at < marker.size())
            break;
        if (text.sliced(at, marker.size()).compare(marker, Qt::CaseInsensitive) == 0)
            return at;
    }
    return -1;
}

QString getContentValue(QByteArrayView part, QByteArrayView key)
{
    const qsizetype at = part.indexOf(key);
    const qsizetype end = at < 0 ? -1 : part.indexOf("\r\n", at);
    const qsizetype begin = at + key.size() + 2; // behind ": "
    return end > begin ? StringLib::trimAll(QString::fromLatin1(part.sliced(begin, end - begin))) : QString();
}

// The content of a part, with its lines put together.
QByteArray getContentData(QByteArrayView part)
{
    const qsizetype at = part.indexOf("\r\n\r\n");
    if (at <= 0)
        return {};
    QByteArray lines;
    lines.reserve(part.size() - at);
    qsizetype begin = at;
    for (qsizetype end = part.indexOf('\r', at); end >= 0; end = part.indexOf('\r', end + 1)) {
        if (!part.sliced(end).startsWith("\r\n"))
            continue;
        lines += part.sliced(begin, end - begin);
        begin = end + 2;
    }
    lines += part.sliced(begin);
    return std::move(lines).trimmed();
}

std::optional<QByteArray> decoded(QByteArray base64)
{
    auto result = QByteArray::fromBase64Encoding(std::move(base64), QByteArray::AbortOnBase64DecodingErrors);
    return result ? std::optional(std::move(*result)) : std::nullopt;
}

// Another user may have made the archive, and the app's forms and databases lie in the same folder. A picture may have a
// name without ending, as its web address had.
bool mayWrite(const QString &path, const QByteArray &picture)
{
    const QMimeDatabase types;
    const auto isPicture = [](const QMimeType &type) { return type.name().startsWith("image/"); };
    return isPicture(types.mimeTypeForFile(path, QMimeDatabase::MatchExtension)) ||
           (isPicture(types.mimeTypeForData(picture)) &&
            (!QFile::exists(path) || isPicture(types.mimeTypeForFile(path, QMimeDatabase::MatchContent))));
}

} // namespace

void MhtParser::parsingMhtFile(const QString &path)
{
    QFile file(path);
    if (path.isEmpty() || !file.open(QIODevice::ReadOnly))
        return;
    m_fileName = path.section(u'/', -1);
    m_strHtmlPath = path.chopped(m_fileName.size());
    if (m_fileName.endsWith(".mht", Qt::CaseInsensitive))
        m_fileName.chop(4);
    m_fileName += ".html";
    parsingMhtData(file.readAll());
}

void MhtParser::parsingMhtData(const QByteArray &bytes)
{
    const bool isAscii = std::ranges::none_of(bytes, [](char byte) { return byte & 0x80; });
    for (const QByteArray &marker : isAscii ? markersOf(bytes) : QByteArrayList()) {
        qsizetype at = nextMarker(bytes, marker, 0);
        while (at >= 0) {
            const qsizetype next = nextMarker(bytes, marker, at + marker.size());
            if (next >= 0)
                parsingContent(QByteArrayView(bytes).sliced(at, next - at));
            at = next;
        }
    }
    makeHtml();
}

void MhtParser::parsingContent(QByteArrayView part)
{
    const QString type = getContentValue(part, "Content-Type");
    if (type.startsWith("image/", Qt::CaseInsensitive)) {
        makeImage(getContentData(part), getContentValue(part, "Content-Location"));
    } else if (type.startsWith("text/html", Qt::CaseInsensitive)) {
        const std::optional<QByteArray> page = decoded(getContentData(part));
        QStringDecoder utf8(QStringDecoder::Utf8);
        const QString text = utf8(page.value_or(QByteArray()));
        if (page && !utf8.hasError())
            m_strHtmlText = text;
    }
}

void MhtParser::makeImage(QByteArray base64, const QString &location)
{
    QString folder = QString(location).remove("file:///").remove("C:/").section("://", -1);
    const QString name = folder.section(u'/', -1);
    const QString path = FileLib::inside(m_strHtmlPath, folder.remove(name) + u'/' + name);
    const std::optional<QByteArray> picture = decoded(std::move(base64));
    if (!FileLib::isPlainName(name) || path.isEmpty() || !picture || !mayWrite(path, *picture))
        return;
    if (QDir().mkpath(path.section(u'/', 0, -2)) && FileLib::makeFile(path, *picture))
        m_saImageFile[location] = URLEncoding::escaped(path, "/-_."); // the page takes the path for an address
}

void MhtParser::makeHtml()
{
    const QString path = m_strHtmlPath + m_fileName;
    if (FileLib::makeFile(path, PageTemplate::fill(m_strHtmlText, m_saImageFile).toUtf8()))
        m_strHtmlPath = path;
}
