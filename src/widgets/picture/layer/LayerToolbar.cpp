#include "widgets/picture/layer/LayerToolbar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"

namespace {

constexpr double kSide = 50, kStep = 55;
constexpr const char *kTitles[] = {"Done", "Edit", "Width", "Color", "Number", "Line",
                                   "Pen",  "ㅁ",   "ㅇ",    "T",     "Delete"}; // keys of texts
constexpr const char *kZoomTitle = "Zoom", *kRotateTitle = "Rotate", *kOpenTitle = "Tools", *kFoldTitle = "Fold";

} // namespace

LayerToolbar::LayerToolbar(double width)
    : View({0, 0, width, kSide}),
      m_editButton(addButton(*this, {5, 0, kSide, kSide}, plat::Bundle::text(kOpenTitle))),
      m_toolbarView(add<plat::ScrollView>(QRectF(60, 0, std::max(0.0, width - 60), kSide)))
{
    m_editButton->onTap = [this](plat::Button &) { onActionForOpenToolbar(); };
    m_toolbarView->setContent({kStep * std::size(kTitles), kSide});
    addTagged(Done, Done, kTitles[Done]);
    m_pEdit = addTagged(Edit, Edit, kTitles[Edit]);
    for (int tag = Width; tag <= Delete; ++tag)
        m_tools << addTagged(tag, tag, kTitles[tag]);
    m_pRotate = addTagged(Rotate, Edit + 1, kRotateTitle);
    setRotateShown(false);
    setEditing(false);
    hideAll();
}

void LayerToolbar::showToggle()
{
    m_editButton->setHidden(false);
}

void LayerToolbar::onActionForOpenToolbar()
{
    setOpen(m_toolbarView->isHidden());
}

void LayerToolbar::hideAll()
{
    setOpen(false);
    m_editButton->setHidden(true);
}

void LayerToolbar::setEditing(bool on)
{
    m_pEdit->setTitle(plat::Bundle::text(on ? kZoomTitle : kTitles[Edit]));
    m_pRotate->setEnabled(on);
    for (plat::Button *button : std::as_const(m_tools))
        button->setEnabled(on);
    markTool(-1);
}

void LayerToolbar::setToolsHidden(bool hidden)
{
    for (plat::Button *button : std::as_const(m_tools))
        button->setHidden(hidden);
}

void LayerToolbar::setRotateShown(bool shown)
{
    m_pRotate->setHidden(!shown);
}

// Beside toggle and bar, fingers reach the drawing.
plat::View *LayerToolbar::hit(QPointF point)
{
    plat::View *view = View::hit(point);
    return view == this ? nullptr : view;
}

plat::Button *LayerToolbar::addButton(plat::View &parent, const QRectF &frame, const QString &title)
{
    auto *button = parent.add<plat::Button>(frame, title);
    button->label().setFont(plat::systemFont(15));
    button->setTitleColour(Qt::white, plat::Button::Selected);
    button->setBackground(Qt::white);
    button->setBorder(1, Qt::lightGray);
    button->setCorner(10);
    return button;
}

plat::Button *LayerToolbar::addTagged(int tag, int place, const char *title)
{
    plat::Button *button = addButton(*m_toolbarView, {kStep * place, 0, kSide, kSide}, plat::Bundle::text(title));
    button->tag = tag;
    button->onTap = [this, tag](plat::Button &) {
        if (tag >= FirstTool && tag <= TextTool)
            markTool(tag);
        plat::notify(onActionForDraw, tag);
    };
    return button;
}

void LayerToolbar::setOpen(bool open)
{
    m_toolbarView->setHidden(!open);
    m_editButton->setTitle(plat::Bundle::text(open ? kFoldTitle : kOpenTitle));
}

void LayerToolbar::markTool(int tag)
{
    for (plat::Button *button : std::as_const(m_tools)) {
        button->setSelected(button->tag == tag);
        button->setBackground(button->isSelected() ? plat::Colours::accent : QColor(Qt::white));
    }
}
