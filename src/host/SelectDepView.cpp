#include "host/SelectDepView.h"

#include "platform/io/Bundle.h"

SelectDepView::SelectDepView(const QStringList &departments)
    : SimplePopupView(getDialogViewDefaultRect()), m_departments(departments)
{
    QStringList names;
    for (const QString &department : departments)
        names << department.section('$', 1, 1);
    setTitle(plat::Bundle::text("Select department"), "");
    setList(names);
    setDelegate(this);
}

void SelectDepView::selectedSimplePopupRow(int row)
{
    onChosen(m_departments.value(row));
}
