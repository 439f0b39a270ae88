#pragma once

#include "engine/document/menu/UITreeView.h"

// The tree view for menus that are written as XML. Its nodes are XmlMenuItem; each click on one is told.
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

private:
    static bool isQPGMenuItem(const QString &script);
};
