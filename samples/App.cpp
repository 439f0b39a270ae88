/*
 * Builds up a sample app: its package of files, its menu, and the steps that a driver takes
 * through it. Each offered form extends all three together, so the steps follow the order of the
 * menu. SQL files build one database inside the package, and round() wraps the collected steps
 * with the way in and out.
 */
#include "samples/App.h"

#include "samples/writer/Files.h"

#include <sqlite3.h>

namespace sample {

App::App(const QString &id, const QString &name) : package{.id = id, .name = name, .project = {{"vcolor", "1"}}} {}

App::App(Package whole, const QStringList &visit) : package(std::move(whole)), steps(visit) {}

void App::offer(const QString &formName, const Form &form, const QStringList &visit)
{
    package.add(formName, form);
    // The whole menu file is written again for each form, so the package is complete after any
    // number of offers.
    m_menu.root.items.append({.title = form.frame.title, .form = formName + ".QPM"});
    package.files["Main.QMU"] = m_menu.file();
    steps << "press " + form.frame.title << visit;
}

void App::runSql(const QString &file)
{
    package.common = {package.id + ".db", package.id.toUpper()};
    package.project["localqorcomm"] = "1";
    // The first call creates an empty entry and starts a new database; a later call finds the
    // earlier bytes and adds to them.
    QByteArray &database = package.files[package.common.database];
    database = makeDatabase(readFile(file), database);
}

bool App::isEmpty() const
{
    const QStringList names = package.files.keys();
    return std::none_of(names.begin(), names.end(),
                        [](const QString &name) { return name.endsWith(".QPM") || name.endsWith(".QEBP"); });
}

// An app "Bees" with one offered form "Hive" gives "press Bees", "press Hive", "close", "press ✕".
// Without a menu file the end is "close", and a book gets a change of shelf before and after.
QStringList App::round() const
{
    QStringList all{"press " + package.name};
    all << steps << (package.files.contains("Main.QMU") ? "press ✕" : "close");
    return isBook() ? QStringList{"press ◼︎ 책"} << all << "press ◼︎ 앱" : all;
}

bool App::isBook() const
{
    return package.project.value("folbry") == "true";
}

QByteArray makeDatabase(const QByteArray &sql, const QByteArray &before)
{
    sqlite3 *database = nullptr;
    const auto check = [&](int result) {
        if (result != SQLITE_OK)
            qFatal("The database cannot be made: %s", sqlite3_errmsg(database));
    };
    check(sqlite3_open(":memory:", &database));
    if (!before.isEmpty()) {
        // SQLite frees this buffer on closing and may enlarge it, so it must come from SQLite's
        // own allocator and not be the bytes of the QByteArray.
        auto *copy = static_cast<unsigned char *>(sqlite3_malloc64(before.size()));
        std::copy(before.begin(), before.end(), copy);
        check(sqlite3_deserialize(database, "main", copy, before.size(), before.size(),
                                  SQLITE_DESERIALIZE_FREEONCLOSE | SQLITE_DESERIALIZE_RESIZEABLE));
    }
    check(sqlite3_exec(database, sql.constData(), nullptr, nullptr, nullptr));
    sqlite3_int64 size = 0;
    unsigned char *image = sqlite3_serialize(database, "main", &size, 0);
    // Copies the image, which is freed on the next line.
    const QByteArray bytes(reinterpret_cast<char *>(image), qsizetype(size));
    sqlite3_free(image);
    sqlite3_close(database);
    return bytes;
}

} // namespace sample
