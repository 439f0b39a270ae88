#pragma once

#include <QHash>
#include <QStringList>

#include <optional>

// A set of "key=value" lines, read from a file or a text and written back in the same order.
class PropertyLib
{
public:
    void initWithFile(const QString &path);
    void initWithString(const QString &text);
    void initProperty(const QString &path); // adds to the keys that are there
    void initPropertyWithString(const QString &text);

    const QStringList &keys() const { return m_saKeys; } // in file order
    QString getString(const QString &key) const;
    int getInt(const QString &key) const;
    float getFloat(const QString &key) const;
    double getDouble(const QString &key) const;
    bool getBoolean(const QString &key) const; // true: begins with Y, T or a digit from 1 to 9
    bool getIs80Builder() const;

    // False for a key that no line can hold: with "=", with a line break, or empty.
    bool setString(const QString &value, const QString &key);
    [[nodiscard]] bool saveFile(const QString &path);

private:
    std::optional<QHash<QString, QString>> m_mutableDic; // none before one of the init calls
    QStringList m_saKeys;                                // in file order
    bool m_bUnread = false;                              // there was a file, but it could not be read
};
