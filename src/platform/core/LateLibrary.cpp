/*
 * Finds a function in a library that lies in the same folder as the binary holding this code.
 */
#include "platform/core/LateLibrary.h"

#include <QFileInfo>
#include <QLibrary>

#include <dlfcn.h>

namespace plat {

QFunctionPointer lateFunction(const QString &library, const char *name)
{
    Dl_info own{};
    // Asks the loader which file this very function came from; the working directory plays no
    // part.
    dladdr(reinterpret_cast<void *>(&lateFunction), &own);
    QLibrary file(QFileInfo(QFile::decodeName(own.dli_fname)).path() + "/libveltra-" + library + ".so");
    const QFunctionPointer function = file.resolve(name);
    if (!function)
        qWarning("%s", qPrintable(file.errorString()));
    return function;
}

} // namespace plat
