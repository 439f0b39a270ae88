/*
 * Checks a table that builds cells only for the rows in sight, using a list of words that is both
 * its data and a log of what it asked. The tests change the words first and then tell the table,
 * since it asks the owner for counts, heights and cells. Cells are built or moved when the screen
 * is updated or the clock is stepped, so the checks come after that. Hooks in the owner change the
 * rows in the middle of a question or a tap.
 */
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Clock.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Bench;
using plat::Cell;
using plat::Clock;
using plat::Screen;
using plat::Table;
using plat::TextCell;

namespace {

// A list of words, 50 points each.
class Words : public plat::TableOwner
{
public:
    QStringList words;
    // Only the exceptions; a row without an entry is 50 high. Rows are named by number, so an
    // entry stays with its number when words are inserted or removed.
    QMap<int, double> heights;
    // The name under which used cells are asked for and new ones are made. One test clears it to
    // get cells that serve only once.
    QString kind = "word";
    // Counts new cells only, not used ones, which makes the reuse measurable.
    int made = 0;
    // Rows in the order of the calls. fill() clears the first list but not the second.
    QList<int> asked, tapped;
    std::function<void(Table &, int)> onCell, onTap;

    int rowCount(Table &) override { return int(words.size()); }
    double rowHeight(Table &, int row) override { return heights.value(row, 50); }
    // Takes a used cell if the table has one and makes a new one otherwise. The cast holds because
    // this owner makes nothing but text cells.
    Cell *cell(Table &table, int row) override
    {
        asked << row;
        auto *cell = static_cast<TextCell *>(table.used(kind));
        if (!cell) {
            cell = new TextCell(kind);
            ++made;
        }
        // Set for used cells too, as they still show the word of an earlier row.
        cell->label->setText(words[row]);
        // Comes after the word has been read, so that a hook may shorten the list or reload the
        // table.
        if (onCell)
            onCell(table, row);
        return cell;
    }
    void rowTapped(Table &table, int row) override
    {
        tapped << row;
        if (onTap)
            onTap(table, row);
    }
};

// Gives a null string for a row that has no cell at the moment, such as one out of sight.
QString textAt(const Table &table, int row)
{
    const auto *cell = static_cast<const TextCell *>(table.cellAt(row));
    return cell ? cell->label->text() : QString();
}

} // namespace

// Rows of which only the visible ones exist.
class tst_Table : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup() { m_pBench.reset(); }

    void onlyVisibleRowsAreBuilt();
    void cellsWithoutKindServeOnce();
    void aRowHearsOfItsTap();
    void aCellMayGoInsideItsOwnTouch_data();
    void aCellMayGoInsideItsOwnTouch();
    void rowsOfAllHeights();
    void theOwnerMayLoadMoreWhileAsked();
    void aReloadKeepsEachRowItsCell();
    void oneRowIsReloadedAlone();
    void rowsComeAndGo_data();
    void rowsComeAndGo();
    void rowsMakeRoomVisibly();
    void showsARow_data();
    void showsARow();
    void aShortTableTakesDragsToo();

private:
    void fill(int count);

    std::unique_ptr<Bench> m_pBench;
    Words m_words;
    Table *m_pTable = nullptr; // 300 x 400: 8 rows
};

void tst_Table::init()
{
    m_pBench = std::make_unique<Bench>();
    m_words = {};
    m_pTable = m_pBench->screen().add<Table>(QRectF(0, 0, 300, 400));
    fill(10000);
}

// Replaces the words by their own numbers, so a text tells which row it came from. The update
// builds the first cells, and clearing the log leaves only what the test itself causes.
void tst_Table::fill(int count)
{
    m_words.words.clear();
    for (int i = 0; i < count; ++i)
        m_words.words << QString::number(i);
    m_pTable->setOwner(&m_words);
    Screen::update();
    m_words.asked.clear();
}

