#include "samples/book/Moon.h"
#include "samples/customers/Customers.h"
#include "samples/hello/Hello.h"
#include "samples/login/Members.h"
#include "samples/menu/Gallery.h"
#include "samples/writer/Files.h"

#include <QCoreApplication>
#include <QDir>
#include <QSaveFile>
#include <QTextStream>

#include <sqlite3.h>

namespace {

QByteArray makeDatabase(const QByteArray &sql)
{
    sqlite3 *database = nullptr;
    char *fault = nullptr;
    if (sqlite3_open(":memory:", &database) != SQLITE_OK ||
        sqlite3_exec(database, sql.constData(), nullptr, nullptr, &fault) != SQLITE_OK)
        qFatal("The database cannot be made: %s", fault ? fault : sqlite3_errmsg(database));
    sqlite3_int64 size = 0;
    unsigned char *image = sqlite3_serialize(database, "main", &size, 0);
    const QByteArray bytes(reinterpret_cast<char *>(image), qsizetype(size));
    sqlite3_free(image);
    sqlite3_close(database);
    return bytes;
}

bool save(const QDir &folder, const sample::Package &package)
{
    QSaveFile file(folder.filePath(package.id + ".apk"));
    const QByteArray bytes = package.file();
    if (file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() && file.commit())
        return true;
    QTextStream(stderr) << file.fileName() << ": " << file.errorString() << '\n';
    return false;
}

} // namespace

// make-samples FOLDER: writes the sample packages.
int main(int count, char **words)
{
    QCoreApplication app(count, words);
    const QStringList arguments = app.arguments();
    if (arguments.size() != 2) {
        QTextStream(stderr) << "make-samples FOLDER\n";
        return 1;
    }
    const QDir folder(arguments[1]);
    folder.mkpath(".");
    const QByteArray shop = makeDatabase(sample::readFile("customers/shop.sql"));
    for (const sample::Package &package :
         {sample::customers(shop), sample::gallery(), sample::hello(), sample::members(), sample::moon()}) {
        if (!save(folder, package))
            return 1;
    }
    return 0;
}
