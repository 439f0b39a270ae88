#pragma once

#include <QHash>
#include <QString>

// The aliases under which module keys go to the app server; one table for the whole program.
class ModuleKeyManager
{
public:
    static ModuleKeyManager &sharedInstance();

    void changeModuleKey(const QString &key, const QString &targetKey); // an empty target removes the alias
    QString getModuleKey(const QString &key) const;                     // the key itself without an alias
    bool isExistModuleKey(const QString &key) const { return m_aliases.contains(key); }
    QString getActiveOwner(const QString &ownerPrefix) const;
    void clearModulKey() { m_aliases.clear(); }

private:
    QHash<QString, QString> m_aliases;
};
