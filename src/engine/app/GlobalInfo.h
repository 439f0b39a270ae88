#pragma once

#include <QMap>
#include <QString>

// The app's named texts. Names are compared without outer blanks and letter case.
class GlobalInfo
{
public:
    QString lookupGlobalInfo(const QString &name) const; // "" for an unknown name
    bool containsGlobalInfo(const QString &name) const;
    void addGlobalInfo(const QString &name, const QString &value);

private:
    QMap<QString, QString> m_values;
};
