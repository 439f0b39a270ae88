/*
 * Turns the stored text of a multimedia field into a MultiMediaContent and back, and derives file
 * paths from it. read() sends the text through ValueReader, a small recursive reader that eats its
 * view from the front, and falls back to the bare quoted texts or to a single path when the
 * structure cannot be read. It keeps the options in the content, and write() goes by them when it
 * chooses the parts to put out. The member helpers escape just what the reader undoes.
 */
#include "widgets/ebook/field/MultiMediaContent.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"

#include <QVariantMap>

#include <optional>

namespace {

const QString TextKey = QStringLiteral("RTFTextData");

// Reads the field's kind of JSON. Numbers and words come out as texts.
class ValueReader
{
public:
    explicit ValueReader(QStringView text) : m_rest(text) {}

    // On nullopt m_rest stays where the reading stopped, so read() can work out the place of the
    // error from left().
    std::optional<QVariantMap> document()
    {
        const QVariant root = value({}, 0);
        const bool isWhole = root.typeId() == QMetaType::QVariantMap && m_rest.trimmed().isEmpty();
        return isWhole ? std::optional(root.toMap()) : std::nullopt;
    }

    // A text without a closing quote counts too, up to the end. Escapes are undone as outside
    // paths.
    QStringList strings() // all quoted texts, whatever stands between them
    {
        QStringList all;
        for (qsizetype quote; (quote = m_rest.indexOf(u'"')) >= 0;) {
            m_rest = m_rest.sliced(quote + 1);
            all << string(false);
        }
        return all;
    }

    qsizetype left() const { return m_rest.size(); }

private:
    static QStringView withoutBlanks(QStringView text)
    {
        while (!text.isEmpty() && text.front().isSpace())
            text = text.sliced(1);
        return text;
    }

    // Drops leading blanks even when the sign is not there. Blanks behind the sign stay, so a text
    // keeps those that follow its opening quote.
    bool takes(char16_t sign)
    {
        m_rest = withoutBlanks(m_rest);
        const bool isThere = m_rest.startsWith(sign);
        m_rest = m_rest.sliced(isThere);
        return isThere;
    }

    // Reads a text behind its opening quote. A path doubles no backslash, and may end with one.
    QString string(bool isPath)
    {
        QString text = "";
        while (!m_rest.isEmpty() && m_rest.front() != u'"') {
            // In a path, \" ends the text if a } follows, blanks aside: C:\dir\"} gives C:\dir\,
            // while a\"b" gives a"b. Outside paths a\\b gives a\b.
            const bool isEscape = m_rest.startsWith(u"\\\"")
                                      ? !(isPath && withoutBlanks(m_rest.sliced(2)).startsWith(u'}'))
                                      : !isPath && m_rest.startsWith(u"\\\\");
            text += m_rest[isEscape];
            m_rest = m_rest.sliced(1 + isEscape);
        }
        takes(u'"');
        return text;
    }

    // The key decides how a text is read, whether it is Path in the media or path in the
    // thumbnail. An invalid value makes the object or list around it invalid too, and so the whole
    // text unreadable.
    QVariant value(const QString &key, int depth) // invalid: there is none
    {
        // Bounds the recursion: the root has depth 0, and a value at depth 17 is refused.
        if (depth > 16)
            return {};
        if (takes(u'"'))
            return string(key.compare(u"path", Qt::CaseInsensitive) == 0);
        if (takes(u'{'))
            return object(depth);
        if (takes(u'['))
            return array(depth);
        // A bare word runs over letters, digits and the signs + - and the point, so -1 comes out
        // as a text and null as an empty one. Another sign gives an empty word, hence an invalid
        // value.
        const auto end = std::ranges::find_if_not(
            m_rest, [](QChar sign) { return sign.isLetterOrNumber() || QStringView(u"+-.").contains(sign); });
        const QString word = m_rest.first(end - m_rest.begin()).toString();
        m_rest = m_rest.sliced(word.size());
        return word.isEmpty() ? QVariant() : QVariant(word == u"null" ? QString("") : word);
    }

    // A comma must stand between two members and none behind the last. Of a key that comes twice
    // the last value counts.
    QVariant object(int depth)
    {
        QVariantMap members;
        while (!takes(u'}')) {
            if ((!members.isEmpty() && !takes(u',')) || !takes(u'"'))
                return {};
            const QString key = string(false);
            const QVariant member = takes(u':') ? value(key, depth + 1) : QVariant();
            if (!member.isValid())
                return {};
            members.insert(key, member);
        }
        return members;
    }

    QVariant array(int depth)
    {
        QVariantList elements;
        while (!takes(u']')) {
            // An element without its comma is appended as invalid, which ends the reading in the
            // check below.
            elements.append(elements.isEmpty() || takes(u',') ? value({}, depth + 1) : QVariant());
            if (!elements.last().isValid())
                return {};
        }
        return elements;
    }

    QStringView m_rest;
};

// Backslashes stay single. A path that ends with one can be read back because its member is the
// last of its object, where string() finds the } behind it; write() has to keep it last.
QString pathMember(const QString &key, QString path)
{
    return u'"' + key + "\" : \"" + path.replace(u'"', QLatin1String("\\\"")) + u'"';
}

QString textMember(const QString &key, QString text)
{
    // Backslashes go first: a"b becomes a\"b. The other way round the backslash put before the
    // quote would be doubled, and the text would end there.
    return pathMember(key, text.replace(u'\\', QLatin1String("\\\\")));
}

QString objectMember(const QString &key, const QStringList &members)
{
    return u'"' + key + "\" : {\n    " + members.join(",\n    ") + "\n  }";
}

} // namespace

