#include "SeenForm.h"
#include "engine/roles/RowScroll.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Program.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"
#include "support/FormDatabase.h"
#include "support/Loopback.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/ListClasses.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/GridTableViewCell.h"
#include "widgets/list/grid/UIDBGridExAtom.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QHashSeed>
#include <QRandomGenerator>

// often-saved [SEEDS [FIRST]]: a user works with a form whose database fails now and then. What a save has called done is
// stored, once, and nothing else has changed. What was refused is still on the screen, and the next save stores it.
namespace {

using Record = sample::InputScndAttrib;

constexpr int StepCount = 40;
constexpr int RowCount = 3;     // of a list and a grid
constexpr int GridColumn = 140; // its width

struct Design
{
    QString name;
    QList<SeenTable> tables;
    QString sql;
    bool numbersItself = false;
    bool hasCards = false; // in place of plain lines
};

const QString g_notes = "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT, MORE TEXT);"
                        "INSERT INTO NOTE VALUES (11, 'one', 'a'), (12, 'two', ''), (14, 'four', 'd')";
const QString g_lines = "CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, ITEM TEXT, PRIMARY KEY (NO, SERIAL));"
                        "INSERT INTO LINE VALUES (11, 1, 'tea'), (11, 2, 'milk'), (12, 1, 'rum')";
const QString g_orders = "CREATE TABLE HEAD (NO INTEGER PRIMARY KEY, SUBJECT TEXT);"
                         "INSERT INTO HEAD VALUES (11, 'one'), (12, 'two'), (14, 'four')";

// The forms, each of which shows another kind of records together.
QList<Design> designs()
{
    using enum SeenTable::Part;
    return {
        {"note", {{First, "NOTE", {"NO"}, {"BODY", "MORE"}}}, g_notes},
        {"number", {{First, "NOTE", {"NO"}, {"BODY", "MORE"}}}, g_notes, true},
        {"story",
         {{First, "NOTE", {"NO"}, {"BODY", "STORY"}}},
         "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT, STORY TEXT);"
         "INSERT INTO NOTE VALUES (11, 'one', 'long'), (12, 'two', ''), (14, 'four', 'longer')"},
        {"page",
         {{First, "PAGE", {"BOOK", "NO"}, {"BODY"}}},
         "CREATE TABLE PAGE (BOOK TEXT, NO INTEGER, BODY TEXT, PRIMARY KEY (BOOK, NO));"
         "INSERT INTO PAGE VALUES ('a', 11, 'one'), ('a', 12, 'two'), ('b', 11, 'three'), ('b', 14, 'four')"},
        {"lines", {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Rows, "LINE", {"NO"}, {"ITEM"}}}, g_orders + ';' + g_lines},
        {"cards",
         {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Rows, "LINE", {"NO"}, {"ITEM"}}},
         g_orders + ';' + g_lines,
         false,
         true},
        {"grid",
         {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Grid, "GOODS", {}, {"PRICE"}}},
         g_orders + ";CREATE TABLE GOODS (SERIAL INTEGER PRIMARY KEY, PRICE TEXT);"
                    "INSERT INTO GOODS VALUES (1, '10'), (2, '20'), (3, '30')"},
        {"visit",
         {{First, "VISIT", {"NO"}, {"WHO", "BODY"}}, {Further, "CUSTOMER", {"CODE"}, {"NAME", "CITY"}, "WHO"}},
         "CREATE TABLE VISIT (NO INTEGER PRIMARY KEY, WHO TEXT, BODY TEXT);"
         "INSERT INTO VISIT VALUES (11, 'a', 'one'), (12, 'b', 'two'), (14, '', 'four');"
         "CREATE TABLE CUSTOMER (CODE TEXT PRIMARY KEY, NAME TEXT, CITY TEXT);"
         "INSERT INTO CUSTOMER VALUES ('a', 'Ann', 'Ulm'), ('b', 'Ben', ''), ('c', 'Cid', 'Rom')"},
    };
}

bool isNumber(const QString &column)
{
    return column == "NO";
}

Record::Type typeOf(const QString &column)
{
    return isNumber(column) ? Record::Int : column == "STORY" ? Record::Text : Record::Char;
}

