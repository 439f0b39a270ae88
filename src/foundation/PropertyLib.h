#pragma once

#include <QMap>
#include <QString>

#include <optional>

// A set of "key=value" lines, read from a file or a text and written back.
class PropertyLib
{
public:
    void initWithFile(const QString &path);
    void initWithString(const QString &text);
    void initProperty(const QString &path); // adds to what is there
    void initPropertyWithString(const QString &text);

    QString getString(const QString &key) const;
    int getInt(const QString &key) const;
    float getFloat(const QString &key) const;
    double getDouble(const QString &key) const;
    bool getBoolean(const QString &key) const;
    bool getIs80Builder() const;

    bool setString(const QString &value, const QString &key);
    [[nodiscard]] bool saveFile(const QString &path);

private:
    std::optional<QMap<QString, QString>> m_mutableDic; // none before one of the init calls
    QString m_strUnreadPath;                            // a file that exists but could not be read
};
