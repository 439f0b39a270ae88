/*
 * Builds the SQL conditions by which a tree loads the rows at its top and those below a node. The
 * constructor learns from the columns which field holds the key and how that key divides into
 * levels. ofRoot() and ofChildren() turn this into a test for a null parent field, an equal parent
 * key or a LIKE pattern. The other methods cut a level key down to the part that names a node or
 * the node above it.
 */
#include "widgets/list/tree/TreeConditions.h"

#include "engine/data/sql/SqlText.h"
#include "foundation/io/VxLog.h"
#include "widgets/list/tree/TreeAttrib.h"

namespace {

const char *const NoParentFieldLine = "상위키 항목이 설정되어 있지 않습니다.";

QString quoted(const QString &text, const DataSourceInfo *source)
{
    // The quotes are added last, so they stay outside the sealed part.
    return '\'' + sealed(sqlText(text, source)) + '\'';
}

} // namespace

TreeConditions::TreeConditions(const TreeAttrib &attrib) : m_nTreeType(attrib.treeType())
{
    const BrowseColumns &columns = attrib.getColumnList();
    QString widths;
    QString fill;
    for (int i = 0; i < int(columns.size()); ++i) {
        const BrowseAtom &column = *columns[i];
        // In a tree of parents and children a display format only formats, and does not make its column the key.
        if (m_nTreeType != TreeAttrib::ParentAndChild && widths.isEmpty() && !column.display().isEmpty()) {
            // Without a colon indexOf() answers -1, and the whole display is the layout. The
            // example gives the widths "2,2,2" and the fill "*".
            const QString layout = column.display().sliced(column.display().indexOf(u':') + 1); // "2,2,2$*"
            widths = layout.section(u'$', 0, 0);
            fill = layout.section(u'$', 1);
            m_strField = column.field();
            m_nFieldKeyIndex = m_nLevelColumn = i;
        } else if (column.isParent()) {
            m_parentField = column.field();
        } else if (column.isChild()) {
            m_nFieldKeyIndex = i;
        }
    }
    // With no layout found, the key counts as a single level as wide as the field of the first
    // column.
    if (widths.isEmpty() && !columns.empty())
        widths = QString::number(columns.front()->fieldLength());
    m_objTreeParam.setLevelInfo(widths.contains(u"Mon") ? "" : widths, fill);
}

QString TreeConditions::ofRoot(const DataSourceInfo *source) const
{
    if (m_nTreeType == TreeAttrib::ParentAndChild) {
        if (m_parentField.isEmpty())
            VxLog::debug(NoParentFieldLine);
        return m_parentField + " is null";
    }
    if (m_nTreeType != TreeAttrib::LevelKey || m_objTreeParam.maxLevel() < 1)
        return "";
    const QChar fill = m_objTreeParam.levelChar();
    // Widths 2,2,2 leave a rest of 6 - 2 = 4, so with the fill * the pattern is %%****, which
    // finds keys that are filled after their first level.
    const int rest = m_objTreeParam.levelTotByte() - m_objTreeParam.bytePerLevel().first();
    return '(' + m_strField + " LIKE " + quoted("%%" + QString(fill == u' ' ? 0 : rest, fill), source) + ')';
}

std::optional<QString> TreeConditions::ofChildren(const QString &key, const DataSourceInfo *source) const
{
    if (m_nTreeType == TreeAttrib::ParentAndChild)
        return m_parentField + " = " + quoted(key, source);
    if (m_nTreeType != TreeAttrib::LevelKey || m_strField.isEmpty())
        return std::nullopt;
    // For the key 01**** at level 0 the pattern is 01__**. The key itself matches that too, so NOT
    // LIKE keeps the node from becoming its own child.
    const QString pattern = makeKey(std::min(m_objTreeParam.getLevel(key), m_objTreeParam.maxLevel()), key);
    return m_strField + " LIKE " + quoted(pattern, source) + " AND " + m_strField + " NOT LIKE " +
           quoted(key.leftJustified(pattern.size()), source);
}

QString TreeConditions::withoutFill(const QString &value, int column) const
{
    const int level = m_objTreeParam.getLevel(value);
    return column == m_nLevelColumn && level < m_objTreeParam.maxLevel() ? m_objTreeParam.getKey(value, level) : value;
}

QString TreeConditions::levelKeyOf(const QStringList &row) const
{
    // In a tree without a level column the index is -1, for which value() answers an empty string.
    return withoutFill(row.value(m_nLevelColumn), m_nLevelColumn);
}

QString TreeConditions::keyAbove(const QString &levelKey) const
{
    return m_objTreeParam.getKey(levelKey, m_objTreeParam.getLevel(levelKey) - 1);
}

// The pattern of the keys one level below.
QString TreeConditions::makeKey(int level, const QString &key) const
{
    const QString prefix = m_objTreeParam.getKey(key, level);
    if (prefix.isEmpty())
        return "%%";
    // Below the last level value() answers 0, and no wildcard is added.
    const QString below(m_objTreeParam.bytePerLevel().value(level + 1), u'_');
    return (prefix + below).leftJustified(m_objTreeParam.levelTotByte(), m_objTreeParam.levelChar());
}
