/*
 * Writes the package of each sample as an .apk file into the folder named on the command line. It
 * stops at the first file that fails, and then returns 1.
 */
#include "samples/App.h"

#include <QCoreApplication>
#include <QDir>
#include <QSaveFile>
#include <QTextStream>

namespace {

bool save(const QDir &folder, const sample::Package &package)
{
    // Writes to a temporary file that takes the place of the old one only on commit(), so a failed
    // write leaves the earlier package as it was.
    QSaveFile file(folder.filePath(package.id + ".apk"));
    const QByteArray bytes = package.file();
    if (QFile old(file.fileName()); old.open(QIODevice::ReadOnly) && old.readAll() == bytes)
        return true; // with a new date the program would install it again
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
    // A word with a leading hyphen is taken for an option, and there are none.
    if (arguments.size() != 2 || arguments[1].startsWith('-')) {
        QTextStream(stderr) << "make-samples FOLDER\n";
        return 1;
    }
    const QDir folder(arguments[1]);
    folder.mkpath(".");
    for (const sample::App &sample : sample::allApps()) {
        if (!save(folder, sample.package))
            return 1;
    }
    return 0;
}