template <class Scroll> void addRows(sample::Form &form, const SeenTable &table, int top)
{
    auto &lines = form.add<Scroll>("LINES", {10, top, 300, 30});
    lines.attrib.allRows = lines.attrib.visibleRows = RowCount;
    form.data.tieRows(lines, {table.name, "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(lines, static_cast<const sample::Input &>(*form.page().widgets[0]));
    auto &item = form.add<sample::Input>(table.fields[0], {10, top, 300, 30});
    form.data.tie(item, {table.name, table.fields[0], Record::Char, 40});
    lines.bind(item);
    form.add<sample::Action>("CUT", {280, 40, 85, 30});
    form.script.text = "on CUT.click() { LINES.379(0); }"; // deletes the first row
}

void addGrid(sample::Form &form, const SeenTable &table, int top)
{
    const QString &field = table.fields[0];
    auto &grid = form.add<sample::DBGridEx>("GRID", {10, top, 300, 200});
    grid.listSqlIndex = grid.searchSql =
        form.data.add("LIST", QString("SELECT SERIAL, %1 FROM %2 ORDER BY SERIAL").arg(field, table.name));
    grid.updateSql =
        form.data.add("SET", QString("UPDATE %2 SET %1 = @%1_New WHERE SERIAL = @SERIAL").arg(field, table.name));
    grid.attrib.gridFlags |= sample::DBGridExAttrib::SearchesAtStart;
    for (const QString &name : {QString("SERIAL"), field}) {
        sample::BrowseAtom &column = grid.attrib.addColumn(table.name, name, name == field ? "char" : "int");
        column.width = column.gridWidth = GridColumn;
        column.columnName = name;
    }
}

sample::Form formOf(const Design &design)
{
    sample::Form form(design.name);
    form.dataSources = {"SHOP"};
    int top = 80;
    for (const SeenTable &table : design.tables) {
        if (table.part == SeenTable::Rows)
            (design.hasCards ? addRows<sample::ExtensionScroll> : addRows<sample::Scrollable>)(form, table, top);
        else if (table.part == SeenTable::Grid)
            addGrid(form, table, top);
        for (const QString &name : table.isRecord() ? table.keys + table.fields : QStringList()) {
            const bool isKey = table.keys.contains(name);
            unsigned flags = isKey && table.part == SeenTable::First ? Record::LoadField | Record::Required
                             : isKey                                 ? unsigned(Record::LoadField)
                                                                     : 0u;
            if (isKey && design.numbersItself)
                flags |= Record::AutoLoad | Record::AutoIncrease;
            auto &input = form.add<sample::Input>(name, {10, top, 300, 30});
            if (isKey && !table.source.isEmpty())
                sample::setFormula(input.attrib, table.source, table.source);
            form.data.tie(input, {table.name, name, typeOf(name), 40, flags});
            top += 34;
        }
    }
    const auto addButton = [&form](const char *name, int column, int row, int action, unsigned options = 0) {
        sample::addButton(form, name, name, {10 + 90 * column, 5 + 35 * row, 85, 30}, action).attrib.options = options;
    };
    using enum sample::ActionAttrib::Code;
    using enum sample::ActionAttrib::Option;
    addButton("PREVIOUS", 0, 0, Previous);
    addButton("NEXT", 1, 0, Next);
    addButton("NEW", 2, 0, New);
    addButton("DELETE", 3, 0, Delete);
    addButton("SAVE", 0, 1, Save, AfterSave);
    addButton("DONE", 1, 1, Save);
    addButton("COPY", 2, 1, Save, AfterSave | AfterSaveIncrease);
    return form;
}

// An open form and its database.
class SavedForm : public TestForm
{
public:
    SavedForm(const Design &design, int place)
        : TestForm(formOf(design)), m_tables(design.tables), m_database(*appSetting, place)
    {
        for (const QString &sql : design.sql.split(';'))
            m_database.run(sql);
        document->initDbIndexToKeyArray();
        open();
        bench.step();
    }

    SeenForm::Stored stored()
    {
        SeenForm::Stored stored;
        for (const SeenTable &table : m_tables) {
            QStringList columns{(QStringList("''") + table.keys).join(" || '/' || ").remove("'' || '/' || ")};
            for (const QString &field : table.fields)
                columns << "ifnull(" + field + ", '')";
            const QString rows =
                m_database.value("SELECT group_concat(X, char(10)) FROM (SELECT " + columns.join(" || char(9) || ") +
                                 " X FROM " + table.name + (table.isRecord() ? ")" : " ORDER BY SERIAL)"));
            for (const QString &row : rows.split('\n', Qt::SkipEmptyParts))
                stored[table.name + ' ' + row.section('\t', 0, 0)] += row.split('\t').sliced(1);
        }
        return stored;
    }

    QList<SeenRecord> shown()
    {
        QList<SeenRecord> records;
        for (const SeenTable &table : m_tables) {
            SeenRecord record;
            QStringList keys;
            for (const QString &key : table.keys)
                keys << textOf(key);
            record.key = keys.join('/');
            for (const QString &field : table.fields) {
                for (int row = 0; !table.isRecord() && row < RowCount; ++row)
                    record.values << textOf(field + ' ' + QString::number(row));
                if (table.isRecord())
                    record.values << textOf(field);
            }
            while (!table.isRecord() && !record.values.isEmpty() && record.values.last().isEmpty())
                record.values.removeLast();
            records << record;
        }
        return records;
    }

    bool shows(const QString &field) const { return gridOf(field) || inputOf(field)->VxTextView(); }
    // False: a message is in the way.
    bool type(const QString &field, const QString &text)
    {
        if (field == std::exchange(m_strEdited, field))
            leave(); // else the first text counts for nothing
        bench.step(0.5);
        if (const DBGridEx *grid = gridOf(field)) {
            auto &view = *dynamic_cast<UIDBGridExAtom *>(grid->getAtomView()->views().back());
            bench.tap(view.table()->cellAt(rowOf(field)), {GridColumn + 20, 10});
        } else {
            bench.tap(inputOf(field)->getOwnView());
        }
        bench.step(0.5);
        if (plat::shownAlert())
            return false;
        if (!plat::TextBox::focused())
            qFatal("%s takes no text", qPrintable(field));
        plat::Screen::selectAll();
        plat::Screen::type(text.isEmpty() ? "\b" : text);
        return true;
    }
    void leave()
    {
        if (plat::TextBox::focused())
            plat::TextBox::focused()->leave();
        bench.step();
    }
    void tap(const QString &button)
    {
        bench.tap(find<CAtom>(button)->getOwnView());
        bench.step(1);
    }

    FormDatabase &database() { return m_database; }

private:
    static int rowOf(const QString &field) { return field.section(' ', 1).toInt(); }
    // A cell of the list or the grid has its row behind its name.
    const DBGridEx *gridOf(const QString &field) const
    {
        return field.contains(' ') ? find<DBGridEx>("GRID") : nullptr;
    }
    Input *inputOf(const QString &field) const
    {
        CAtom *atom = find<CAtom>(field.section(' ', 0, 0));
        return dynamic_cast<Input *>(
            field.contains(' ') ? atom->getRowScroll()->findAtom(atom->getProperVar(), rowOf(field)) : atom);
    }
    QString textOf(const QString &field) const
    {
        if (const DBGridEx *grid = gridOf(field))
            return grid->shownText(rowOf(field), 1);
        return shows(field) ? inputOf(field)->VxTextView()->text() : "";
    }

    QList<SeenTable> m_tables;
    FormDatabase m_database;
    QString m_strEdited; // the last field
};

class RandomUser
{
public:
    RandomUser(const Design &design, int place, int seed, bool isAlone)
        : m_nSeed(quint32(seed)),
          m_bAlone(isAlone),
          m_design(design),
          m_nPlace(place),
          m_form(m_design, m_nPlace),
          m_way{SeenForm(m_design.tables, m_design.numbersItself, m_form.stored())}
    {}

    bool play()
    {
        check();
        for (int step = 1; step <= StepCount && m_strFault.isEmpty(); ++step) {
            const quint32 seeds[] = {m_nSeed, quint32(step)}; // one step more or less does not change all others
            m_random = QRandomGenerator(seeds);
            takeStep();
        }
        if (!m_strFault.isEmpty())
            std::printf("%s\n%s\n", m_bAlone ? "" : qPrintable(m_log.join('\n')), qPrintable(m_strFault));
        return m_strFault.isEmpty();
    }

private:
    void say(const QString &text)
    {
        m_log << text;
        if (m_bAlone) // the next step may be a crash
            std::fprintf(stderr, "%s\n", qPrintable(text));
    }
    int below(int count) { return int(m_random.bounded(count)); }
    bool chance(int percent) { return below(100) < percent; }

    void takeStep()
    {
        const bool isBroken = chance(35);
        if (isBroken)
            breakDatabase();
        if (chance(55))
            type();
        else
            tap(nextButton());
        if (isBroken)
            mendDatabase();
    }

    QString nextButton()
    {
        QStringList buttons{"SAVE", "SAVE", "DONE", "COPY", "DELETE", "NEW", "PREVIOUS", "NEXT"};
        if (m_way.last().hasRows())
            buttons << "CUT";
        return buttons[below(int(buttons.size()))];
    }

    void breakDatabase()
    {
        if (m_nPlace == FormDatabase::File) {
            const QString event = QStringList{"INSERT", "UPDATE", "DELETE"}[below(3)];
            const QString table = m_design.tables[below(int(m_design.tables.size()))].name;
            say("   no " + event + " in " + table);
            m_form.database().run("CREATE TRIGGER BROKEN BEFORE " + event + " ON " + table +
                                  " BEGIN SELECT RAISE(ABORT, 'Refused'); END");
        } else {
            m_trouble = AppServer::Trouble(below(3));
            const int after = below(3);
            say(QString("   request %1: ").arg(after + 1) +
                QStringList{"refused", "not done", "done without an answer"}[*m_trouble]);
            m_form.database().server->breakRequest(*m_trouble, after);
        }
        m_bBroken = true;
    }
    void mendDatabase()
    {
        if (m_nPlace == FormDatabase::File)
            m_form.database().run("DROP TRIGGER BROKEN");
        else
            m_form.database().server->breakRequest(AppServer::Refuses, -1);
        m_trouble.reset();
        m_bBroken = false;
    }

    void type()
    {
        const int part = below(int(m_design.tables.size()));
        const SeenTable &table = m_design.tables[part];
        const QStringList fields =
            table.isRecord() && table.source.isEmpty() ? table.keys + table.fields : table.fields;
        QString field = fields[below(int(fields.size()))];
        if (!table.isRecord()) // one of the rows, or a new one
            field += ' ' + QString::number(below(qMin(RowCount, int(m_way.last().records[part].values.size()) + 1)));
        const QString text = isNumber(field)                     ? QString::number(11 + below(6))
                             : field == "WHO" || field == "BOOK" ? QString("abcd"[below(4)])
                             : table.isRecord() && chance(10)    ? ""
                                                                 : QString("text %1").arg(m_log.size());
        if (table.part == SeenTable::Further && m_way.last().records[part].key.isEmpty())
            return; // a customer without code
        if (!m_form.shows(field))
            return; // the list has got fewer rows
        // Nobody can tell then whether he takes what he has typed along to another key.
        if (m_way.last().isUnconfirmed && (table.keys.contains(field) || field == "WHO"))
            return;
        say("type " + field + ' ' + text);
        if (!m_form.type(field, text)) {
            m_form.leave();
            check();
            return;
        }
        m_way += typed(field, text);
        if (chance(30)) {
            say("   and stay there");
            return;
        }
        m_form.leave();
        check();
    }

    // What the form may show from then on. Without an answer a new record takes its key along.
    QList<SeenForm> typed(const QString &field, const QString &text) const
    {
        QList<SeenForm> way;
        const SeenForm &before = m_way.last();
        if (before.isNewKey(field)) {
            way << before;
            way.last().typeUnread(field, text);
        }
        way << before;
        way.last().type(field, text);
        return way;
    }

    void tap(const QString &button)
    {
        say("tap " + button);
        m_form.tap(button);
        SeenForm next = m_way.last();
        const bool isSave = button == "SAVE" || button == "DONE" || button == "COPY";
        const SeenForm::Refusal refusal = isSave ? next.refusal() : SeenForm::None;
        if (button == "PREVIOUS" || button == "NEXT")
            next.move(button == "NEXT" ? 1 : -1);
        else if (button == "NEW")
            next.begin();
        else if (button == "DELETE")
            next.remove();
        else if (button == "CUT")
            next.cutRow();
        else if (refusal != SeenForm::Sure || m_nPlace == FormDatabase::Xml) { // there the first record is stored
            next.findNumber();
            m_way << next;
            next.save();
            if (button != "SAVE")
                m_way << next;
            if (button == "DONE")
                next.begin();
            else if (button == "COPY")
                next.beginNext();
        }
        if (button == "DELETE" && m_nPlace == FormDatabase::Xml) {
            m_way << m_way.last();
            m_way.last().readRows(m_form.stored());
        }
        m_way << next;
        check(refusal, isSave);
    }

    // Without a message all has been done. After one the form has stopped somewhere on its way, and the database with it;
    // only a lost answer, or a server without transactions, leaves it further on.
    void check(SeenForm::Refusal refusal = SeenForm::None, bool isSave = false)
    {
        bool isTold = false;
        for (; plat::shownAlert(); isTold = true) {
            say("   \"" + plat::shownAlert()->text + '"');
            plat::answer(0);
            m_form.bench.step();
        }
        const QList<SeenRecord> shown = m_form.shown();
        const SeenForm::Stored stored = m_form.stored();
        for (const SeenRecord &record : shown)
            say("   " + record.key + ": " + record.values.join(" | "));
        if (isTold && !m_bBroken && refusal == SeenForm::None)
            fail("A message without a reason");
        if (!isTold && refusal == SeenForm::Sure)
            fail("The save must be refused");
        if (!isTold)
            m_way = {m_way.last()};
        for (qsizetype i = 0; i < m_way.size(); ++i) {
            SeenForm seen = m_way[i];
            if (!seen.takes(shown, isTold && i > 0) || !(stored == seen.stored || mayBeAhead(stored, m_way.sliced(i))))
                continue;
            if (isTold)
                seen.takes(stored);
            seen.isUnconfirmed =
                seen.isUnconfirmed || (isTold && isSave && m_trouble && m_trouble != AppServer::Refuses);
            m_way = {seen};
            return;
        }
        fail("Not what the user expects");
        for (const SeenForm &seen : m_way) {
            say("   expected:");
            for (const SeenRecord &record : seen.records)
                say("   " + record.key + ": " + record.values.join(" | "));
            print(seen.stored);
        }
        say("   stored:");
        print(stored);
    }

    bool mayBeAhead(const SeenForm::Stored &stored, const QList<SeenForm> &way) const
    {
        return std::ranges::any_of(way, [&](const SeenForm &next) {
            return m_nPlace == FormDatabase::Xml ? isBetween(stored, way[0].stored, next.stored)
                                                 : m_trouble == AppServer::LosesAnswer && stored == next.stored;
        });
    }

    // All that the step leaves alone is there, and nothing else.
    static bool isBetween(const SeenForm::Stored &stored, const SeenForm::Stored &before, const SeenForm::Stored &after)
    {
        const QStringList names = stored.keys() + before.keys() + after.keys();
        return std::ranges::all_of(names, [&](const QString &name) {
            return before.value(name) != after.value(name) || stored.value(name) == after.value(name);
        });
    }

    void print(const SeenForm::Stored &stored)
    {
        for (const auto &[name, values] : stored.asKeyValueRange())
            say("      " + name + ": " + values.join(" | "));
    }
    void fail(const QString &fault)
    {
        if (m_strFault.isEmpty())
            m_strFault = fault;
    }

    const quint32 m_nSeed;
    const bool m_bAlone; // the only run
    const Design m_design;
    const int m_nPlace;
    SavedForm m_form;
    // What the user has seen last. Behind it, until the next look, what his steps since then should have led to.
    QList<SeenForm> m_way;
    std::optional<AppServer::Trouble> m_trouble;
    bool m_bBroken = false;
    QRandomGenerator m_random;
    QStringList m_log;
    QString m_strFault;
};

} // namespace

int main(int count, char **words)
{
    keepToLoopback();
    QHashSeed::setDeterministicGlobalSeed();
    qputenv("VELTRA_QUIET", "1");
    const plat::Program program(count, words, false);
    registerInputClasses();
    registerListClasses();
    registerScrollClasses();
    registerShapeClasses();
    const int seeds = count > 1 ? atoi(words[1]) : 2;
    const int first = count > 2 ? atoi(words[2]) : 1;
    const QString wanted = count > 3 ? words[3] : "";
    int runs = 0, failed = 0;
    for (int seed = first; seed < first + seeds; ++seed) {
        for (const Design &design : designs()) {
            for (int place : {FormDatabase::File, FormDatabase::Json, FormDatabase::Xml}) {
                const QString name = design.name + '-' + QStringList{"file", "json", "xml"}[place];
                if (!name.contains(wanted))
                    continue;
                ++runs;
                std::fprintf(stderr, "== often-saved 1 %d %s\n", seed, qPrintable(name));
                if (RandomUser(design, place, seed, seeds == 1 && !wanted.isEmpty()).play())
                    continue;
                ++failed;
                std::printf("== often-saved 1 %d %s FAILED\n\n", seed, qPrintable(name));
                std::fflush(stdout); // the next run may be a crash
            }
        }
    }
    std::printf("%d runs, %d failed\n", runs, failed);
    return failed > 0;
}
