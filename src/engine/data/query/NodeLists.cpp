#include "engine/data/query/NodeLists.h"

std::shared_ptr<SQLNode> readNode(CArchiveX &archive, SQLNode &parent)
{
    const std::shared_ptr<SQLNode> node = SQLNode::createNode(archive.toInt());
    node->setParent(&parent);
    const CArchiveX::Level level(archive);
    if (!level.isTooDeep())
        node->serialize(archive);
    return node;
}

SQLNode::NodeList readNodes(CArchiveX &archive, SQLNode &parent)
{
    SQLNode::NodeList nodes;
    const int count = archive.toCount();
    for (int i = 0; i < count && !archive.atEnd(); ++i)
        nodes.push_back(readNode(archive, parent));
    return nodes;
}

QStringList readTexts(CArchiveX &archive)
{
    QStringList texts;
    const int count = archive.toCount();
    for (int i = 0; i < count && !archive.atEnd(); ++i)
        texts.append(archive.toStringX());
    return texts;
}
