#include "platform/io/Bundle.h"

#include "platform/core/Device.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QImageReader>

namespace plat {

namespace {

using Texts = QHash<QString, QString>;

// All that was read from the folder so far.
struct Contents
{
    QString folder;
    QHash<QString, Texts> texts; // by language
    std::optional<Texts> settings;
    QHash<QString, QImage> images; // by folder, name and scale
};

Contents &contents()
{
    static Contents contents;
    return contents;
}

Texts g_givenSettings; // by setProperty(), whatever the folder

// A file or folder of the installation, by its place beside the folder of the program.
QString installed(const QString &name)
{
    return QDir::cleanPath(QCoreApplication::applicationDirPath() + "/../" + name);
}

QString usualFolder()
{
    const QString folder = installed("share/veltra");
    return QFileInfo(folder + "/settings").isDir() ? folder : QStringLiteral(APP_FOLDER);
}

// Adds the lines "key = value" of a file; "\n" in a value is a line break, "#" begins a remark.
void readLines(const QString &path, const QString &prefix, Texts &texts)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        if (file.exists())
            qWarning("%s cannot be read", qPrintable(path));
        return;
    }
    const QStringList lines = QString::fromUtf8(file.readAll()).split('\n');
    for (const QString &line : lines) {
        const auto spaced = line.indexOf(" = "); // a key in front of " = " may hold "=" itself
        const auto equals = spaced > 0 ? spaced + 1 : line.indexOf('=', 1);
        if (equals < 0 || line.startsWith('#'))
            continue;
        QString value = line.mid(equals + 1).trimmed();
        texts.insert(prefix + line.left(equals).trimmed(), value.replace("\\n", "\n"));
    }
}

const Texts &textsIn(const QString &language)
{
    Contents &all = contents();
    if (!all.texts.contains(language)) {
        Texts texts;
        const QDir folder(Bundle::folder() + "/texts");
        for (const QString &name : folder.entryList({"*." + language + ".properties"}, QDir::Files, QDir::Name))
            readLines(folder.filePath(name), {}, texts);
        all.texts.insert(language, texts);
    }
    return all.texts[language];
}

const Texts &settings()
{
    Contents &all = contents();
    if (!all.settings) {
        all.settings.emplace();
        const QDir folder(Bundle::folder() + "/settings");
        for (const QFileInfo &file : folder.entryInfoList({"*.properties"}, QDir::Files))
            readLines(file.filePath(), file.baseName() + '.', *all.settings);
        const QString ownersFile = installed("etc/veltra.properties");
        Texts owners;
        readLines(ownersFile, {}, owners);
        for (const auto &[name, value] : owners.asKeyValueRange()) {
            if (!all.settings->contains(name))
                qWarning("%s: There is no setting %s", qPrintable(ownersFile), qPrintable(name));
            all.settings->insert(name, value);
        }
    }
    return *all.settings;
}

QImage readImage(const QString &path, double scale)
{
    QImageReader reader(path);
    reader.setAutoTransform(true);
    if (!path.endsWith(".svg"))
        return reader.read();
    reader.setScaledSize((QSizeF(reader.size()) * scale).toSize());
    QImage image = reader.read();
    image.setDevicePixelRatio(scale);
    return image;
}

} // namespace

QString Bundle::path(const QString &name, const QString &type, const QString &folder)
{
    const QString root = QDir::cleanPath(Bundle::folder() + '/' + folder) + '/';
    const QString path = QDir::cleanPath(root + (type.isEmpty() ? name : name + '.' + type));
    return path.startsWith(root) && QFileInfo(path).isFile() ? path : QString("");
}

QImage Bundle::image(const QString &name, const QString &folder)
{
    const double scale = Device::current().scale;
    const QString key = folder + '/' + name + '@' + QString::number(scale);
    const auto known = contents().images.constFind(key);
    if (known != contents().images.cend())
        return *known;

    QString file = path(name, {}, folder);
    for (const char *type : {"svg", "png", "jpg", "gif"})
        if (file.isEmpty())
            file = path(name, type, folder);
    if (file.isEmpty())
        return {};
    const QImage image = readImage(file, scale);
    if (!image.isNull())
        contents().images.insert(key, image);
    return image;
}

QString Bundle::text(const QString &key)
{
    return text(key, key);
}

QString Bundle::text(const QString &key, const QString &missing)
{
    const Texts &own = textsIn(Device::current().language.left(2));
    return own.isEmpty() ? textsIn("en").value(key, missing) : own.value(key, missing);
}

QVariant Bundle::property(const QString &key)
{
    if (g_givenSettings.contains(key))
        return g_givenSettings.value(key);
    const auto found = settings().constFind(key);
    return found == settings().constEnd() ? QVariant() : QVariant(*found);
}

void Bundle::setProperty(const QString &key, const QString &value)
{
    g_givenSettings.insert(key, value);
}

void Bundle::resetProperties()
{
    g_givenSettings.clear();
}

QString Bundle::folder()
{
    if (contents().folder.isEmpty())
        contents().folder = usualFolder();
    return contents().folder;
}

void Bundle::setFolder(const QString &folder)
{
    contents() = {.folder = folder};
}

} // namespace plat
