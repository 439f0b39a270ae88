#include "platform/io/Pasteboard.h"

#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/MapFile.h"

#include <QCborValue>
#include <QClipboard>
#include <QDebug>
#include <QDir>
#include <QGuiApplication>
#include <QMimeData>
#include <QUrl>

namespace plat {

namespace {

const QString kText = QStringLiteral("public.utf8-plain-text");
const QString kPng = QStringLiteral("public.png");
const QString kItems = QStringLiteral("application/x-pasteboard-items"); // all items whole, for programs of our kind

QVariantList toList(const QList<Pasteboard::Item> &items)
{
    QVariantList list;
    for (const Pasteboard::Item &item : items) {
        QVariantMap map;
        for (auto type = item.begin(); type != item.end(); ++type)
            map.insert(type.key(), type.value());
        list.append(map);
    }
    return list;
}

QList<Pasteboard::Item> fromList(const QVariantList &list)
{
    QList<Pasteboard::Item> items;
    for (const QVariant &entry : list) {
        const QVariantMap map = entry.toMap();
        Pasteboard::Item item;
        for (auto type = map.begin(); type != map.end(); ++type)
            item.insert(type.key(), type.value().toByteArray());
        items.append(item);
    }
    return items;
}

MapFile fileOf(const QString &board)
{
    const QString folder = Device::library() + "/pasteboards";
    QDir().mkpath(folder);
    return MapFile(folder + "/board-" + QUrl::toPercentEncoding(board));
}

QList<Pasteboard::Item> clipboardItems()
{
    const QMimeData *data = QGuiApplication::clipboard()->mimeData();
    if (!data)
        return {};
    if (data->hasFormat(kItems))
        return fromList(QCborValue::fromCbor(data->data(kItems)).toVariant().toList());
    Pasteboard::Item item;
    if (data->hasText())
        item.insert(kText, data->text().toUtf8());
    if (data->hasImage())
        item.insert(kPng, png(data->imageData().value<QImage>()));
    return item.isEmpty() ? QList<Pasteboard::Item>() : QList<Pasteboard::Item>{item};
}

void setClipboardItems(const QList<Pasteboard::Item> &items)
{
    auto *data = new QMimeData;
    data->setData(kItems, QCborValue::fromVariant(toList(items)).toCbor());
    QStringList texts;
    for (const Pasteboard::Item &item : items) {
        if (item.contains(kText))
            texts.append(QString::fromUtf8(item[kText]));
        if (item.contains(kPng) && !data->hasImage())
            data->setImageData(decoded(item[kPng]));
    }
    if (!texts.isEmpty())
        data->setText(texts.join('\n'));
    QGuiApplication::clipboard()->setMimeData(data);
}

} // namespace

QList<Pasteboard::Item> Pasteboard::items(const QString &board)
{
    return board.isEmpty() ? clipboardItems() : fromList(fileOf(board).read().value("items").toList());
}

void Pasteboard::setItems(const QList<Item> &items, const QString &board)
{
    if (board.isEmpty())
        setClipboardItems(items);
    else if (!fileOf(board).write({{"items", toList(items)}}))
        qWarning("The pasteboard %s cannot be written", qPrintable(board));
}

} // namespace plat
