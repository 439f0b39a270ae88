#pragma once

#include "engine/roles/RowScroll.h"
#include "engine/widget/action/Action.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"
#include "support/FormDatabase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/Input.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/shape/ShapeClasses.h"

// Forms with records, and what a user does with them.

using enum FormDatabase::Place;

// The sample shop: its customers and orders.
class Shop : public FormDatabase
{
public:
    explicit Shop(int place, int dbKind = DataSourceInfo::MsSql) : FormDatabase(place, dbKind)
    {
        for (const QByteArray &sql : sample::readFile("customers/shop.sql").split('\n'))
            if (!sql.trimmed().isEmpty())
                run(QString::fromUtf8(sql));
    }
    void open(TestForm &form)
    {
        serve(*form.appSetting);
        form.document->initDbIndexToKeyArray();
        form.open();
    }
    void setKeyPrefix(const QString &prefix) // a file needs none
    {
        if (server)
            server->setKeyPrefix(prefix);
    }
};

inline constexpr unsigned NumberedKey =
    sample::InputScndAttrib::LoadField | sample::InputScndAttrib::AutoLoad | sample::InputScndAttrib::AutoIncrease;

inline QString text(const TestForm &form, const QString &name)
{
    return form.document->getAtomByVaName(name)->getContentString(true);
}

inline void type(TestForm &form, const QString &name, const QString &value)
{
    auto *input = form.find<Input>(name);
    form.bench.step(1);
    form.bench.tap(input->VxTextView());
    plat::Screen::selectAll();
    form.bench.type(value.isEmpty() ? "\b" : value);
    input->resignAtom(nullptr);
    form.bench.step();
}

inline void tap(TestForm &form, const QString &button)
{
    form.bench.step(1);
    form.bench.tap(form.find<Action>(button)->getAtomView());
    form.bench.step(1);
}

// Notes that number themselves. Each may have a second part, in a table of its own.
inline sample::Form noteForm(sample::InputScndAttrib::Type type = sample::InputScndAttrib::Char, bool hasParts = false,
                             const char *prefix = "\"N-\"")
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Notes");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
    number.attrib.prefix = type == Record::Char ? prefix : "";
    form.data.tie(number, {"NOTE", "NO", type, 3, NumberedKey});
    form.data.tie(form.add<sample::Input>("BODY", {20, 100, 200, 60}), {"NOTE", "BODY"});
    if (hasParts) {
        form.data.tie(form.add<sample::Input>("PART", {20, 180, 200, 60}), {"PART", "NO", type, 3, Record::LoadField});
        form.data.tie(form.add<sample::Input>("MORE", {20, 260, 200, 60}), {"PART", "MORE"});
    }
    auto &save = form.add<sample::Action>("SAVE", {20, 340, 200, 60});
    save.attrib.action = sample::ActionAttrib::Save;
    save.attrib.options = sample::ActionAttrib::AfterSave;
    return form;
}

// The last line of an order. Its total is saved with it, and it has a long text.
inline sample::Form lineForm()
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Lines");
    form.dataSources = {"SHOP"};
    const auto add = [&form](const char *name, Record::Type type, unsigned flags = 0) -> sample::Input & {
        auto &input = form.add<sample::Input>(name, {20, 20, 200, 60});
        form.data.tie(input, {"LINE", name, type, 8, flags});
        return input;
    };
    add("NO", Record::Int, Record::LoadField | Record::AutoLoad);
    add("ITEM", Record::Char);
    add("PRICE", Record::Int);
    add("QTY", Record::Int);
    add("STORY", Record::Text);
    auto &total = add("TOTAL", Record::Int);
    total.attrib.formula = "PRICE * QTY";
    constexpr int variable = 50, sign = 100;
    for (const auto &[text, kind] : {std::pair("PRICE", variable), {"QTY", variable}, {"*", sign}})
        total.attrib.tokens.push_back(std::make_shared<sample::Token>(text, kind));
    form.script.text = R"( var mode; on 41() { mode = NO.342; } )";
    return form;
}

// An order with a table for its lines. Orders 1 and 2 are there when lines are `stored`, such as "(1, 1, 'tea'), (2, 1,
// 'milk')".
inline sample::Form orderWithLines(Shop &shop, const QString &stored = {})
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
    form.data.tie(number, {"HEAD", "NO", Record::Int, 3, Record::LoadField});
    auto &item = form.add<sample::Input>("ITEM", {20, 100, 200, 60});
    auto &lines = form.add<sample::ExtensionScroll>("LINES", {0, 100, 370, 60});
    lines.bind(item);
    form.data.tieRows(lines, {"LINE", "ROW", Record::Int, 3, Record::LoadField});
    form.data.relate(lines, number);
    form.data.tie(item, {"LINE", "ITEM"});
    shop.run("CREATE TABLE HEAD (NO INTEGER PRIMARY KEY)");
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    if (!stored.isEmpty()) {
        shop.run("INSERT INTO HEAD VALUES (1), (2)");
        shop.run("INSERT INTO LINE VALUES " + stored);
    }
    return form;
}

inline void addLines(Shop &shop)
{
    shop.run("CREATE TABLE LINE (NO INTEGER PRIMARY KEY, ITEM TEXT, PRICE INT, QTY INT, TOTAL INT, STORY TEXT)");
    shop.run("INSERT INTO LINE VALUES (1, 'milk', 1, 1, 1, 'first'), (2, 'tea', 2, 3, 6, 'old')");
}

inline QString linesOf(Shop &shop)
{
    return shop.value("SELECT group_concat(printf('%s %d*%d=%d %s', ITEM, PRICE, QTY, TOTAL, STORY), ', ') FROM LINE");
}

inline void addNotesWithParts(Shop &shop)
{
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO TEXT PRIMARY KEY, MORE TEXT CHECK (MORE <> 'bad'))");
    shop.setKeyPrefix("N-");
}

// Writes a value as a script does.
inline void set(TestForm &form, const QString &name, const QString &value)
{
    form.find<Input>(name)->setContentString(value, true);
    form.find<Input>(name)->onRunOperate();
}

inline int saveAndKeep(TestForm &form)
{
    return form.document->DBIO(false, 5, nullptr, nullptr);
}

inline QString alertText()
{
    return plat::shownAlert() ? plat::shownAlert()->text : QString();
}

// What a form says when it gets no answer. The server goes on after that.
inline QString alertOfDeadServer(Shop &shop)
{
    const QString text = alertText();
    plat::answer(0);
    shop.server->revive();
    return text;
}

inline void registerRecordWidgets()
{
    registerInputClasses();
    registerScrollClasses();
    registerShapeClasses();
}
