#pragma once

#include <QByteArray>
#include <QUrl>

// Text files in any Korean encoding, copied so that every viewer can read them.
class TXTEncodingLib
{
public:
    // The address of the copy in the temporary folder; empty when there is none.
    static QUrl getTXTFileURLWithData(const QByteArray &data, const QString &fileName);
    static QUrl getTXTFileURLWithFilePath(const QString &path);
};
