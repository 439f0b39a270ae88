#pragma once

#include <QMap>
#include <QString>
#include <QStringList>

// Names of models, each with the identifiers of the hardware that carries it.
class DeviceModels
{
public:
    struct Row
    {
        const char *name;
        const char *identifiers; // with blanks between
    };
    template <std::size_t N> explicit DeviceModels(const Row (&rows)[N])
    {
        for (const Row &row : rows) {
            for (const QString &identifier : QString::fromLatin1(row.identifiers).split(' '))
                m_names.insert(identifier, QString::fromLatin1(row.name));
        }
    }
    QString name(const QString &identifier, const QString &missing) const { return m_names.value(identifier, missing); }

private:
    QMap<QString, QString> m_names;
};
