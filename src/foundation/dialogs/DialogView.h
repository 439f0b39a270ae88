#pragma once

#include "foundation/dialogs/VxModalView.h"

#include <functional>

// A dialog in the middle of the screen: its box, and a title bar with an icon and a title. Subclasses add their controls
// to dialogView(). It closes when it is removed.
class DialogView : public VxModalView
{
public:
    explicit DialogView(const QRectF &frame); // the size of the box counts, not its place

    plat::View *dialogView() const { return m_dialogView; }
    QString iconImageName() const { return m_iconImageName; }
    void setIconImageName(const QString &name) { m_iconImageName = name; } // "": none
    QString dialogTitle() const { return m_dialogTitle; }
    void setDialogTitle(const QString &title) { m_dialogTitle = title; } // "": none
    virtual void modifyLayout();                                         // shows icon and title as they are set now
    void backKeyPressed() override;                                      // as Cancel

    // Sizes that all dialogs share, larger on a tablet
    static double getFontSize();
    static double getDialogViewTableRowHeight();
    static QRectF getDialogViewDefaultTableRect();

protected:
    // OK and Cancel side by side at the foot of the box; answers their bar. Without `close`, Cancel removes the dialog.
    plat::View *addConfirmCancelButton(std::function<void()> confirm, std::function<void()> close = {});
    plat::View *addCancelButton(std::function<void()> close = {}); // Cancel without OK

    int m_userInterfaceIdiom; // 0 phone, 1 tablet
    plat::View *m_dialogView;

private:
    void setIcomImageLayout();
    void setTitleLayout();

    QString m_iconImageName;
    QString m_dialogTitle;
    QPointer<plat::View> m_pIcon;
    QPointer<plat::View> m_pTitle;
    std::function<void()> m_close;
};
