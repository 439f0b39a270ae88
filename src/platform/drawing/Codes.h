#pragma once

#include <QImage>
#include <QStringList>

namespace plat {

// Bar and QR codes. The kinds are "QRCode", "Code128", "EAN-13", …; hyphens and letter case don't matter.
QString readCode(const QImage &image, const QStringList &kinds = {}); // no kinds: all; empty: none found

// Black on white with the margin that scanners need. Larger than `size` where the text needs more pixels, null when
// the kind cannot hold the text.
QImage codeImage(const QString &text, const QString &kind, QSize size);

} // namespace plat