MultiMediaContent MultiMediaContent::read(const QString &text, const Options &options, int kindBefore)
{
    MultiMediaContent content;
    content.options = options;
    content.selectedType = kindBefore;
    ValueReader reader(text);
    const std::optional<QVariantMap> root = reader.document();
    // A text with this key is taken by its quoted strings, even where its structure cannot be
    // read. Each known key takes the string right behind it, and without a Type the kind before
    // stays.
    if (root ? root->contains(TextKey) : text.contains(TextKey)) {
        const QStringList strings = ValueReader(text).strings();
        for (int place = 0; place + 1 < strings.size(); ++place) {
            if (strings[place] == u"Type")
                content.selectedType = Kiss::toInt32(strings[++place]);
            else if (strings[place] == TextKey)
                content.rtfMemory = strings[++place];
        }
        if (root) // among the bare strings a caption may pass for the key
            content.rtfMemory = root->value(TextKey).toString();
        return content;
    }
    if (!root) {
        VxLog::error(QStringLiteral("Error parsing JSON: unreadable at letter %1").arg(text.size() - reader.left()));
        // An empty text ends here too and gives one empty path.
        content.storedPaths = {text};
        content.isBarePath = true;
        return content;
    }

    content.selectedType = Kiss::toInt32(root->value("Type").toString());
    if (options.createThumbnail && root->contains("ThumbnailData")) {
        const QVariantMap thumbnail = root->value("ThumbnailData").toMap();
        content.thumbnailCut = Kiss::toInt32(thumbnail.value("Cut").toString());
        content.thumbnailFilePath = thumbnail.value("path").toString();
    }
    if (options.isSubText)
        content.subText = root->value("SubTextData").toMap().value("Text").toString();
    if (content.selectedType != Text) {
        // A medium without a Path still adds an empty entry, so the indexes, thumbnailCut among
        // them, keep counting the media as stored.
        for (const QVariant &medium : root->value("MediaData").toList())
            content.storedPaths << medium.toMap().value("Path").toString();
    }
    return content;
}

QString MultiMediaContent::write() const
{
    QStringList members{textMember("Type", QString::number(selectedType))};
    if (options.createThumbnail) {
        QStringList thumbnail{textMember("Cut", QString::number(thumbnailCut))};
        if (thumbnailCut == -1 && !thumbnailFilePath.isEmpty())
            thumbnail << pathMember("path", thumbnailFilePath);
        members << objectMember("ThumbnailData", thumbnail);
    }
    if (options.isSubText && !subText.isEmpty())
        members << objectMember("SubTextData", {textMember("Text", subText)});
    if (selectedType == Text) {
        members << textMember(TextKey, rtfMemory);
    } else {
        QStringList media;
        // Without paths one medium with an empty path is written, so the list has at least one
        // entry.
        for (int index = 0; index < std::max<int>(1, storedPaths.size()); ++index) {
            const QString path = options.autoUpLoad ? uploadFileName(index) : storedPaths.value(index);
            media << "    {\n      " + pathMember("Path", path) + "\n    }";
        }
        members << "\"MediaData\" : [\n" + media.join(",\n") + "\n  ]";
    }
    return "{\n  " + members.join(",\n  ") + "\n}";
}

// The names follow the order of Kind. Text and a number beyond the list give an empty name.
QString MultiMediaContent::folder() const
{
    return QStringList{"", "image", "video", "audio"}.value(selectedType);
}

// For images with autoFolder, path:\a.png becomes path:\image\a.png, and a.png becomes
// image\a.png. Bare and gallery paths keep even their stamp. An index outside the list, such as
// the -1 of an unused grid cell, gives an empty path.
QString MultiMediaContent::mediaFilePath(int index) const
{
    QString path = storedPaths.value(index);
    if (path.isEmpty() || isBarePath || path.startsWith(Gallery))
        return path;
    const QString marker = QStringLiteral("path:\\"), inFolder = folder() + u'\\';
    if (options.autoFolder)
        path = path.contains(marker) ? path.replace(marker, marker + inFolder) : inFolder + path;
    return withoutStamp(path);
}

QString MultiMediaContent::uploadFileName(int index) const
{
    return storedPaths.value(index).section(u'/', -1);
}

// In a_12345678901234567.png 17 signs stand between the last underscore and the extension, so
// a.png is left. Their number decides, not what they are. Underscores and dots in folder names do
// not count, nor does a dot that begins the name.
QString MultiMediaContent::withoutStamp(const QString &path)
{
    constexpr int stampLength = 17;
    const qsizetype name = std::max(path.lastIndexOf(u'/'), path.lastIndexOf(u'\\')) + 1;
    const qsizetype end = path.lastIndexOf(u'.') > name ? path.lastIndexOf(u'.') : path.size();
    const qsizetype line = path.first(end).lastIndexOf(u'_');
    return line >= name && end - line - 1 == stampLength ? path.first(line) + path.sliced(end) : path;
}
