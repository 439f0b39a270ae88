#pragma once

#include <QByteArray>
#include <QString>

namespace sample {

// A picture or text that lies beside the sources of the samples.
QByteArray readFile(const QString &name);

} // namespace sample
