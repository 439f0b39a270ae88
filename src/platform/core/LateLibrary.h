#pragma once

#include <QFunctionPointer>
#include <QString>

namespace plat {

// A function of one of our libraries that are loaded when they are first needed, since loading them takes long.
// They stand beside this library; nullptr and a warning when one is missing.
QFunctionPointer lateFunction(const QString &library, const char *name);

} // namespace plat
