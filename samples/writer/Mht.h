#pragma once

#include <QByteArray>
#include <QList>

namespace sample {

struct MhtPart
{
    QByteArray type, location, content;
};

// A web archive as browsers save it, with all parts in Base64.
QByteArray mht(const QList<MhtPart> &parts);

} // namespace sample
