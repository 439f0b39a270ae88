#pragma once

#include "widgets/chart/ChartBuilderDelegate.h"
#include "widgets/chart/scene/ChartGLView.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/base/ListChart.h"

class ActionAttrib;
class ChartAttrib;
class ChartToolbar;

// Shows rows as a chart: those of its own query, of a list that it follows, of a script, or of whoever made it at run
// time. A change shows after makeGLView().
//
// ChartSettingsFile.cpp keeps what the user has chosen, ChartScript.cpp holds the members for scripts.
class ChartAtom : public Browse, public ListChart, public ChartBuilderDelegate, private ChartGLViewDelegate
{
    STORED_CLASS(ChartAtom, Browse)
public:
    ChartAtom();
    ~ChartAtom() override;
    // A chart that fills the view. Its maker sets the document, calls initControl(), and gives it items and rows.
    static std::shared_ptr<ChartAtom> makeAtRunTime(plat::View &view);

    ChartSettings &settings() const;
    void setChartItem(ChartItems items) { m_alChartItem = std::move(items); }
    void setChartItemOrigin(ChartItems items) { m_alChartItemOrigin = std::move(items); }
    void makeGLView();
    ChartGLView *chartView() const { return m_pChartView; } // nullptr without rows or items
    // For a chart on a screen of its own
    void setChartViewController(plat::Controller *screen) { m_pChartViewController = screen; } // pages open there
    void executeChartAction(const Browse &list, const ActionAttrib *button);
    void resize(QSizeF size);

    void serialize(CArchiveX &archive) override;
    void initControl() override;
    void removeControl() override;
    void drawItem() override;
    void refresh() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value) override;

    bool browseStart(int operation) override;
    bool browseStartWithWhere(const QString &where, bool isStartedFromScript) override;
    void clear() override;
    void reloadDataTable() override { makeGLView(); }
    void reloadTableView() override { makeGLView(); } // a service has changed a cell
    bool setRowData(int row, const std::optional<QStringList> &cells, bool isInsertMode) override;
    QStringList makeChartBrowseVarOfColumnList() const override;

    bool showsList(const QString &name) const override;
    void showRows(std::shared_ptr<VxDataTable> table, const QStringList &columnNames) override;

    void openChartBuilder(int page) override;
    void chartBuilderConfirm() override { makeGLView(); }
    void setZoomInOut(bool in) override;
    void switchTouchType() override;
    ChartItems &getChartItem() override { return m_alChartItem; }
    const VxDataTable *getDataTable() override { return dataTable(); }
    const ChartItems &getChartItemOrigin() override { return m_alChartItemOrigin; }
    void saveChartProperty() override;

private:
    ChartAttrib &record() const;
    void setScrollable(bool scrollable) override;
    std::shared_ptr<VxDataTable> onSearchDBIOWithWhere(const QString &where) const; // null: the query failed
    VxDataTable &ownTable();                                                        // made when there is none
    void resetChartDataTable();
    QStringList columnNames(const QStringList &ofTable) const; // `ofTable`, if each item finds its own column there
    void dropChartView();
    void makeToolbar();
    void placeToolbar();

    QString settingsPath() const; // "": the form has no file
    void loadChartProperty();

    ScriptResult get_Value(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult set_Value(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult get_ItemProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult get_SeriesProperty(int id, const CVarArrayX &args, VariantX &value); // type and function of an item
    ScriptResult set_SeriesProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_ChartProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ChartProperty(int id, const CVarArrayX &args, const VariantX &value);
    QString *itemLine(const CVarArrayX &args); // of the item that the argument names; nullptr: none

    static const ScriptMember<ChartAtom> s_members[];
    std::shared_ptr<ChartAttrib> m_objAttrib; // stands in for a missing record
    ChartItems m_alChartItem;
    ChartItems m_alChartItemOrigin;
    QPointer<ChartGLView> m_pChartView; // belongs to the control
    QPointer<ChartToolbar> m_pToolbar;  // belongs to the page: outside the widget's view it would get no touches
    plat::Controller *m_pChartViewController = nullptr;
    bool m_bStopsScrolling = false;
};
