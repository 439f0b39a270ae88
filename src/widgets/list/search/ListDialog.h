#pragma once

#include "foundation/dialogs/DialogView.h"
#include "platform/scroll/TableOwner.h"

#include <QFont>

class CAtom;

namespace plat {
class Button;
class Label;
class TextBox;
} // namespace plat

// The base of the dialogs that search a list: OK and Cancel, tables, value fields, and a picker.
class ListDialog : public DialogView, protected plat::TableOwner
{
public:
    ListDialog(const QRectF &frame, int interfaceOrientation, const QString &title);

    void showOnFormOf(const CAtom &atom); // the form's screen owns it from now on
    void dismiss();                       // also closes what the dialog has opened

protected:
    virtual void confirm() = 0;
    virtual void close() { dismiss(); }
    double rowHeight(plat::Table &, int) override { return getDialogViewTableRowHeight(); }

    static QFont dialogFont();
    static plat::TextBox *addValueField(plat::View &parent);
    static plat::Button *addSignButton(plat::View &parent, const QString &picture);
    plat::Label *addCaption(QPointF place, const QString &text, const QFont &font, const QColor &colour);
    plat::Table *addTable(const QRectF &frame);
    double buttonsTop() const { return m_pButtons->frame().top(); }
    bool isBesideControls(const plat::Fingers &fingers) const;

    void showOnTop(plat::View *view); // takes the view over
    void showPickerView(const QStringList &rows, int selected, const std::function<void(int row)> &done);

    const int m_nOrientation;

private:
    plat::View *m_pButtons; // belongs to the box
    QPointer<plat::View> m_pOnTop;
};
