#include "widgets/web/editor/EditorSources.h"

#include "foundation/io/ServerImage.h"
#include "foundation/io/ServerPathHandler.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/PageTemplate.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"

#include <QFileInfo>
#include <QUrlQuery>

namespace {

bool isOnWeb(const QString &source)
{
    return source.contains("http://", Qt::CaseInsensitive) || source.contains("https://", Qt::CaseInsensitive);
}

// The ending of the name, if it is that of a film.
QString videoType(const QString &name)
{
    static const QStringList types{"MOV", "AVI", "MP4", "WMV", "MKV"};
    const QString ending = QFileInfo(name).suffix();
    return types.contains(ending.toUpper()) ? ending : QString();
}

QString onServer(QString source, const QString &server)
{
    const QString name = QUrlQuery(QUrl(source)).queryItemValue("FileName", QUrl::FullyDecoded);
    const QString type = videoType(name);
    if (type.isEmpty())
        return server + "/ups/" + source.remove("../");
    return ServerImage::address(server, "DownloadSimple.do", {{"mime", type.toLower()}, {"filename", name}});
}

// Uploads a picked file. Answers the new name on the server; "": the file did not get there.
QString uploaded(const QString &source, const QByteArray &bytes, const EditorSources::Upload &upload)
{
    const QString type = videoType(source);
    const QString name = u'/' + ServerPathHandler::newFileName() + u'.' + (type.isEmpty() ? "jpg" : type);
    VxLog::info(QStringLiteral("[WebDHtmlEdit] replaceImageSource(content): %1$%2$%3")
                    .arg(name, source, QString::number(bytes.size() / 1024)));
    return upload(name, bytes) ? name : "";
}

QString message(const QString &key, int limit)
{
    return plat::Bundle::text(key.trimmed(), key).replace("%d", QString::number(limit));
}

} // namespace

QString EditorSources::add(const QString &path, const QByteArray &bytes)
{
    const QString source = "file://" + URLEncoding::escaped(path, "/-_."); // has no letter that HTML writes otherwise
    m_picked[source] = {bytes, ""};
    return source;
}

QString EditorSources::forPage(QString html, const QString &server)
{
    html.replace("&amp;", "&");
    PageTemplate::Values changes; // also sources that stay, since one source may be a piece of another
    for (const QString &source : ServerPathHandler::dumpImageSrcTag(html)) {
        const bool isWhole = isOnWeb(source) || source.startsWith("data:") || source.startsWith("file:");
        if (source.size() >= 3)
            changes[source] = isWhole ? source : onServer(source, server);
    }
    return PageTemplate::fill(html, changes);
}

QString EditorSources::forRecord(QString html, const QString &server, const Upload &upload)
{
    html.replace("&amp;", "&");
    PageTemplate::Values changes;
    bool namesWeb = false;
    for (const QString &source : ServerPathHandler::dumpImageSrcTag(html)) {
        VxLog::info("[WebDHtmlEdit] replaceImageSource(imageSrc): " + source.section(u'?', 0, 0).left(200));
        namesWeb |= isOnWeb(source);
        const auto file = m_picked.find(source);
        if (file == m_picked.end() || file->bytes.isEmpty() || changes.contains(source))
            continue;
        if (file->serverName.isEmpty())
            file->serverName = uploaded(source, file->bytes, upload);
        changes[source] = file->serverName.isEmpty()
                              ? source
                              : "../Download.do?ServiceName=WebDHtmlEditAtom&FileName=" + file->serverName;
    }
    if (namesWeb && !server.isEmpty())
        changes[server + "/ups"] = "..";
    return PageTemplate::fill(html, changes);
}

bool EditorSources::hasUnsent(const QString &html) const
{
    return std::ranges::any_of(ServerPathHandler::dumpImageSrcTag(html), [this](const QString &source) {
        const auto file = m_picked.find(source);
        return file != m_picked.end() && file->serverName.isEmpty();
    });
}

QString EditorSources::refusal(const QString &html, qint64 size, const Limits &limits) const
{
    qint64 total = size / 1024;
    if (unsigned(limits.fileSize) < total)
        return message("file size canot exceed ", limits.fileSize);
    int count = 1;
    for (const QString &source : ServerPathHandler::dumpImageSrcTag(html)) {
        if (isOnWeb(source))
            continue;
        if (limits.fileCount <= count++)
            return message(" files canbe add", limits.fileCount);
        total += m_picked.value(source).bytes.size() / 1024;
        if (total > qint64(limits.totalSize) * 1024)
            return message("total size canot exceed ", limits.totalSize);
    }
    return "";
}
