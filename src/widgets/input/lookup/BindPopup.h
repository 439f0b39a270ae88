#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Virtual.h"
#include "widgets/input/lookup/PopupAtomView.h"

#include <optional>

// A button that opens a dialog with rows, and puts the fields of the chosen one into the widgets bound to it.
class BindPopup : public Virtual, private PopupAtomViewDelegate
{
    STORED_CLASS(BindPopup, Virtual)
public:
    ~BindPopup() override;
    bool isBindPopup() const override { return true; }
    void loadEnding() override; // shows what belongs to the value of the first bound widget
    void onFormView(const QString &values) override;
    void initControl() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

    void openPopup();
    static QImage searchSign(double size, const QColor &colour); // a magnifier

private:
    bool takesInput() const;
    RowScroll *boundList() const;                                    // nullptr: the bound widgets stand in no list
    std::vector<std::shared_ptr<CAtom>> boundWidgets(int row) const; // in a list those of the given row
    const QList<QStringList> &rows();
    void popupDataShouldReturn(const QString &row) override;
    void popupDidClose() override;
    void fillBoundWidgets(const QStringList &fields, int row);

    ScriptResult raw_Redraw(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Popup(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<BindPopup> s_members[];
    static const ScriptAction<BindPopup> s_actions[];

    QPointer<PopupAtomView> m_pDialog;        // belongs to the form's screen
    qint64 m_nRowId = 0;                      // of the list row that the dialog was opened for; 0: of none
    std::optional<QList<QStringList>> m_rows; // asked for once, or as the dialog last had them
};
