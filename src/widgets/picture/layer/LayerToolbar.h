#pragma once

#include "platform/view/View.h"

namespace plat {
class Button;
class ScrollView;
} // namespace plat

// The buttons above a drawing layer, and the toggle that folds them away. At first nothing of it shows.
class LayerToolbar : public plat::View
{
public:
    // The tags from FirstTool to TextTool are the numbers of their DrawType.
    enum Tag { Done, Edit, Width, Colour, FirstTool, TextTool = 9, Delete, Rotate = 100 };

    explicit LayerToolbar(double width);

    std::function<void(int tag)> onActionForDraw;

    void showToggle();
    void onActionForOpenToolbar(); // opens or folds
    void hideAll();
    void setEditing(bool on);
    void setToolsHidden(bool hidden); // all buttons after Edit
    void setRotateShown(bool shown);

    plat::View *hit(QPointF point) override;

    static plat::Button *addButton(plat::View &parent, const QRectF &frame, const QString &title);

private:
    plat::Button *addTagged(int tag, int place, const char *title);
    void setOpen(bool open);
    void markTool(int tag);

    // All belong to this view.
    plat::Button *m_editButton; // the toggle
    plat::ScrollView *m_toolbarView;
    plat::Button *m_pEdit = nullptr;
    plat::Button *m_pRotate = nullptr;
    QList<plat::Button *> m_tools; // from Width to Delete
};
