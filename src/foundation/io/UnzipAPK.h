#pragma once

#include <QString>

// Unpacks an app package, and the archive with the app's forms and media that lies in it.
class UnzipAPK
{
public:
    [[nodiscard]] static bool unzip(const QString &packagePath, const QString &folder);
};
