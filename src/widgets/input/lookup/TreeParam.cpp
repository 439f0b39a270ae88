/*
 * Cuts a key into levels by a list of widths, which setLevelInfo() must fill before the other
 * methods can tell levels apart.
 */
#include "widgets/input/lookup/TreeParam.h"

#include <QStringList>

#include <numeric>

void TreeParam::setLevelInfo(const QString &widths, const QString &levelChar)
{
    constexpr int widest = 1000;
    m_bytePerLevel.clear();
    for (const QString &width : widths.split(u',')) {
        // What is no number becomes 0 and is dropped, so later widths move up a level.
        const int count = width.trimmed().toInt();
        if (count > 0 && count <= widest)
            m_bytePerLevel << count;
    }
    m_levelChar = levelChar.isEmpty() || levelChar == QStringLiteral("없음") ? u' ' : levelChar[0];
}

int TreeParam::widthUpTo(int level) const
{
    // With widths 2,2,2, level 1 sums two of them to 4, and level -1 gives 0.
    const auto end = m_bytePerLevel.begin() + qBound(0, level + 1, int(m_bytePerLevel.size()));
    return std::accumulate(m_bytePerLevel.begin(), end, 0);
}

// The fill character may also stand inside a level: only trailing levels full of it don't count.
int TreeParam::getLevel(const QString &key) const
{
    if (key.isEmpty())
        return -1;
    int level = maxLevel();
    while (level > 0) {
        // With fill 0, 010200 has 00 at level 2 but 02 at level 1, so it gets 1. Past the key's
        // end the part is empty and counts as full.
        const QString own = key.mid(widthUpTo(level - 1), m_bytePerLevel[level]);
        if (std::any_of(own.begin(), own.end(), [this](QChar letter) { return letter != m_levelChar; }))
            break;
        --level;
    }
    return qMax(level, 0);
}

QString TreeParam::getKey(const QString &key, int level) const
{
    return key.left(widthUpTo(level));
}
