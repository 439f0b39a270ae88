#pragma once

#include "engine/roles/QueryReceiver.h"
#include "engine/roles/StructDataWidgets.h"
#include "foundation/dialogs/SimplePopupView.h"
#include "widgets/input/Entry.h"
#include "widgets/input/choice/ComboAttrib.h"

// A choice from a list of values, each with the text that the user sees.
class Combo : public Entry, public QueryReceiver, public StructDataItems, private SimplePopupViewDelegate
{
    STORED_CLASS(Combo, Entry)
public:
    ~Combo() override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void loadEnding() override;
    bool isMissingInput() const override { return displayValue().isEmpty(); }
    void initControl() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    bool becomeFirstResponder() override; // opens the list
    bool resignAtom(CAtom *nextAtom) override;

    QString displayValue() const; // the text of the value, or the value itself when the list doesn't have it
    void setBufferData(const VxDataTable &table, int colIndex) override;
    void beginItems() override;
    void addMemoryHelpItem(const QString &text, int row) override;

protected:
    QString shownText() const override { return displayValue(); }
    QString serialSearchValue() const override { return getContentString(true); }
    void openPopup() override;

private:
    const ComboAttrib::Rows &rows() const;
    QString statementOfRow() const;                // "" outside lists; in a list each row may have a choice of its own
    bool loadRows(const QString &statement) const; // false: the query failed, and the rows are as before
    const QStringList *rowOf(const QString &value) const;
    void findText();
    bool openList();
    void selectedSimplePopupRow(int row) override;

    QPointer<SimplePopupView> m_pList; // belongs to the form's screen
    ComboAttrib::Rows m_offered;       // the rows of the open list
    bool m_bIsFilling = false;         // services have given items since the last drawing
};
