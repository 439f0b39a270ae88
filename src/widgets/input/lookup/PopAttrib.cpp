#include "widgets/input/lookup/PopAttrib.h"

#include "engine/data/query/ListQuery.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/Kiss.h"

void PopAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    m_nKind = archive.toInt();
    m_nListSqlIndex = archive.toInt();
    m_strLevelWidth = archive.toStringX();
    m_strLevelChar = archive.toStringX();
    m_oaFieldInfo.serialize(archive);
    m_saMemoryList.serialize(archive);
}

void PopAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const PopAttrib *>(source);
    if (!other)
        return;
    m_nKind = other->m_nKind;
    m_nListSqlIndex = other->m_nListSqlIndex;
    m_strLevelWidth = other->m_strLevelWidth;
    m_strLevelChar = other->m_strLevelChar;
    m_oaFieldInfo = other->m_oaFieldInfo;
    m_saMemoryList = other->m_saMemoryList;
}

ListQuery PopAttrib::query(const CAtom &atom) const
{
    return ListQuery(atom, m_nListSqlIndex < 0 ? atom.getSqlIndex() : m_nListSqlIndex);
}

QList<PopAttrib::Field> PopAttrib::fields() const
{
    enum Place { Label, Table, FieldName, Width, DataType, Display };
    QList<Field> fields;
    for (int i = 0; i < m_oaFieldInfo.getSize(); ++i) {
        const auto *texts = m_oaFieldInfo.at<CStringArray>(i);
        const auto text = [texts](Place place) { return texts ? texts->getAt(place) : QString(); };
        fields << Field{.label = text(Label),
                        .table = text(Table),
                        .field = text(FieldName),
                        .width = qBound(0.0, Kiss::toDouble(text(Width)), 2000.0),
                        .isHidden = text(Display) == u'2'};
    }
    return fields;
}

QList<QStringList> PopAttrib::memoryRows() const
{
    QList<QStringList> rows;
    for (const QString &row : m_saMemoryList.toStringList())
        rows << row.split(u'$');
    return rows;
}
