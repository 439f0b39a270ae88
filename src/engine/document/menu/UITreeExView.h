#pragma once

#include "engine/document/menu/UITreeView.h"

#include <QSet>

// The tree view for menus that are written as XML. Its nodes are XmlMenuItem; each click on one is told.
// The view keeps the open state, by key: groups with the same key fold together.
class UITreeExView : public UITreeView
{
public:
    using UITreeView::UITreeView;

    // The form that a click script opens; "" when it opens none.
    static QString getQPGFileName(const QString &script);

protected:
    bool isGroup(const ITreeNode &node) const override { return node.hasChildNode(); }
    bool isHeading(const ITreeNode &node) const override;
    double labelX(const ITreeNode &node, double iconWidth) const override;
    void selected(ITreeNode &node) override;
    bool isOpen(const ITreeNode &node) const override;
    void setOpen(ITreeNode &node, bool isOpen) override;

private:
    static bool isQPGMenuItem(const QString &script);

    QSet<QString> m_openedStatus; // the keys that are open
};
