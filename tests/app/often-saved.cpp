#include "SavedForm.h"
#include "platform/core/Program.h"
#include "platform/screen/Alert.h"
#include "support/Loopback.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/ListClasses.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QHashSeed>
#include <QRandomGenerator>

// often-saved [SEEDS [FIRST]]: a user works with a form whose database fails now and then. What a save has called done is
// stored, once, and nothing else has changed. What was refused is still on the screen, and the next save stores it.
namespace {

constexpr int StepCount = 40;

class RandomUser
{
public:
    RandomUser(const SavedForm::Design &design, int place, int seed, bool isAlone)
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
            m_form.database.run("CREATE TRIGGER BROKEN BEFORE " + event + " ON " + table +
                                " BEGIN SELECT RAISE(ABORT, 'Refused'); END");
        } else {
            // A grid finds its rows by their former values. After a lost answer nobody knows which they are.
            const bool mayLoseAnswer = m_design.tables.last().part != SeenTable::Grid;
            m_trouble = AppServer::Trouble(below(mayLoseAnswer ? 3 : 2));
            const int after = below(3);
            say(QString("   request %1: ").arg(after + 1) +
                QStringList{"refused", "not done", "done without an answer"}[*m_trouble]);
            m_form.database.server->breakRequest(*m_trouble, after);
        }
        m_bBroken = true;
    }
    void mendDatabase()
    {
        if (m_nPlace == FormDatabase::File)
            m_form.database.run("DROP TRIGGER BROKEN");
        else
            m_form.database.server->breakRequest(AppServer::Refuses, -1);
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
            field += ' ' + QString::number(
                               below(qMin(SavedForm::RowCount, int(m_way.last().records[part].values.size()) + 1)));
        const QString text = textFor(field);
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

    QString textFor(const QString &field)
    {
        if (SavedForm::isNumber(field))
            return QString::number(11 + below(6));
        if (field == "WHO" || field == "BOOK")
            return QString("abcd"[below(4)]);
        if (!field.contains(' ') && chance(10)) // rows without text are left out
            return "";
        return QString(chance(15) ? "it's #NO\\ %1" : "text %1").arg(m_log.size());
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
            next.findNumber(m_form.stored());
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
        check(refusal, isSave || button == "DELETE");
    }

    // Without a message all has been done. After one the form has stopped somewhere on its way, and the database with it;
    // only a lost answer, or a server without transactions, leaves it further on.
    void check(SeenForm::Refusal refusal = SeenForm::None, bool isWrite = false)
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
        QList<SeenForm> possible;
        for (qsizetype i = 0; i < m_way.size(); ++i) {
            SeenForm seen = m_way[i];
            if (seen.takes(shown, isTold && i > 0) && (stored == seen.stored || mayBeAhead(stored, m_way.sliced(i))))
                possible << seen;
        }
        if (!possible.isEmpty()) {
            // An empty record looks the same whether it has come or not. Only the form knows.
            const auto known = std::ranges::find_if(
                possible, [&](const SeenForm &way) { return way.stored == stored && way.agreesWith(shown); });
            SeenForm seen = known == possible.end() ? possible.first() : *known;
            // A refused commit leaves the form as unsure as none.
            const bool isUnheard =
                isWrite && m_trouble && (m_trouble != AppServer::Refuses || m_nPlace == FormDatabase::Json);
            const bool isUnclear = possible.last().records[0].isStored != seen.records[0].isStored;
            if (isTold)
                seen.takes(stored);
            seen.isUnconfirmed = seen.isUnconfirmed || (isTold && (isUnheard || isUnclear));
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
    const SavedForm::Design m_design;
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
        for (const SavedForm::Design &design : SavedForm::designs()) {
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
