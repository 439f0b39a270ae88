#pragma once

#include "foundation/containers/CMapX.h"

#include <QStringList>

class SQLNode;

// The named values of a node as a map. A list lies in it element by element, under the list's name and a number, beside
// its count: fieldPPList_0, fieldPPList_1, fieldCount.
class NodeProperties
{
public:
    static CMapX encode(SQLNode &node);
    static void decode(SQLNode &node, const CMapX &archive); // what the map lacks becomes empty

    // Called by the nodes, which hand over all that they hold.
    template <class T> void value(const QString &name, T &field)
    {
        if (m_bDecode)
            field = m_archive.lookup(name).value<T>();
        else
            m_archive.setAt(name, QVariant::fromValue(field));
    }
    template <class T> void object(const QString &name, T *&field)
    {
        if (m_bDecode)
            field = m_archive.at<T>(name);
        else
            m_archive.setAt(name, field);
    }
    template <class Node> void list(const QString &name, std::vector<std::shared_ptr<Node>> &nodes)
    {
        if (!m_bDecode) {
            QVariantList elements;
            for (const auto &node : nodes)
                elements.append(AnyObject(node));
            addElements(name, elements);
            return;
        }
        nodes.clear();
        for (const QVariant &element : elements(name)) {
            if (const auto node = shared(objectCast<Node>(element)))
                nodes.push_back(node);
        }
    }
    void list(const QString &name, QStringList &texts);

private:
    void addElements(const QString &name, const QVariantList &list);
    QVariantList elements(const QString &name) const;

    CMapX m_archive;
    bool m_bDecode = false;
};
