#pragma once

#include "foundation/dialogs/VxModalView.h"
#include "store/market/PageLoad.h"

namespace plat {
class Label;
class TextBox;
} // namespace plat

// The frame of the first generation's dialogs: a box with a title and a cross in the middle of the dimmed window.
// The opener adds a dialog to its own view, so that it outlives the dialog's calls.
class StoreDialogBase : public VxModalView
{
public:
    explicit StoreDialogBase(QSizeF size = {0, 0},
                             const QString &title = {}); // of the box; 0: the usual width or height

    const plat::View &dialogFrame() const { return *m_dialogFrame; }
    void close() { remove(); }

    void touchEnded(const plat::Fingers &) override;

protected:
    // While the field is edited, the box stands above the keyboard.
    plat::TextBox *addTextField(const QRectF &frame);
    plat::TextBox *addTextView(const QRectF &frame);
    // "OK" and "Cancel" share `row`. The edit has ended when `confirm` runs.
    void addButtons(const QRectF &row, double gap, std::function<void()> confirm, std::function<void()> cancel);
    void addButtons(double y, std::function<void()> confirm); // across the body; "Cancel" only closes

    plat::View *m_dialogBody; // belongs to the box
    PageLoad m_load;          // what the dialog sends

private:
    plat::TextBox *watch(plat::TextBox *input);
    void adjustDialogView(bool resign);

    plat::View *m_dialogFrame; // belongs to this view
};
