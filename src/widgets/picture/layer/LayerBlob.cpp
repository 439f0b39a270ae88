#include "widgets/picture/layer/LayerBlob.h"

#include <QStringDecoder>

#include <algorithm>

QByteArray LayerBlob::write(const DrawObjects &objects)
{
    LayerBlob blob;
    blob.put(qint32(std::ranges::count_if(objects, [](const auto &object) { return object->saveEnable; })));
    for (const auto &object : objects) {
        if (!object->saveEnable)
            continue;
        blob.put(qint32(object->drawType));
        object->getData(blob);
    }
    return blob.m_bytes;
}

std::optional<DrawObjects> LayerBlob::read(const QByteArray &bytes)
{
    DrawObjects objects;
    if (bytes.size() < 2)
        return objects;
    if (bytes.startsWith("\xff\xd8\xff")) // a JPEG, which would read as a count below 0
        return std::nullopt;
    LayerBlob blob;
    blob.m_bytes = bytes;
    qint32 count = 0;
    blob.take(count);
    for (; count > 0 && blob.expect(count, sizeof(qint32)); --count) {
        qint32 tag = 0;
        blob.take(tag);
        if (auto object = DrawObject::make(DrawType(tag))) { // an unknown tag has no record
            object->setData(blob);
            objects.push_back(std::move(object));
        }
    }
    if (blob.m_bDamaged)
        return std::nullopt;
    return objects;
}

bool LayerBlob::expect(qint64 count, qint64 size)
{
    m_bDamaged |= count < 0 || count > (m_bytes.size() - m_nPosition) / size;
    return !m_bDamaged;
}

void LayerBlob::putOne(const QByteArray &bytes)
{
    put(qint64(bytes.size()));
    m_bytes.append(bytes).append('\0');
}

void LayerBlob::takeOne(bool &flag)
{
    quint8 byte = 0;
    take(byte);
    flag = byte != 0;
}

void LayerBlob::takeOne(QString &text)
{
    QByteArray bytes;
    take(bytes);
    QStringDecoder decoder(QStringDecoder::Utf8,
                           QStringDecoder::Flag::Stateless | QStringDecoder::Flag::ConvertInitialBom);
    text = decoder(bytes);
    if (decoder.hasError())
        text.clear();
}

void LayerBlob::takeOne(QByteArray &bytes)
{
    qint64 length = 0;
    take(length);
    if (!expect(length, 1))
        return;
    bytes = m_bytes.mid(m_nPosition, length);
    m_nPosition += length;
    quint8 terminator = 0;
    take(terminator);
}
