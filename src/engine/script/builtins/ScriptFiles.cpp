/*
 * Turns the paths that scripts name into paths on disk and changes the files there. A lookup
 * splits a path into its names below Documents and walks down them, trying each name plain and
 * percent-escaped. Writing goes through place(), reading and removing through existing(), so both
 * meet the same file under either spelling. Removing, moving and copying first ask holdsApp(),
 * which keeps whole apps out of reach.
 */
#include "engine/script/builtins/ScriptFiles.h"

#include "engine/app/AppManager.h"
#include "engine/document/CScriptDoc.h"
#include "foundation/io/FileLib.h"
#include "foundation/text/StringLib.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

#include <filesystem>

namespace {

// Of two names for the same thing the plain one counts.
QString found(const QString &folder, const QStringList &names)
{
    // Depth first: with the names "a b" and "c", "a b" is searched for "c" and then "a%20b", so a
    // plain folder without "c" does not hide the escaped one. With no names left, the folder
    // reached is the answer.
    if (names.isEmpty())
        return folder;
    const QString &plain = names.first();
    const QString escaped = StringLib::stringByAddingPercentEncoding(plain);
    for (const QString &name : escaped == plain ? QStringList{plain} : QStringList{plain, escaped}) {
        const QString path = folder + '/' + name;
        if (!QFileInfo::exists(path))
            continue;
        if (const QString inside = found(path, names.mid(1)); !inside.isEmpty())
            return inside;
    }
    return "";
}

// The names below Documents, where all of an app's files are.
QStringList namesOf(const QString &path)
{
    const QString root = FileLib::getDocumentsDirectory();
    return FileLib::holds(root, path) ? QDir::cleanPath(path).mid(root.size()).split('/', Qt::SkipEmptyParts)
                                      : QStringList();
}

// The model folder of an app, the folder of an app, that of all apps, and what is around them.
bool holdsApp(const QString &path)
{
    const QString apps = AppManager::getAppsPath();
    if (FileLib::holds(path, apps))
        return true;
    if (!FileLib::holds(apps, path))
        return false;
    const QStringList names = namesOf(path); // "apps", the app, and so on
    // "apps" and "apps/x" are refused outright. A deeper path is refused only when the app's model
    // folder lies in it.
    return names.size() <= 2 || FileLib::holds(path, AppManager::getModelRootPath(names[1]));
}

bool copyAll(const QString &from, const QString &to)
{
    namespace fs = std::filesystem;
    std::error_code error;
    fs::copy(QFile::encodeName(from).toStdString(), QFile::encodeName(to).toStdString(),
             fs::copy_options::recursive | fs::copy_options::copy_symlinks, error);
    return !error;
}

} // namespace

ScriptFiles::ScriptFiles(const CScriptDoc *document)
    : m_appId(document && document->appSetting() ? document->appSetting()->appId() : QString())
{}

QString ScriptFiles::path(const QString &text) const
{
    return AppManager::getAbsolutePath(m_appId, text);
}

QString ScriptFiles::folderPath(const QString &text) const
{
    return AppManager::getConvertPath(m_appId, text);
}

QString ScriptFiles::existing(const QString &path)
{
    const QStringList names = namesOf(path);
    return names.isEmpty() ? QString("") : found(FileLib::getDocumentsDirectory(), names);
}

QString ScriptFiles::place(const QString &path)
{
    const QStringList names = namesOf(path);
    // The longest beginning that exists is kept as it is spelled on disk, and the rest is appended
    // plain. For "my dir/new.txt" with only "my%20dir" there, two names find nothing, one finds
    // the folder, and the result ends in "my%20dir/new.txt".
    for (qsizetype known = names.size(); known > 0; --known) {
        const QString folder = found(FileLib::getDocumentsDirectory(), names.first(known));
        if (!folder.isEmpty())
            return (QStringList{folder} + names.mid(known)).join('/');
    }
    return path;
}

bool ScriptFiles::makeFolder(const QString &path)
{
    return !path.isEmpty() && QDir().mkpath(place(path));
}

bool ScriptFiles::remove(const QString &path)
{
    QString one = existing(path);
    if (one.isEmpty() || holdsApp(one))
        return false;
    for (; !one.isEmpty(); one = existing(path)) { // the escaped name may come to light
        if (!FileLib::remove(one))
            return false;
    }
    return true;
}

// The old destination goes only when the new file is complete.
bool ScriptFiles::bring(const QString &from, const QString &to, bool moves)
{
    const QString source = existing(from);
    const QString target = to.isEmpty() ? to : place(to);
    if (source.isEmpty() || target.isEmpty() || holdsApp(source) || holdsApp(target))
        return false;
    if (source == target)
        return true;
    // A folder cannot go into itself, and a target around the source would take the source along
    // when it is set aside.
    if (FileLib::holds(source, target) || FileLib::holds(target, source))
        return false;

    const QString parent = QFileInfo(target).path();
    if (!QDir().mkpath(parent))
        return false;
    // The work folder lies beside the target, so the last moves stay within one parent folder. It
    // is deleted on return with what is left in it, which is how the old target finally goes.
    QTemporaryDir work(parent + "/.replacing");
    const QString old = work.filePath("old");
    const QString copy = work.filePath("new");
    if (!work.isValid() || (!moves && !copyAll(source, copy)))
        return false;
    const bool replaces = FileLib::exists(target);
    if (replaces && !FileLib::moveItemAtPath(target, old))
        return false;
    if (!FileLib::moveItemAtPath(moves ? source : copy, target)) {
        if (replaces && !FileLib::moveItemAtPath(old, target))
            work.setAutoRemove(false); // rather a hidden folder than lost data
        return false;
    }
    return true;
}
