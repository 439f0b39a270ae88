#pragma once

#include "engine/data/query/SQLNode.h"
#include "foundation/archive/CArchiveX.h"

#include <QStringList>

// How a node reads and copies the nodes below it. All of them get `parent` as their parent.

// Several kinds in one list: each has its class code in front.
std::shared_ptr<SQLNode> readNode(CArchiveX &archive, SQLNode &parent);
SQLNode::NodeList readNodes(CArchiveX &archive, SQLNode &parent);

QStringList readTexts(CArchiveX &archive);

// Records of one class.
template <class Kind> std::vector<std::shared_ptr<Kind>> readRecords(CArchiveX &archive, SQLNode &parent)
{
    std::vector<std::shared_ptr<Kind>> records;
    const int count = archive.toCount();
    for (int i = 0; i < count && !archive.atEnd(); ++i) {
        records.push_back(std::make_shared<Kind>());
        records.back()->setParent(&parent);
        records.back()->serialize(archive);
    }
    return records;
}

// The copy is of the first class to which the node belongs, else a plain node.
template <class... Kinds> std::shared_ptr<SQLNode> copyNode(const SQLNode &source, SQLNode &parent)
{
    std::shared_ptr<SQLNode> copy;
    static_cast<void>(((dynamic_cast<const Kinds *>(&source) && (copy = std::make_shared<Kinds>())) || ...));
    if (!copy)
        copy = std::make_shared<SQLNode>();
    copy->open(source);
    copy->setParent(&parent);
    return copy;
}

template <class Kind>
std::vector<std::shared_ptr<Kind>> copyRecords(const std::vector<std::shared_ptr<Kind>> &sources, SQLNode &parent)
{
    std::vector<std::shared_ptr<Kind>> copies;
    for (const auto &source : sources) {
        copies.push_back(std::make_shared<Kind>());
        copies.back()->open(*source);
        copies.back()->setParent(&parent);
    }
    return copies;
}
