#pragma once

#include "samples/writer/Package.h"

namespace sample {

// A book: pages that share one frame, and a page master that lies under each of them.
class Book
{
public:
    static constexpr unsigned navigationBar = 1u << 29; // a flag of the frame

    void add(Form page); // a further page
    void setMaster(Form master);

    QMap<QString, QByteArray> files() const; // of the book's folder; zip() makes a ".QEB" file of them
    Package package(const QString &id, const QString &name) const; // as an app of its own

    Frame frame;

private:
    QMap<QString, QByteArray> m_forms;
    int m_pageCount = 0;
};

} // namespace sample
