#pragma once

#include <QImage>
#include <QStringList>

namespace plat {

QString readCode(const QImage &image, const QStringList &kinds = {}); // "QRCode", "Code128", ...; empty: none found
QImage codeImage(const QString &text, const QString &kind, QSize size);

} // namespace plat
