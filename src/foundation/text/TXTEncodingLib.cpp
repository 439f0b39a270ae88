#include "foundation/text/TXTEncodingLib.h"

#include "foundation/io/FileLib.h"
#include "foundation/text/TextEncoding.h"
#include "platform/core/Device.h"

#include <QFile>
#include <QFileInfo>

namespace {

// The text in UTF-16, which every viewer recognises. Bytes that are no text stay as they are.
QByteArray readable(const QByteArray &data)
{
    for (const TextEncoding::Kind kind : {TextEncoding::Utf8, TextEncoding::Korean949, TextEncoding::EucKr,
                                          TextEncoding::Iso2022Kr, TextEncoding::MacKorean}) {
        const QString text = TextEncoding::decode(data, kind);
        if (!text.isNull())
            return TextEncoding::encode(text, TextEncoding::Utf16).value_or(data);
    }
    return data;
}

} // namespace

QUrl TXTEncodingLib::getTXTFileURLWithData(const QByteArray &data, const QString &fileName)
{
    const QString name = QFileInfo(fileName).fileName(); // a name from outside stays in this folder
    const QString path = plat::Device::temporary() + '/' + (name.isEmpty() ? QStringLiteral("Temp.txt") : name);
    return FileLib::makeFile(path, readable(data)) ? QUrl::fromLocalFile(path) : QUrl();
}

QUrl TXTEncodingLib::getTXTFileURLWithFilePath(const QString &path)
{
    QFile file(path);
    if (!FileLib::exists(path) || !file.open(QIODevice::ReadOnly))
        return {};
    return getTXTFileURLWithData(file.readAll(), QFileInfo(path).fileName());
}
