#include "engine/data/query/NodeProperties.h"

#include "engine/data/query/SQLNode.h"
#include "foundation/values/Kiss.h"

namespace {

QString countName(QString listName)
{
    return listName.replace("PPList", "Count");
}

QString elementName(const QString &listName, int index)
{
    return listName + '_' + QString::number(index);
}

} // namespace

CMapX NodeProperties::encode(SQLNode &node)
{
    NodeProperties properties;
    node.walk(properties);
    return properties.m_archive;
}

void NodeProperties::decode(SQLNode &node, const CMapX &archive)
{
    NodeProperties properties;
    properties.m_archive = archive;
    properties.m_bDecode = true;
    node.walk(properties);
}

void NodeProperties::list(const QString &name, QStringList &texts)
{
    if (!m_bDecode) {
        addElements(name, QVariantList(texts.begin(), texts.end()));
        return;
    }
    texts.clear();
    for (const QVariant &element : elements(name))
        texts.append(element.toString());
}

void NodeProperties::addElements(const QString &name, const QVariantList &list)
{
    m_archive.setAt(countName(name), int(list.size()));
    for (int i = 0; i < list.size(); ++i)
        m_archive.setAt(elementName(name, i), list.at(i));
}

QVariantList NodeProperties::elements(const QString &name) const
{
    QVariantList list;
    const int count = qMin(Kiss::toInt32(m_archive.lookup(countName(name)), 0), m_archive.getCount());
    for (int i = 0; i < count; ++i)
        list.append(m_archive.lookup(elementName(name, i)));
    return list;
}
