#pragma once

#include <QByteArray>
#include <QColor>
#include <QSize>

namespace sample {

QByteArray carPhoto(const QColor &paint, QSize size = {640, 480}); // a JPEG of a car on a road, seen from the side

} // namespace sample
