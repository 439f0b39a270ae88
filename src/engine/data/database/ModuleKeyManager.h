#pragma once

#include <QHash>
#include <QString>

// The aliases under which module keys go to the app server. Each app has a table of its own, which begins empty.
class ModuleKeyManager
{
public:
    static ModuleKeyManager &sharedInstance();

    void changeModuleKey(const QString &key, const QString &targetKey); // an empty target removes the alias
    QString getModuleKey(const QString &key) const;                     // the key itself without an alias
    bool isExistModuleKey(const QString &key) const;
    QString getActiveOwner(const QString &ownerPrefix) const;
    void clearModulKey();

private:
    QHash<QString, QHash<QString, QString>> m_aliases; // by app
};
