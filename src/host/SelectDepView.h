#pragma once

#include "foundation/dialogs/SimplePopupView.h"

#include <functional>

// Lets the user choose the department whose database the app uses. It stays until one is chosen.
class SelectDepView : public SimplePopupView, private SimplePopupViewDelegate
{
public:
    // Entries as in the list of data sources: code$name$...
    explicit SelectDepView(const QStringList &departments);

    std::function<void(const QString &department)> onChosen;

    void backKeyPressed() override {}
    void touchEnded(const plat::Fingers &) override {}

private:
    void selectedSimplePopupRow(int row) override;

    QStringList m_departments;
};
