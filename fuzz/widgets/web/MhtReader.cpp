/*
 * Writes the input as a page in an inner folder, lets MhtParser unpack it there, and then looks at
 * the outer folder. Both vanish with the QTemporaryDir after each input.
 */
#include "foundation/io/FileLib.h"
#include "samples/writer/Mht.h"
#include "support/Reader.h"
#include "widgets/web/page/MhtParser.h"

#include <QDir>
#include <QTemporaryDir>

#include <cstdlib>

// Reads damaged web archives: nothing may be written outside their folder.
namespace {

QByteArrayList seeds()
{
    // The last address climbs two folders up, to lead the parser towards the outer folder.
    return {sample::mht({{"text/html", "file:///C:/a.htm", "<img src='file:///C:/a/b.png'>"},
                         {"image/png", "file:///C:/a/b.png", "picture"},
                         {"image/gif", "http://host/c/../../d.gif", "picture"}})};
}

void readMht(const QByteArray &bytes)
{
    const QTemporaryDir outer;
    QDir(outer.path()).mkdir("inner");
    FileLib::makeFile(outer.filePath("inner/page.mht"), bytes);
    MhtParser().parsingMhtFile(outer.filePath("inner/page.mht"));
    // The one entry allowed is "inner" itself. Hidden entries count too, so a file with a leading
    // dot is also noticed.
    if (QDir(outer.path()).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot).size() != 1)
        std::abort();
}

const Reader s_mht("MHT", seeds, readMht);

} // namespace
