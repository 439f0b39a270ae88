#pragma once

#include "foundation/dialogs/DialogView.h"
#include "platform/core/Calls.h"
#include "platform/scroll/TableOwner.h"
#include "widgets/input/lookup/PopAttrib.h"
#include "widgets/input/lookup/TreeNode.h"
#include "widgets/input/lookup/TreeParam.h"

#include <functional>

class CAtom;
class ListQuery;

namespace plat {
class Label;
class ScrollView;
class Table;
class TextBox;
} // namespace plat

// Hears which row the user chose in a lookup dialog. It lives longer than the dialog, or removes it.
class PopupAtomViewDelegate
{
public:
    virtual ~PopupAtomViewDelegate() = default;
    virtual void popupDataShouldReturn(const QString &row) = 0; // the row's fields, also hidden ones, joined by "$"
    virtual void popupDidClose() {}                             // without a choice
};

// A dialog with rows of a query or of the form, which the user searches and chooses from. Rows with level-coded keys
// stand in a tree.
//
//     auto popup = std::make_unique<PopupAtomView>(PopupAtomView::getDialogViewDefaultRect());
//     popup->setDelegate(this);
//     popup->setPopAttrib(record);
//     if (record->Kind() == 0 ? popup->loadDataDB(atom) : popup->loadDataMemory())
//         controller->view()->insert(popup.release());
class PopupAtomView : public DialogView, private plat::TableOwner
{
public:
    explicit PopupAtomView(const QRectF &frame);
    static QRectF getDialogViewDefaultRect();

    void setDelegate(PopupAtomViewDelegate *delegate) { m_pDelegate = delegate; }
    void setPopAttrib(const std::shared_ptr<PopAttrib> &attrib);
    bool loadDataDB(const CAtom &atom); // false: no table came back. A single row is chosen without the dialog
    bool loadDataMemory();              // false: there is nothing to show

    const QList<QStringList> &allRows() const { return m_allRows; } // as loaded, whatever the user searches for
    const QStringList &chosenRow() const { return m_chosenRow; }

    void backKeyPressed() override;
    void touchEnded(const plat::Fingers &fingers) override;

private:
    class Row;
    struct Column
    {
        int field;
        double left, width;
    };

    void setRows(const QList<QStringList> &rows, bool isTree);
    void makeTree(const QList<QStringList> &rows);
    void placeColumns();
    void addHeader();

    void search();
    QString condition(const QString &text, const ListQuery &query) const;
    QList<QStringList> rowsWith(const QString &text) const;

    int rowCount(plat::Table &) override { return int(m_shown.size()); }
    double rowHeight(plat::Table &, int) override { return getDialogViewTableRowHeight(); }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;
    void fold(int row);
    void choose(const QStringList &row);

    PopupAtomViewDelegate *m_pDelegate = nullptr;
    std::shared_ptr<PopAttrib> m_pAttrib;
    std::weak_ptr<const CAtom> m_pAtom; // the widget whose form has the query; none: the rows come from the record
    QList<PopAttrib::Field> m_fields;
    QList<Column> m_columns; // only the columns that show
    QList<QStringList> m_allRows;
    QString m_strSearched = "";
    std::unique_ptr<TreeNode> m_rootNode = std::make_unique<TreeNode>();
    std::vector<TreeNode *> m_shown;
    bool m_bTree = false;
    QStringList m_chosenRow;

    plat::TextBox *m_pSearch; // all belong to the dialog
    plat::ScrollView *m_pArea;
    plat::Table *m_pTable;
    plat::Label *m_pNothing;
    plat::Calls m_calls;
};