void tst_Table::onlyVisibleRowsAreBuilt()
{
    QCOMPARE(m_words.made, 8);
    QCOMPARE(m_pTable->visibleRows(), QList<int>({0, 1, 2, 3, 4, 5, 6, 7}));
    QCOMPARE(m_pTable->content(), QSizeF(300, 500000));

    // Row 0 is still half visible and row 8 comes in, so nine rows are in sight and only the new
    // one is asked for.
    m_pTable->setOffset({0, 25});
    Screen::update();
    QCOMPARE(m_words.asked, QList<int>({8}));
    // Each step goes 3.4 rows on. At most nine rows are in sight at once, so ten cells must do for
    // a hundred rows.
    for (double y = 25; y < 5000; y += 170) {
        m_pTable->setOffset({0, y});
        Screen::update();
    }
    QVERIFY2(m_words.made <= 10, qPrintable(QString::number(m_words.made)));
    // A far jump builds nothing in between: 400000 / 50 = 8000 is the first row, and row 8003 lies
    // at 8003 * 50 = 400150.
    m_pTable->setOffset({0, 400000});
    Screen::update();
    QCOMPARE(m_pTable->visibleRows().first(), 8000);
    QCOMPARE(textAt(*m_pTable, 8003), "8003");
    QCOMPARE(m_pTable->cellAt(8003)->frame(), QRectF(0, 400150, 300, 50));
    QVERIFY(!m_pTable->cellAt(0));
}

void tst_Table::cellsWithoutKindServeOnce()
{
    m_words.kind.clear();
    m_pTable->reload();
    Screen::update();
    // Becomes null when the cell is deleted, which is how the test sees that it was not kept for
    // reuse.
    const QPointer<Cell> first = m_pTable->cellAt(0);
    m_words.made = 0;
    m_pTable->setOffset({0, 100});
    Screen::update();
    QVERIFY(!first);
    // Going 100 points on drops rows 0 and 1 and brings rows 8 and 9, each with a new cell.
    QCOMPARE(m_words.made, 2);
}

void tst_Table::aRowHearsOfItsTap()
{
    // 120 / 50 = 2.4, so this is row 2.
    m_pBench->tap(m_pTable, {100, 120});
    QCOMPARE(m_words.tapped, QList<int>({2}));
    m_pBench->drag(m_pTable, {0, -100});
    Clock::step(5);
    QCOMPARE(m_words.tapped.size(), 1);

    // Overriding the touch methods, even with empty bodies, makes this view take the touch, so the
    // row below hears of no tap.
    class Box : public plat::View
    {
        void touchBegan(const plat::Fingers &) override {}
        void touchEnded(const plat::Fingers &) override {}
    };
    // Not the first one, which may be partly hidden at the offset the drag left behind.
    const int row = m_pTable->visibleRows()[2];
    auto *box = m_pTable->cellAt(row)->content->add<Box>();
    box->setFrame({0, 0, 50, 50});
    m_pBench->tap(box); // the box takes the touch
    QCOMPARE(m_words.tapped.size(), 1);
    m_pBench->tap(m_pTable->cellAt(row));
    QCOMPARE(m_words.tapped.last(), row);
}

void tst_Table::aCellMayGoInsideItsOwnTouch_data()
{
    QTest::addColumn<int>("way");
    QTest::newRow("its row is removed") << 0;
    QTest::newRow("its row is removed visibly") << 1;
    QTest::newRow("all is loaded anew") << 2;
    QTest::newRow("the cell itself is removed") << 3;
    QTest::newRow("the whole table goes") << 4;
}

void tst_Table::aCellMayGoInsideItsOwnTouch()
{
    QFETCH(int, way);
    // Runs while the tapped cell is still handling its touch, and each way takes that cell or its
    // surroundings away under it.
    m_words.onTap = [way, this](Table &table, int row) {
        if (way <= 1) {
            m_words.words.removeAt(row);
            table.rowRemoved(row, way == 1);
        } else if (way == 2) {
            m_words.words = QStringList{"new"};
            table.reload();
        } else if (way == 3) {
            // Only the view goes here; the word and its row stay.
            table.cellAt(row)->remove();
        } else {
            table.remove();
        }
    };
    m_pBench->tap(m_pTable, {100, 120});
    Clock::step(1);
    QCOMPARE(m_words.tapped, QList<int>({2}));
    // Word "3" has moved up to row 2. After the last way nothing is asked of m_pTable any more, as
    // the table itself was removed.
    if (way <= 1)
        QCOMPARE(textAt(*m_pTable, 2), "3");
    else if (way == 2)
        QCOMPARE(m_pTable->visibleRows(), QList<int>({0}));
    else if (way == 3)
        m_pTable->relayout();
    // The relayout makes the table notice the missing cell, and the update fills the gap with a
    // new one.
    if (way == 3) {
        Screen::update();
        QCOMPARE(textAt(*m_pTable, 2), "2"); // the row is still there
    }
}

