#pragma once

#include <QStringList>

#include <memory>

class AppSetting;

// Turns a package file into an installed app. A failed installation, or one that the end of the program cuts off, leaves
// the earlier app as it was. The databases in which the user writes outlive every installation, and so do the files that
// his work has put beside the forms.
class AppInstaller
{
public:
    // nullptr: refused, also when the package has another id than the expected one, unless the app is to be given that.
    std::shared_ptr<AppSetting> install(const QString &packagePath, const QString &expectedId, bool isGiven);

    static QString modelFolderIn(const QString &appFolder); // where an unpacked package has its forms, "": nowhere
    static bool isAppId(const QString &text);               // can be the name of an app's folder
    // Copies the app's databases and the user's files to where the next installation finds them.
    [[nodiscard]] static bool saveUserFiles(const QString &appId);
    static void forgetUserFiles(const QString &appId); // after an interrupted installation that may have left some
    static void repair(const QString &appId); // puts the app back that an interrupted installation had set aside
    static QStringList interruptedUpdates();  // the apps that repair() has something to do for
    static void removeFolder(const QString &appId);

private:
    [[nodiscard]] static bool replace(const QString &appId, const QString &newFolder);
};
