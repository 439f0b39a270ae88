#pragma once

#include "foundation/dialogs/DialogView.h"
#include "platform/scroll/TableOwner.h"

#include <QStringList>

#include <memory>

namespace plat {
class Table;
}

// Hears which row of a list popup was chosen.
class SimplePopupViewDelegate
{
public:
    SimplePopupViewDelegate() = default;
    virtual ~SimplePopupViewDelegate() = default;
    Q_DISABLE_COPY(SimplePopupViewDelegate)
    virtual void selectedSimplePopupRow(int row) = 0;

private:
    friend class SimplePopupView;
    std::shared_ptr<SimplePopupViewDelegate *> m_pSelf = std::make_shared<SimplePopupViewDelegate *>(this);
};

// A dialog with a list of texts. It closes when one is chosen, or with a touch beside the list.
//
//     auto *popup = controller->view()->add<SimplePopupView>(SimplePopupView::getDialogViewDefaultRect());
//     popup->setTitle(title, "");
//     popup->setList(texts);
//     popup->setDelegate(this);
class SimplePopupView : public DialogView, private plat::TableOwner
{
public:
    explicit SimplePopupView(const QRectF &frame);

    static QRectF getDialogViewDefaultRect(); // fits around the list

    void setTitle(const QString &title, const QString &titleImageName);
    void setList(const QStringList &list);
    const QStringList &list() const { return m_list; }
    void setDelegate(SimplePopupViewDelegate *delegate); // may end before the popup

    void touchEnded(const plat::Fingers &fingers) override;

private:
    int rowCount(plat::Table &) override { return int(m_list.size()); }
    double rowHeight(plat::Table &, int) override { return getDialogViewTableRowHeight(); }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    plat::Table *m_pTable;
    QStringList m_list;
    std::weak_ptr<SimplePopupViewDelegate *> m_pDelegate;
};