void tst_Table::rowsOfAllHeights()
{
    // Row 0 reaches from 0 to 120. Rows 1 and 2 take no room, as a negative height counts as none,
    // so row 3 reaches from 120 to 150 and row 4 begins there.
    m_words.heights = {{0, 120}, {1, 0}, {2, -5}, {3, 30}};
    m_pTable->reload();
    Screen::update();
    QCOMPARE(m_pTable->rowAt({10, 119}), 0);
    // A row owns its upper edge but not its lower one, and rows without height are never found.
    QCOMPARE(m_pTable->rowAt({10, 120}), 3);
    QCOMPARE(m_pTable->cellAt(4)->frame().top(), 150.);
    QCOMPARE(m_pTable->rowAt({10, -1}), -1);
    // The heights are still set, so the two rows end at 120 + 0 and 150 lies below the last one.
    fill(2);
    QCOMPARE(m_pTable->rowAt({10, 150}), -1);
    m_words.words.clear();
    m_pTable->reload();
    Screen::update();
    QVERIFY(m_pTable->visibleRows().isEmpty());
    QCOMPARE(m_pTable->rowAt({10, 10}), -1);
}

void tst_Table::theOwnerMayLoadMoreWhileAsked()
{
    fill(8);
    // Row 7 is the last of 8, so it brings 8 more words and a jump to row 15. That one brings the
    // count to 24 and jumps to row 23, where the limit of 20 ends it. Each reload happens while
    // the table is still waiting for the cell it asked for.
    m_words.onCell = [&](Table &table, int row) {
        if (row != m_words.words.size() - 1 || row > 20)
            return;
        for (int i = 0; i < 8; ++i)
            m_words.words << "more";
        table.reload();
        table.showRow(int(m_words.words.size()) - 1, Table::Bottom, false);
    };
    m_pTable->reload();
    Clock::step(0.2);
    QCOMPARE(m_words.words.size(), 24);
    QCOMPARE(m_pTable->visibleRows().last(), 23);

    // Asking for a cell can take rows away: those are not asked for.
    m_pTable->setOffset({});
    m_words.onCell = [&](Table &table, int row) {
        if (row == 2) {
            // Rows 3 to 7 were in sight when the asking began. Asking for them now would read past
            // the end of the words.
            m_words.words.resize(3);
            table.reload();
        }
    };
    m_pTable->reload();
    Clock::step(0.2);
    QCOMPARE(m_pTable->visibleRows(), QList<int>({0, 1, 2}));
}

void tst_Table::aReloadKeepsEachRowItsCell()
{
    const Cell *third = m_pTable->cellAt(3);
    m_words.words[3] = "other";
    m_pTable->reload();
    Screen::update();
    // The same object stays with its row, though the owner was asked again and set the new text.
    // Nothing is built in addition to the first eight cells.
    QCOMPARE(m_pTable->cellAt(3), third);
    QCOMPARE(textAt(*m_pTable, 3), "other");
    QCOMPARE(m_words.made, 8);
}

void tst_Table::oneRowIsReloadedAlone()
{
    // Row 2 grows from 50 to 90. Everything below it moves by 40 without being asked for again:
    // row 3 from 150 to 190, and the whole content from 500000 to 500040.
    m_words.heights[2] = 90;
    m_words.words[2] = "two";
    plat::withoutAnimation([&] { m_pTable->reloadRow(2); });
    Screen::update();
    QCOMPARE(m_words.asked, QList<int>({2}));
    QCOMPARE(textAt(*m_pTable, 2), "two");
    QCOMPARE(m_pTable->cellAt(3)->frame(), QRectF(0, 190, 300, 50));
    QCOMPARE(m_pTable->content().height(), 500040.);
}

void tst_Table::rowsComeAndGo_data()
{
    QTest::addColumn<bool>("animated");
    QTest::newRow("at once") << false;
    QTest::newRow("visibly") << true;
}

void tst_Table::rowsComeAndGo()
{
    QFETCH(bool, animated);
    // Few enough that the seven rows at the end, 350 points, are all in sight and can be compared.
    fill(5);
    // An opened branch of a tree: several rows in one event.
    for (int i = 0; i < 3; ++i) {
        m_words.words.insert(2 + i, "inner");
        // Told after each single word, so that the count of words fits what the table was told.
        // The numbers count the rows added just before, and no update comes in between.
        m_pTable->rowAdded(2 + i, animated);
    }
    m_words.words.removeAt(0);
    m_pTable->rowRemoved(0, animated);
    Clock::step(1);
    QStringList texts;
    for (const int row : m_pTable->visibleRows())
        texts << textAt(*m_pTable, row);
    QCOMPARE(texts, QStringList({"1", "inner", "inner", "inner", "2", "3", "4"}));
    // Compares what is shown, not only the final frames, so a movement left unfinished would be
    // noticed.
    for (int row = 0; row < 7; ++row)
        QCOMPARE(m_pTable->cellAt(row)->shown().frame(), QRectF(0, 50 * row, 300, 50));
}

