/*
 * Loads a video page as a phone's browser would and takes the stream address from the JSON that a
 * script in the page stores. That JSON stands in a string literal, so it is cut out between its
 * marker and the closing quote, freed of its escapes and then parsed. A failure gives a null
 * address and a reason, which getVideoUrlFromPageUrl() logs.
 */
#include "foundation/text/YoutubeUtils.h"

#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

// The text that a script's string literal stands for. Null when it ends within an escape.
QString unescapeString(const QString &literal)
{
    static const QMap<QChar, QChar> controls{{'b', '\b'}, {'f', '\f'}, {'n', '\n'},
                                             {'r', '\r'}, {'t', '\t'}, {'v', '\v'}};
    QString text("");
    for (int i = 0; i < literal.size(); ++i) {
        if (literal[i] != '\\') {
            text += literal[i];
            continue;
        }
        if (++i == literal.size())
            return {};
        const int digits = literal[i] == 'u' ? 4 : literal[i] == 'x' ? 2 : 0;
        bool isCode = false;
        const ushort code = literal.mid(i + 1, digits).toUShort(&isCode, 16);
        if (isCode) {
            text += QChar(code);
            i += digits;
        } else {
            text += controls.value(literal[i], literal[i]);
        }
    }
    return text;
}

} // namespace

QString YoutubeUtils::getVideoUrlFromPageUrl(const QString &pageUrl)
{
    static const QString agent =
        "Mozilla/5.0 (iPhone; CPU iPhone OS 5_0 like Mac OS X) AppleWebKit/534.46 (KHTML, like Gecko) "
        "Version/5.1 Mobile/9A334 Safari/7534.48.3"; // other browsers get another page
    const QString page = HttpLib().get(pageUrl, "", HttpLib::Text, {.headerItems = {{"User-Agent", agent}}}).toString();
    QString error;
    const QString url = extractYouTubeURLFromFile(page, &error);
    if (url.isNull())
        VxLog::error(error);
    return url;
}

QString YoutubeUtils::extractYouTubeURLFromFile(const QString &page, QString *error)
{
    // Writes through `error` unchecked, so callers must pass a valid pointer.
    const auto failed = [&](const QString &reason) {
        *error = reason;
        return QString();
    };
    // The marker reaches up to the characters in front of the JSON, so the data starts right
    // behind it. Some pages may write the call without the blank, hence the second try.
    QString marker = "ls.setItem('PIGGYBACK_DATA', \")]}'";
    if (!page.contains(marker))
        marker.remove(' ');
    const auto place = page.indexOf(marker);
    if (place < 0)
        return failed("The JSON data could not be found.");
    const auto begin = place + marker.size();
    const auto end = page.indexOf("\");", begin);
    const QString json = unescapeString(page.mid(begin, end < 0 ? -1 : end - begin));
    QJsonParseError wrong;
    const QJsonDocument data = QJsonDocument::fromJson(json.toUtf8(), &wrong);
    // A literal that breaks off within an escape arrives as empty text, which is no JSON, and so
    // fails here too.
    if (wrong.error != QJsonParseError::NoError)
        return failed(wrong.errorString());
    // A missing member or an empty list gives an undefined value, so one check at the end covers
    // the whole path.
    const QJsonValue url = data["content"]["video"]["fmt_stream_map"][0]["url"];
    return url.isString() ? url.toString() : failed("Couldn't find the stream URL.");
}
