#pragma once

#include "engine/app/AppManager.h"
#include "engine/data/structured/StructDataManager.h"
#include "engine/data/structured/StructDataService.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/widget/bases/Land.h"
#include "foundation/io/FileLib.h"
#include "support/NoList.h"
#include "support/NoRows.h"
#include "support/TestForm.h"

#include <QDir>

// The kinds of widgets that services deal with. Classes that are known by their name have the real one,
// so they must not be seen by a library that has the real class.
namespace {

class Field : public Land
{
    STORED_CLASS(Field, Land)
public:
    QString getContentString(bool) const override { return text; }
    void setContentString(const QString &value, bool) override
    {
        text = value;
        if (onChange)
            onChange();
    }

    QString text;
    std::function<void()> onChange;
};

class Combo : public Land, public StructDataItems
{
    STORED_CLASS(Combo, Land)
public:
    void beginItems() override { items.clear(); }
    void addMemoryHelpItem(const QString &text, int row) override
    {
        items.insert(row < 0 ? items.size() : qMin(row, int(items.size())), text);
    }
    QStringList items;
};

// "row.column=text" in the order of rows and columns.
struct Cells : QMap<QPair<int, QString>, QString>
{
    QStringList texts() const
    {
        QStringList list;
        for (auto cell = begin(); cell != end(); ++cell)
            list.append(QStringLiteral("%1.%2=%3").arg(cell.key().first).arg(cell.key().second, cell.value()));
        return list;
    }
    int rowCount() const { return isEmpty() ? 0 : lastKey().first + 1; }
};

class List : public Land, public NoList
{
    STORED_CLASS(List, Land)
public:
    DataList *asDataList() override { return this; }
    int getTotalCount() const override { return cells.rowCount(); }
    QString getCellDataAtRowIndex(int row, const QString &column) const override { return cells.value({row, column}); }
    void setData(const QString &text, int row, const QString &column) override { cells[{row, column}] = text; }
    void limitRows(int count) override
    {
        cells.removeIf([count](const auto &cell) { return cell.key().first >= count; });
    }
    void reloadDataTable() override { ++reloads; }
    void setIsOpenApi(bool on) override { isOpenApi = on; }

    Cells cells;
    int reloads = 0;
    bool isOpenApi = false;
};

class Scroll : public Land, public NoRows, public StructDataRows
{
    STORED_CLASS(Scroll, Land)
public:
    RowScroll *asRowScroll() override { return this; }
    int builtContent() const override { return cells.rowCount(); }
    QString getData(int row, const QString &name, bool) const override { return cells.value({row, name}); }
    void setContentString(const QString &text, const QString &name, int row) override { cells[{row, name}] = text; }
    void clearContentOfStructData() override
    {
        if (!std::exchange(isFilling, true))
            cells.clear();
    }
    using CAtom::setContentString;

    Cells cells;
    bool isFilling = false;
};

class Table : public Land, public StructDataTable
{
    STORED_CLASS(Table, Land)
public:
    void setData(const QString &text, int row, const QString &column) override { cells[{row, column}] = text; }
    void limitRows(int count) override
    {
        cells.removeIf([count](const auto &cell) { return cell.key().first >= count; });
    }

    Cells cells;
};

class Scan : public Land, public StructDataFile
{
    STORED_CLASS(Scan, Land)
public:
    QByteArray getImageData() const override { return bytes; }
    void setFileData(const QByteArray &data) override { bytes = data; }
    QByteArray bytes;
};

class LumoAttach : public Land, public RecordFileOwner, public StructDataFile
{
    STORED_CLASS(LumoAttach, Land)
public:
    RecordFile recordFile() const override { return {getProperVar(), bytes}; }
    void setFileName(const QString &text) override { name = text; }
    void setFileData(const QByteArray &data) override { bytes = data; }
    QByteArray bytes;
    QString name;
};

} // namespace

// A form that calls one service, with two text fields A and B, a combo box, a data list, a row scroll with the column
// COL, a table for the script, a picture and an attachment. Its script has the variable `memo`.
struct ServiceForm : TestForm
{
    using Service = QMap<QString, QString>; // what the app's package says about the service

    explicit ServiceForm(sample::ServiceCall call, const Service &service) : TestForm(written(call))
    {
        appSetting->setAppId("Shop");
        find<CAtom>("COL")->setAtomtoPatchOccur(&scroll());
        QString entry = "<RegNumber>R1</RegNumber>";
        for (auto element = service.begin(); element != service.end(); ++element)
            entry += '<' + element.key() + '>' + element.value() + "</" + element.key() + '>';
        describe("<ExternalFunctionEnvironment>" + entry + "</ExternalFunctionEnvironment>");
    }

    void describe(const QString &entries)
    {
        const QString folder = AppManager::getAppsPath() + "/Shop/assets/model_archive";
        QDir().mkpath(folder);
        if (!FileLib::makeFile(folder + "/ExtFuncEnv.xml", ("<All>" + entries + "</All>").toUtf8()))
            qFatal("Cannot describe the service");
    }

    VariantX call()
    {
        return StructDataService(document->getDBMaster()).execute(document->getStructDataManager(), "CALL");
    }
    Field &a() { return *find<Field>("A"); }
    Field &b() { return *find<Field>("B"); }
    Combo &combo() { return *find<Combo>("COMBO"); }
    List &list() { return *find<List>("LIST"); }
    Scroll &scroll() { return *find<Scroll>("SCROLL"); }
    Table &table() { return *find<Table>("TABLE"); }
    Scan &photo() { return *find<Scan>("PHOTO"); }
    LumoAttach &attachment() { return *find<LumoAttach>("FILE"); }

private:
    static sample::Form written(sample::ServiceCall &call)
    {
        registerClasses();
        RuntimeClasses::add<Field>(9801);
        RuntimeClasses::add<Combo>(9802);
        RuntimeClasses::add<List>(9803);
        RuntimeClasses::add<Scroll>(9804);
        RuntimeClasses::add<Scan>(9805);
        RuntimeClasses::add<LumoAttach>(9806);
        RuntimeClasses::add<Table>(9807);
        sample::Form form("Services");
        const QList<QPair<QString, int>> widgets{{"A", 9801},     {"B", 9801},    {"COL", 9801},
                                                 {"COMBO", 9802}, {"LIST", 9803}, {"SCROLL", 9804},
                                                 {"PHOTO", 9805}, {"FILE", 9806}, {"TABLE", 9807}};
        for (const auto &[name, id] : widgets) {
            const auto widget = std::make_shared<sample::WidgetOf<sample::ActionAttrib>>(id);
            widget->attrib.name = name;
            form.add(widget);
        }
        form.script.text = "var memo;";
        if (call.name.isEmpty())
            call.name = "Call";
        call.regNum = "R1";
        form.serviceCalls = {call};
        return form;
    }
};
