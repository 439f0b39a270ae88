/*
 * Collects the pages and the master of a book as finished bytes under their file names, and adds
 * the page count and the frame when the files are asked for.
 */
#include "samples/writer/Book.h"

namespace sample {

void Book::add(Form page)
{
    // Must precede file(), which fixes the bytes; the first page becomes page1.
    page.isBookPage = true;
    m_forms[QStringLiteral("Pages/page%1.QEBP").arg(++m_pageCount)] = page.file();
}

void Book::setMaster(Form master)
{
    master.isBookPage = true;
    m_forms["PageMaster/pagemaster.QEBPM"] = master.file();
}

QMap<QString, QByteArray> Book::files() const
{
    QMap<QString, QByteArray> files = m_forms;
    files["EBookManager.QEB.properties"] = Archive().int32(m_pageCount).file();
    Archive frameRecord;
    frame.write(frameRecord);
    files["EBookFrame.QEB.properties"] = frameRecord.file();
    return files;
}

Package Book::package(const QString &id, const QString &name) const
{
    Package package;
    package.id = id;
    package.name = name;
    package.project["folbry"] = "true";
    package.files = files();
    return package;
}

} // namespace sample
