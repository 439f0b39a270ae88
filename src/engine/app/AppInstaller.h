#pragma once

#include <QString>

#include <memory>

class AppSetting;

// Turns a package file into an installed app. A failed installation leaves the earlier one as it was.
class AppInstaller
{
public:
    std::shared_ptr<AppSetting> install(const QString &packagePath); // nullptr: refused
};
