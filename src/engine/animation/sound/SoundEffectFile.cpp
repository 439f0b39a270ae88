/*
 * Looks up a sound by its number and returns its bytes. The document's own files come before those
 * of its app or book, and a name that starts with the number comes before one that merely contains
 * it.
 */
#include "engine/animation/sound/SoundEffectFile.h"

#include "engine/app/AppSetting.h"
#include "engine/app/FolbryPath.h"
#include "engine/document/VudirERer.h"
#include "foundation/io/VxLog.h"

#include <QDir>
#include <QFile>

#include <algorithm>

namespace {

// "": the app has none
QString mediaFolder(const AppSetting &app)
{
    return app.parentappName() == "QPM" ? FolbryPath::getMediaPathQPM(app.appId(), app.appName())
                                        : FolbryPath::getMediaPath(app.appId());
}

QFileInfoList filesIn(const QString &folder)
{
    // QDir would take an empty path for the current folder and list that.
    return folder.isEmpty() ? QFileInfoList() : QDir(folder).entryInfoList(QDir::Files, QDir::Name);
}

} // namespace

QByteArray readSoundEffect(const VudirERer &document, int number)
{
    if (!document.appSetting())
        return {};
    const QFileInfoList files =
        filesIn(document.getSoundResourceDirectory()) + filesIn(mediaFolder(*document.appSetting()));
    // Forms name their sounds "number_name". In books the number may stand anywhere in the name.
    const QString digits = QString::number(number);
    // The underscore keeps 1 from matching "12_bell.wav". The whole list is searched this way
    // first, so "1_bell.wav" of the app beats "track1.wav" of the document.
    auto found = std::ranges::find_if(files, [&](const QFileInfo &f) { return f.fileName().startsWith(digits + '_'); });
    if (found == files.end())
        found = std::ranges::find_if(files, [&](const QFileInfo &f) { return f.fileName().contains(digits); });
    if (found == files.end())
        return {};
    VxLog::info(QStringLiteral("nSoundIndex - %1   ").arg(number));
    QFile file(found->filePath());
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}