void tst_Table::rowsMakeRoomVisibly()
{
    // Row 7 becomes row 8 and moves from 350 to 400, just below the edge. Its cell must live on
    // until it has left, even through the relayout.
    const QPointer<Cell> lowest = m_pTable->cellAt(7);
    m_words.words.insert(1, "new");
    m_pTable->rowAdded(1, true);
    m_pTable->reloadRow(0); // as a tree does for its open branch
    Screen::update();
    Clock::step(0.15);
    // Row 2 was row 1 and goes from 50 to 100, so half of the way is 75. The new row is still
    // fading in, and reloading row 0 in the same event has not cut this short.
    const double top = m_pTable->cellAt(2)->shown().frame().top();
    QVERIFY2(qAbs(top - 75) < 5, qPrintable(QString::number(top)));
    QVERIFY(m_pTable->cellAt(1)->shown().alpha < 0.9);
    QCOMPARE(m_pTable->cellAt(0)->shown().frame().top(), 0);
    m_pTable->relayout();
    Screen::update();
    QCOMPARE(m_pTable->cellAt(8), lowest); // still on its way out

    Clock::step(1);
    m_words.words.removeAt(1);
    m_pTable->rowRemoved(1, true);
    Screen::update();
    Clock::step(0.15);
    // The row below moves up from 400 to 350, and half of that way is 375.
    const double last = m_pTable->cellAt(7)->shown().frame().top(); // comes from below the edge
    QVERIFY2(qAbs(last - 375) < 5, qPrintable(QString::number(last)));
    Clock::step(1);
    // The cells that left are gone from the table too, not just out of sight.
    QCOMPARE(m_pTable->views().size(), 8u);
}

void tst_Table::showsARow_data()
{
    QTest::addColumn<int>("row");
    QTest::addColumn<int>("place");
    QTest::addColumn<double>("offset");
    QTest::newRow("at the top") << 100 << int(Table::Top) << 5000.;
    // The middle of row 100 is 5025, and 200 less puts it in the middle of the view. At the bottom
    // it is the lower edge that counts: 5050 - 400 = 4650.
    QTest::newRow("in the middle") << 100 << int(Table::Middle) << 4825.;
    QTest::newRow("at the bottom") << 100 << int(Table::Bottom) << 4650.;
    // Row 9999 begins at 499950, but the last offset is 500000 - 400 = 499600, so it cannot come
    // to the top.
    QTest::newRow("one near the end") << 9999 << int(Table::Top) << 499600.;
    QTest::newRow("one that does not exist") << 10000 << int(Table::Top) << 0.;
}

void tst_Table::showsARow()
{
    QFETCH(int, row);
    QFETCH(int, place);
    QFETCH(double, offset);
    m_pTable->showRow(row, Table::Place(place), false);
    QCOMPARE(m_pTable->offset().y(), offset);
    m_pTable->setOffset({});
    m_pTable->reload();
    // The reload has not been carried out yet, so the wish must outlast the update and give the
    // same offset as before.
    m_pTable->showRow(row, Table::Place(place), false); // once the rows are known
    Screen::update();
    QCOMPARE(m_pTable->offset().y(), offset);
    QCOMPARE(bool(m_pTable->cellAt(row)), row < 10000);
}

void tst_Table::aShortTableTakesDragsToo()
{
    auto *form = m_pBench->screen().add<plat::ScrollView>(QRectF(0, 0, 300, 800));
    form->setContent({300, 2000});
    // Moves the table from the screen into the form, which has 2000 - 800 = 1200 points to scroll
    // and could use the drag itself.
    form->insert(m_pTable);
    fill(2);
    m_pBench->drag(m_pTable, {0, -100});
    // Two rows fill 100 of 400 points, so there is nothing to scroll. The table gives way to the
    // pull all the same and does not leave the drag to the form.
    QVERIFY(m_pTable->offset().y() > 0);
    QCOMPARE(form->offset(), QPointF());
}

static const TestCase s_case = testCase<tst_Table>();

#include "tst_Table.moc"
