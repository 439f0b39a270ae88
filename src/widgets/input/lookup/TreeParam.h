#pragma once

#include <QList>
#include <QString>

// How the keys of a tree are cut into levels: with two characters for each, 010203 stands below 0102.
class TreeParam
{
public:
    // Widths as "2,2,2". The character fills up the levels that a key doesn't reach; "" and "없음" (none) mean a blank.
    void setLevelInfo(const QString &widths, const QString &levelChar);

    const QList<int> &bytePerLevel() const { return m_bytePerLevel; }
    QChar levelChar() const { return m_levelChar; }
    int levelTotByte() const { return widthUpTo(maxLevel()); }
    int maxLevel() const { return int(m_bytePerLevel.size()) - 1; }

    int getLevel(const QString &key) const;              // from 0; -1: an empty key
    QString getKey(const QString &key, int level) const; // the part of the key down to that level

private:
    int widthUpTo(int level) const;

    QList<int> m_bytePerLevel;
    QChar m_levelChar = u' ';
};
