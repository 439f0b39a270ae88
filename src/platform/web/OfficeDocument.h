#pragma once

#include <QStringList>

#include <functional>

class QObject;

namespace plat {

// Makes PDF files of documents from office programs, by an office suite that the device may have. It sees that one file
// and no network, and runs no macros.
class OfficeDocument
{
public:
    static const QStringList &endings(); // of the files that it takes
    static QStringList missingPrograms();
    // Tells the path of the PDF, beside the document; there is no such file when it failed. Nothing once `owner` is gone.
    static void convert(const QString &path, QObject *owner, std::function<void(const QString &pdf)> done);
};

} // namespace plat
