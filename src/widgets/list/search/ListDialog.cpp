/*
 * Supplies what the search dialogs share: the frame with its two buttons, ready-styled controls,
 * and the handling of one further view opened on top. Derived classes fill the box and answer the
 * table's questions, while the buttons lead to their confirm() and close(). A dialog is made with
 * new and handed to showOnFormOf(); only then does it have the parent that showOnTop() and
 * showPickerView() need. dismiss() takes down whatever is on top before the dialog itself.
 */
#include "widgets/list/search/ListDialog.h"

#include "engine/widget/CAtom.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/scroll/Table.h"
#include "widgets/list/search/BackgroundView.h"

ListDialog::ListDialog(const QRectF &frame, int interfaceOrientation, const QString &title)
    : DialogView(frame), m_nOrientation(interfaceOrientation)
{
    // confirm() is pure virtual here, so this may run only after the derived dialog has been
    // built. Text boxes are left first, for both buttons.
    const auto confirmTyped = [this] {
        plat::TextBox::leaveAll(this);
        confirm();
    };
    const auto closeTyped = [this] {
        plat::TextBox::leaveAll(this);
        close();
    };
    m_pButtons = addConfirmCancelButton(confirmTyped, closeTyped);
    setIconImageName("zorel_pop_title_icon_search");
    setDialogTitle(title);
    DialogView::modifyLayout();
}

void ListDialog::showOnFormOf(const CAtom &atom)
{
    if (plat::View *screen = atom.screenView())
        screen->insert(this);
    else
        delete this;
}

void ListDialog::dismiss()
{
    // A dialog on top may have opened a view of its own, so it is dismissed in turn, the topmost
    // first; another kind of view is just removed. The pointer is null if nothing was opened or
    // the view has been deleted since.
    if (auto *dialog = dynamic_cast<ListDialog *>(m_pOnTop.data()))
        dialog->dismiss();
    else if (m_pOnTop)
        m_pOnTop->remove();
    plat::TextBox::leaveAll(this);
    remove();
}

QFont ListDialog::dialogFont()
{
    return plat::fontNamed("Arial", getFontSize());
}

plat::TextBox *ListDialog::addValueField(plat::View &parent)
{
    auto *field = parent.add<plat::TextBox>();
    field->setBackground(Qt::white);
    field->setBorder(1, plat::Colours::line);
    field->setCorner(5);
    field->setFont(plat::systemFont(getFontSize()));
    field->setPadding({6, 0, 4, 0});
    field->setClearButton(true);
    return field;
}

plat::Button *ListDialog::addSignButton(plat::View &parent, const QString &picture)
{
    auto *button = parent.add<plat::Button>();
    button->setBack(plat::Picture(plat::Bundle::image(picture), 12, 0));
    button->setTitleColour(Qt::white);
    button->label().setFont(dialogFont());
    return button;
}

plat::Label *ListDialog::addCaption(QPointF place, const QString &text, const QFont &font, const QColor &colour)
{
    auto *caption = m_dialogView->add<plat::Label>(QRectF(place, QSizeF(0, 0)), text);
    caption->setFont(font);
    caption->setColour(colour);
    // The caption starts with no size at all and gets it from its text, so the font has to be set
    // before.
    caption->fit();
    return caption;
}

plat::Table *ListDialog::addTable(const QRectF &frame)
{
    auto *table = m_dialogView->add<plat::Table>(frame);
    table->lines = true;
    table->lineInset = 0;
    // The owner answers for the number of rows, their cells and heights, and is told of taps.
    table->setOwner(this);
    return table;
}

bool ListDialog::isBesideControls(const plat::Fingers &fingers) const
{
    // Only the first finger counts. The dialog's own ground, the bare box and the button strip are
    // beside the controls; a touch on a field or table within the box names that view instead.
    const plat::View *touched = fingers.first().view;
    return touched == this || touched == m_dialogView || touched == m_pButtons;
}

// Shows the view beside this one and not inside it, since this one's frame ends above the foot of the screen.
void ListDialog::showOnTop(plat::View *view)
{
    // Only one view is remembered, so a second call makes dismiss() forget the first. The parent
    // owns the view; this pointer just watches it.
    m_pOnTop = view;
    parentView()->insert(view);
}

void ListDialog::showPickerView(const QStringList &rows, int selected, const std::function<void(int)> &done)
{
    plat::TextBox::leaveAll(this);
    const bool isLow = m_nOrientation == 3 && m_userInterfaceIdiom == 0; // a phone on its side
    // The parent's bounds let the picker's background cover the whole parent, and not just the
    // dialog's frame.
    showOnTop(new BackgroundView(parentView()->bounds(), isLow ? 160 : 216, rows, selected, done));
}
