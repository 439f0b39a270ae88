/*
 * Logs each call and answers with default values: null images, empty byte arrays and lists, and
 * Qt's default font. Nothing is painted or measured.
 */
#include "platform/Drawing.h"

#include "platform/NotBuilt.h"

#include <QTextDocument>

namespace plat {

// The painting function is not called.
QImage drawn(QSizeF, const std::function<void(QPainter &)> &, double, bool)
{
    notBuilt("drawn");
    return {};
}

QImage decoded(const QByteArray &)
{
    notBuilt("decoded");
    return {};
}

Frames frames(const QByteArray &)
{
    notBuilt("frames");
    return {};
}

QByteArray png(const QImage &)
{
    notBuilt("png");
    return {};
}

QByteArray jpeg(const QImage &, double)
{
    notBuilt("jpeg");
    return {};
}

QFont systemFont(double, int)
{
    notBuilt("systemFont");
    return {};
}

QFont fontNamed(const QString &, double, int)
{
    notBuilt("fontNamed");
    return {};
}

QStringList facesOf(const QString &)
{
    notBuilt("facesOf");
    return {};
}

// Answers 0, whatever the file.
int addFont(const QString &)
{
    notBuilt("addFont");
    return {};
}

void removeFont(int)
{
    notBuilt("removeFont");
}

// A default QSizeF is -1 x -1, which isValid() rejects, and not 0 x 0.
QSizeF textSize(const QString &, const QFont &, QSizeF)
{
    notBuilt("textSize");
    return {};
}

void drawText(QPainter &, const QRectF &, const QString &, Qt::Alignment)
{
    notBuilt("drawText");
}

// The pointer is null, so test it before use.
std::unique_ptr<QTextDocument> styled(const QString &, const QFont &)
{
    notBuilt("styled");
    return {};
}

} // namespace plat
