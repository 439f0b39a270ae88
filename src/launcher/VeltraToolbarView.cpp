#include "launcher/VeltraToolbarView.h"

#include "foundation/dialogs/VxWaitView.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr int barHeight = 44;
constexpr QColor barColour(248, 248, 248);
constexpr QColor textColour(41, 171, 226);
constexpr QColor lineColour(230, 230, 230);

} // namespace

VeltraToolbarView::VeltraToolbarView(const QRectF &frame, bool toolbarHidden) : ScrollView(frame)
{
    setBackground(Qt::white);
    if (toolbarHidden)
        return;
    m_title = add<plat::Label>(QRectF(0, 0, frame.width(), barHeight));
    m_title->setBackground(barColour);
    m_title->setColour(textColour);
    m_title->setAlign(Qt::AlignCenter);
    m_title->setFont(plat::systemFont(17, plat::Bold));
    m_backButton = add<plat::Button>(QRectF(0, 0, barHeight, barHeight));
    m_backButton->setBack(plat::Bundle::image("ic_titlebar_back_btn_pressed"));
    m_backButton->setBack(plat::Bundle::image("ic_titlebar_back_btn"), plat::Button::Highlighted);
    m_backButton->onTap = [this](plat::Button &) { onBack(); };
    m_nYPos = barHeight;
    addLine();
}

void VeltraToolbarView::setToolbarTitle(const QString &title)
{
    if (m_title)
        m_title->setText(title);
}

void VeltraToolbarView::addLine()
{
    static constexpr int height = 2;
    addLine(*this, m_nYPos, height);
    m_nYPos += height;
}

void VeltraToolbarView::addLine(plat::View &parent, double y, double height) const
{
    parent.add<plat::View>(QRectF(0, y, bounds().width(), height))->setBackground(lineColour);
}

plat::View *VeltraToolbarView::getAppBookButtonView()
{
    auto *buttons = new plat::View(QRectF(0, 0, 127, 30));
    buttons->tag = AppBookTag;
    const auto addButton = [&](int tag, double x, const QString &title) {
        auto *button = buttons->add<plat::Button>(QRectF(x, 0, 56, 30), title);
        button->tag = tag;
        button->label().setFont(plat::systemFont(15, plat::Bold));
        button->setTitleColour(Qt::gray);
        button->setTitleColour(textColour, plat::Button::Selected);
        button->setTitleColour(textColour, plat::Button::Highlighted);
        button->onTap = [this](plat::Button &tapped) { onAppBookButtonClick(tapped); };
    };
    addButton(AppTag, 5, "◼︎ " + plat::Bundle::text("App"));
    addButton(BookTag, 66, "◼︎ " + plat::Bundle::text("Book"));
    return buttons;
}

void VeltraToolbarView::onAppBookButtonClick(plat::Button &button)
{
    plat::TextBox::leaveAll(this); // the keyboard of a search would cover the other list
    for (plat::View *view : button.parentView()->views()) {
        if (auto *other = dynamic_cast<plat::Button *>(view))
            other->setSelected(other == &button);
    }
}

void VeltraToolbarView::onBack()
{
    remove();
}

VeltraViewController *VeltraToolbarView::getViewController()
{
    for (plat::Controller *screen = plat::Controller::top(); screen; screen = screen->presenter()) {
        if (auto *home = dynamic_cast<VeltraViewController *>(screen))
            return home;
    }
    return nullptr;
}

void VeltraToolbarView::showWaitingView()
{
    VxWaitView::sharedInstance()->showWaitView();
}

void VeltraToolbarView::hideWaitingView()
{
    VxWaitView::sharedInstance()->hideWaitView();
}

void VeltraToolbarView::layout()
{
    if (m_title)
        m_title->setFrame({0, 0, bounds().width(), barHeight});
}
