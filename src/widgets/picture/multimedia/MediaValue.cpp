/*
 * Sorts the stored value of a widget into a kind and a list of entries. MediaValue::read() follows
 * the widget's setting: either a JSON description, whose type number gives the kind, or a comma
 * list, whose first entry decides for all. The comma list and endingFor() share one table of
 * endings.
 */
#include "widgets/picture/multimedia/MediaValue.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"

#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QMimeDatabase>

#include <algorithm>

namespace {

struct Endings
{
    MediaValue::Kind kind;
    const char *mimeType;
    QStringList endings; // in just this letter case, the usual one first
};

// The rows are searched from the top and the first match wins: ".wav" stands in two of them, so
// "a.wav" counts as Video.
const Endings g_endings[] = {
    {MediaValue::Pictures, "image/", {".jpg", ".jpeg", ".png", ".gif", ".bmp", ".tif", ".tiff"}},
    {MediaValue::Video, "video/", {".mp4", ".avi", ".mkv", ".wav", ".mov", ".MOV", ".m4r", ".M4R"}},
    {MediaValue::Audio, "audio/", {".mp3", ".MP3", ".ogg", ".wav", ".aiff", ".aax", ".aa", ".m4a", ".M4A"}},
};

MediaValue::Kind getContentType(const QString &entry)
{
    for (const Endings &row : g_endings) {
        for (const QString &ending : row.endings) {
            if (entry.endsWith(ending))
                return row.kind;
        }
    }
    // No file has a zero in its name, and Qt's search for the ending would read past its table.
    if (!entry.startsWith(QLatin1String("file://")) || entry.contains(QChar::Null))
        return MediaValue::Text;
    // The pickers offer more endings than the table has.
    const QString type = QMimeDatabase().mimeTypeForFile(entry, QMimeDatabase::MatchExtension).name();
    for (const Endings &row : g_endings) {
        if (type.startsWith(QLatin1String(row.mimeType)))
            return row.kind;
    }
    return MediaValue::Text;
}

MediaValue described(const QString &json)
{
    QJsonParseError error;
    // After a parse error the object is empty, so there are no names and the result is Nothing.
    const QJsonObject description = QJsonDocument::fromJson(json.toUtf8(), &error).object();
    if (error.error != QJsonParseError::NoError)
        VxLog::error("Error parsing JSON: " + error.errorString());
    QStringList names;
    // Only the part after the last backslash is kept: "C:\pics\a.jpg" gives "a.jpg". A path
    // without a backslash stays whole.
    for (const QJsonValue &data : description["datas"].toArray())
        names << data["path"].toString().section(u'\\', -1);
    const int type = Kiss::toInt32(description["type"].toVariant());
    if (type == 0 || names.isEmpty())
        return {MediaValue::Nothing, {}};
    if (type == 1)
        return {MediaValue::Pictures, names};
    return {type == 2 ? MediaValue::Video : type == 3 ? MediaValue::Audio : MediaValue::OtherClip, {names.first()}};
}

} // namespace

MediaValue MediaValue::read(const QString &value, bool isDescriptionAdd)
{
    if (value.isEmpty())
        return {};
    // The setting and the look of the value must agree. A JSON description in a widget without
    // descriptions gives Nothing instead of showing its raw source as a text.
    if (value.contains(QLatin1String("{\"")) != isDescriptionAdd)
        return {Nothing, {}};
    if (isDescriptionAdd)
        return described(value);
    const QStringList entries = value.split(u',');
    const Kind kind = getContentType(entries.first());
    return {kind, kind == Text ? QStringList() : entries};
}

QString MediaValue::endingFor(const QString &file)
{
    const QString ending = u'.' + QFileInfo(file).suffix().toLower();
    // The prefix lets a bare path reach the MIME lookup. "/x/a.PNG" gives ".png"; "/x/a.webp" is a
    // picture whose ending is not in the table, so it gives ".jpg". A file of no known kind is in
    // no row and keeps its own ending in lower case.
    const Kind kind = getContentType("file://" + file);
    const auto row = std::ranges::find(g_endings, kind, &Endings::kind);
    return row == std::end(g_endings) || row->endings.contains(ending) ? ending : row->endings.first();
}
