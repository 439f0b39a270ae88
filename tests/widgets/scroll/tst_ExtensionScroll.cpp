/*
 * Checks the extension scroll, which repeats a card of widgets in a table, sideways, in a wrap
 * panel or in a strip. Cards describes the form, CardsForm opens it and fills one text into each
 * row, and the tests then compare places, heights and pixels. The sizes are round on purpose: a
 * card is 100 by 50 and the scroll starts at (10, 20), so an expected place can be worked out from
 * the row. The form reports its growth and its pulling to a Host, which only writes them down.
 */
#include "engine/document/VudirERer.h"
#include "engine/roles/KeyboardField.h"
#include "samples/widgets/Decorations.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Layout.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/view/TableLayout.h"
#include "widgets/shape/ShapeClasses.h"

#include <QBuffer>
#include <QTest>

namespace {

using Option = sample::ScrollAttrib::Option;

// Four lines of text, which do not fit into the 34 points of the text widget, so a text that sizes
// itself has to grow.
const QString LongText = QStringLiteral("one\ntwo\nthree\nfour");

// Describes cards of 100 by 50 points in two visible lines, and a widget that follows their height.
struct Cards
{
    // There are 4 lines of which 2 are visible, so the scroll is 100 high and ends at 120. BELOW
    // starts at 130 and keeps that distance of 10 when the scroll changes its height.
    explicit Cards(unsigned options = 0, int itemsInLine = 3)
    {
        scroll.attrib.options = options;
        scroll.attrib.allRows = 4;
        scroll.attrib.visibleRows = 2;
        scroll.attrib.itemsInLine = scroll.attrib.visibleItems = itemsInLine;
        scroll.attrib.readOnly = text.attrib.readOnly = true;
        scroll.attrib.boundsStatus = {std::make_shared<sample::BoundsStatus>("BELOW", sample::BoundsStatus::MoveDown)};
        scroll.bind(text);
        form.add<sample::Input>("BELOW", {10, 130, 100, 30});
    }

    // The text takes the room that it needs, and an oval in the card gives way.
    void addFollower(const QRect &rect, sample::BoundsStatus::Change change)
    {
        // The text grows in the direction in which the oval gives way: downwards over several
        // lines for MoveDown, otherwise to the right in a single line.
        text.attrib.autoSize = true;
        text.attrib.multiline = change == sample::BoundsStatus::MoveDown;
        text.attrib.boundsStatus = {std::make_shared<sample::BoundsStatus>("DOT", change)};
        scroll.bind(form.add<sample::Oval>("DOT", rect));
    }

    sample::Form form{"Cards"};
    sample::ExtensionScroll &scroll = form.add<sample::ExtensionScroll>("CARDS", {10, 20, 100, 50});
    sample::Input &text = form.add<sample::Input>("TEXT", {10, 20, 80, 34});
};

class CardsForm : public TestForm
{
public:
    CardsForm(sample::Form form, const QStringList &texts) : TestForm(std::move(form))
    {
        // The host has to be in place before the form is opened, so that it also hears of the
        // growth during the opening.
        document->setUIViewController(&host);
        open();
        fill(texts);
    }
    // The host is a member and goes before the document of the base class, which therefore gets
    // its former screen back.
    ~CardsForm() { document->setUIViewController(&screen); }

    ExtensionScroll &cards() const { return *find<ExtensionScroll>("CARDS"); }
    RowItem *item(int row) const { return cards().layout()->shownItem(row); }
    // The layout and the scroll view are different bases of one object, so the cast has to be
    // dynamic. It works for all arrangements, whereas table is only for those with a TableLayout.
    plat::ScrollView &view() const { return *dynamic_cast<plat::ScrollView *>(cards().layout()); }
    plat::Table &table() const { return static_cast<TableLayout &>(view()).table(); }
    plat::View *cell(const QString &name, int row) const { return cards().findAtom(name, row)->getOwnView(); }
    // The rectangle of the item within the scroll, so the first card is at (0, 0) wherever the
    // scroll stands in the form.
    QRectF place(int row) const { return {item(row)->map({0, 0}, cards().getAtomView()), item(row)->bounds().size()}; }
    double height() const { return cards().getAtomView()->frame().height(); }
    double followerTop() const { return find<CAtom>("BELOW")->getAtomView()->frame().top(); }

    // Replaces all rows. An empty list leaves the scroll without content.
    void fill(const QStringList &texts)
    {
        cards().clearContent(true, false);
        for (int row = 0; row < texts.size(); ++row) {
            cards().addScrollRow(row);
            cards().setContentString(texts[row], "TEXT", row);
        }
        bench.step(0.1);
    }

    struct Host : TestScreen
    {
        double contentHeight() const override { return grown; }
        void setContentHeight(double height) override { grown = height; }
        // Adds up the pulls, so a test sets pulled to 0 before it looks at another drag.
        void setScrollViewOffset(double height) override { pulled += height; }

        double grown = 0, pulled = 0;
    } host;
};

// A picture in one colour, as the bytes of a PNG file. The buffer need not be opened, since the
// saving does that.
sample::Picture plain(const QColor &colour)
{
    QImage image(4, 4, QImage::Format_RGB32);
    image.fill(colour);
    QBuffer file;
    image.save(&file, "PNG");
    return {.data = file.data()};
}

} // namespace

// The four arrangements of the extension scroll.
class tst_ExtensionScroll : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void lines_data();
    void lines();
    void importFillsAllLines();
    void columnsAsListed();
    void sideways_data();
    void sideways();
    void barsFlash();
    void selection_data();
    void selection();
    void rowClick_data();
    void rowClick();
    void animationOfATouchedRow();
    void handlerClosesTheForm();
    void rowHeights();
    void textsMoveTheirFollowers();
    void textsMoveALine();
    void growingTable();
    void typedTextKeepsItsRow();
    void wrapPanel_data();
    void wrapPanel();
    void measuredWidths();
    void strip();
    void drags();
    void nextBehindTheLastItem_data();
    void nextBehindTheLastItem();
};

void tst_ExtensionScroll::initTestCase()
{
    registerInputClasses();
    registerScrollClasses();
    registerShapeClasses();
}

void tst_ExtensionScroll::lines_data()
{
    QTest::addColumn<bool>("readOnly");
    QTest::addColumn<int>("itemsInLine");
    QTest::addColumn<int>("filled");
    QTest::addColumn<int>("lines");
    // 5 items with 3 in a line fill one line and begin a second.
    QTest::newRow("read-only: those of the built items") << true << 3 << 5 << 2;
    QTest::newRow("read-only and empty") << true << 3 << 0 << 0;
    // Here the 4 lines of the design count, however few rows are filled.
    QTest::newRow("editable: all rows") << false << 3 << 5 << 4;
    QTest::newRow("no items in a line") << false << 0 << 0 << 0;
    QTest::newRow("an absurd number of them") << false << 5000 << 0 << 0;
}

void tst_ExtensionScroll::lines()
{
    QFETCH(bool, readOnly);
    QFETCH(int, itemsInLine);
    QFETCH(int, filled);
    QFETCH(int, lines);
    Cards cards(0, itemsInLine);
    cards.scroll.attrib.readOnly = readOnly;
    CardsForm form(std::move(cards.form), QStringList(filled, "a"));
    QCOMPARE(form.table().content().height(), lines * 50);
    if (filled == 0)
        return;
    // Row 4 is the second item of the second line, because 4 = 1 * 3 + 1.
    QCOMPARE(form.place(4), QRectF(100, 50, 100, 50));
    QVERIFY(!form.cell("TEXT", 4)->isHidden());
    // Row 5 is the empty place beside it. A read-only scroll hides it until it gets a text, an
    // editable one shows it for typing.
    QCOMPARE(form.cell("TEXT", 5)->isHidden(), readOnly);
    form.cards().setContentString("b", "TEXT", 5);
    form.bench.step();
    QVERIFY(!form.cell("TEXT", 5)->isHidden());
}

void tst_ExtensionScroll::importFillsAllLines()
{
    CardsForm form(Cards().form, {});
    QVERIFY(form.cards().setExcelValue(QList<QStringList>(20, {"a"}), 0, false));
    // 20 records are offered, but 4 lines of 3 items have room for 12 only.
    QCOMPARE(form.cards().builtContent(), 12);
}

void tst_ExtensionScroll::columnsAsListed()
{
    Cards cards;
    // The oval is added to the form before the note but bound after it. The binding decides the
    // number of the column, and the scroll's own name is no column.
    auto &dot = cards.form.add<sample::Oval>("DOT", {90, 20, 20, 20});
    auto &note = cards.form.add<sample::Input>("NOTE", {10, 50, 80, 20});
    cards.scroll.bind(note);
    cards.scroll.bind(dot);
    CardsForm form(std::move(cards.form), {});
    QCOMPARE(form.cards().findColumn("NOTE"), 1);
    QCOMPARE(form.cards().findColumn("DOT"), 2);
    QCOMPARE(form.cards().findColumn("CARDS"), -1);
}

void tst_ExtensionScroll::sideways_data()
{
    QTest::addColumn<int>("left");
    QTest::addColumn<int>("filled");
    QTest::addColumn<double>("width");
    QTest::newRow("all items of a line") << 10 << 5 << 400.0;
    // The scroll goes from 380 to 580 in a form 480 wide. The 100 points outside are added to the
    // content, so that the last item can be scrolled into sight.
    QTest::newRow("and what sticks out of the form") << 380 << 5 << 500.0;
    QTest::newRow("a single line: its items, and room for one more") << 10 << 2 << 300.0;
}

void tst_ExtensionScroll::sideways()
{
    QFETCH(int, left);
    QFETCH(int, filled);
    QFETCH(double, width);
    Cards cards(0, 4);
    cards.form.frame.size.setWidth(480);
    cards.scroll.attrib.visibleItems = 2;
    cards.scroll.rect.moveLeft(left);
    CardsForm form(std::move(cards.form), QStringList(filled, "a"));
    // Two visible items of 100 and two visible lines of 50.
    QCOMPARE(form.view().frame().size(), QSizeF(200, 100));
    QCOMPARE(form.view().content().width(), width);
}

void tst_ExtensionScroll::barsFlash()
{
    Cards cards(Option::ShowsBar);
    cards.scroll.attrib.allRows = 2;
    CardsForm form(std::move(cards.form), QStringList(9, "a"));
    // The table ends at 310, so this point is 4 points inside its right edge.
    const auto edge = [&form] { return form.bench.pixel(306, 30); }; // where the table's bar stands
    const QColor atFirst = edge();
    form.bench.step(2);
    // Only a change is asked for: the bar is there at one of the two moments and not at the other.
    QVERIFY(edge() != atFirst);
}

void tst_ExtensionScroll::selection_data()
{
    QTest::addColumn<unsigned>("options");
    QTest::addColumn<bool>("hasPicture");
    QTest::newRow("table") << 0u << true;
    QTest::newRow("table without a picture for it") << 0u << false;
    QTest::newRow("wrap panel") << unsigned(Option::Wraps) << true;
    QTest::newRow("strip") << unsigned(Option::Horizontal) << true;
}

void tst_ExtensionScroll::selection()
{
    QFETCH(unsigned, options);
    QFETCH(bool, hasPicture);
    Cards cards(options);
    cards.form.versions["__ExtensionScrollAttrib"] = 100;
    cards.scroll.attrib.uncheckImageKey = cards.form.gdi.add(plain(Qt::red));
    if (hasPicture)
        cards.scroll.attrib.checkImageKey = cards.form.gdi.add(plain(Qt::blue));
    cards.scroll.attrib.displayType = 1; // stretched
    CardsForm form(std::move(cards.form), {"a", "b", "c"});
    // The second tap shows that the first row gives its selection back, as only one item may be
    // blue.
    for (const int row : {1, 2}) {
        // The text covers the card only up to (80, 34), so this tap meets no widget of the card.
        form.bench.tap(form.item(row), {95, 45});
        form.bench.step(0.5);
        QCOMPARE(form.cards().getSelectedIndex(), row);
        // The point lies at (95, 45) of each card, where the text does not hide the picture.
        // Without a picture for the selection the row is still selected, but keeps the red one.
        for (int each = 0; each < 3; ++each)
            QCOMPARE(form.bench.pixel(105 + 100 * each, 65), each == row && hasPicture ? Qt::blue : Qt::red);
    }
}

void tst_ExtensionScroll::rowClick_data()
{
    QTest::addColumn<QString>("widget");
    QTest::addColumn<QString>("log");
    QTest::newRow("beside its widgets: in the scroll's name") << ""
                                                              << "4CARDS ";
    QTest::newRow("beside an oval: in its name") << "Beside"
                                                 << "4DOT ";
    QTest::newRow("on an oval: once") << "Oval"
                                      << "4DOT ";
    QTest::newRow("other widgets tell the scroll by themselves") << "Square"
                                                                 << "4DOT ";
}

void tst_ExtensionScroll::rowClick()
{
    QFETCH(QString, widget);
    QFETCH(QString, log);
    Cards cards(Option::MarksSelectedRow);
    cards.scroll.attrib.backColor = sample::argb(0, 255, 0);
    // The oval starts at 30 within the card, so the tap at a height of 10 misses it. The two
    // further down start at 0 and are hit in the middle.
    if (widget == "Beside") // an oval takes the taps beside it too
        cards.scroll.bind(cards.form.add<sample::Oval>("DOT", {90, 50, 20, 20}));
    else if (widget == "Oval")
        cards.scroll.bind(cards.form.add<sample::Oval>("DOT", {90, 20, 20, 20}));
    else if (widget == "Square")
        cards.scroll.bind(cards.form.add<sample::Square>("DOT", {90, 20, 20, 20}));
    // The log holds every click, so a click that is told twice would show as a doubled entry.
    cards.form.script.text = R"(var log = ""; on CARDS.click(row, name) { log = log & row & name & " "; })";
    CardsForm form(std::move(cards.form), QStringList(6, "a"));
    form.bench.tap(form.item(4), {90, 10});
    form.bench.step(0.5);
    QCOMPARE(form.value("log"), log);
    // This point belongs to row 3, the left neighbour of the tapped row 4, and the next one to the
    // line above.
    QCOMPARE(form.bench.pixel(105, 115), Qt::green); // the whole line of the item
    QVERIFY(form.bench.pixel(105, 65) != Qt::green);
}

void tst_ExtensionScroll::animationOfATouchedRow()
{
    Cards cards;
    cards.scroll.bind(cards.form.add<sample::Square>("DOT", {90, 20, 20, 20}));
    sample::Animation turn = sample::rotate(90);
    turn.target = turn.triggerWidget = "DOT";
    cards.form.animations.push_back(turn);
    CardsForm form(std::move(cards.form), QStringList(6, "a"));
    const auto isTurned = [&](int row) { return form.cell("DOT", row)->shown().pose.turnZ != 0; };
    // The tap is on the right row but below the text and the square, so it must not start what the
    // square triggers.
    form.bench.tap(form.item(4), {20, 40}); // beside the widget
    form.bench.step(2);
    QVERIFY(!isTurned(4));
    form.bench.tap(form.item(4), {90, 10});
    form.bench.step(2);
    QVERIFY(isTurned(4) && !isTurned(3));
    // Items are used again for other rows. The turn belongs to row 4 and must not go along to row
    // 5.
    form.item(4)->setRowIndex(5); // as when it is scrolled
    QVERIFY(!isTurned(5));
}

void tst_ExtensionScroll::handlerClosesTheForm()
{
    Cards cards(Option::MarksSelectedRow | Option::Wraps);
    cards.form.script.text = "on CARDS.click(row, name) { form.233(); }";
    // This is a TestForm because the destructor of CardsForm needs the document, which is gone at
    // the end here.
    TestForm form(std::move(cards.form));
    form.open();
    auto *scroll = form.find<ExtensionScroll>("CARDS");
    scroll->setContentString("a", "TEXT", 0);
    form.bench.step();
    // The document is destroyed while the click is still being handled. Neither the scroll nor its
    // layout may be used after the handler returns, and the pointer above is invalid from then on.
    form.screen.onClose = [&] { form.document.reset(); };
    form.bench.tap(scroll->layout()->shownItem(0), {95, 45});
    form.bench.step(0.5);
    QCOMPARE(form.screen.closed, 1);
}

void tst_ExtensionScroll::rowHeights()
{
    Cards cards;
    cards.addFollower({10, 54, 10, 10}, sample::BoundsStatus::MoveDown);
    CardsForm form(std::move(cards.form), {});
    ExtensionScroll &scroll = form.cards();
    scroll.setMaxHeight(40, 4, 0, false);
    scroll.setMaxHeight(60, 4, 1, false);
    QCOMPARE(scroll.lineHeight(1), 60);
    scroll.setMaxHeight(30, 4, 1, false);
    // The 30 replaces the 60 of the same row and column, so the 40 of column 0 is now the largest.
    QCOMPARE(scroll.lineHeight(1), 40);
    scroll.setMaxHeight(20, 3, 0, true);
    scroll.setMaxHeight(0, 5, 0, true); // a shorter text beside it takes no room away
    // The addition of 20 gives 50 + 20 = 70, which is more than 40. The 0 of row 5 does not undo
    // it.
    QCOMPARE(scroll.lineHeight(1), 70);
    QCOMPARE(scroll.lineHeight(0), 50);
}

void tst_ExtensionScroll::textsMoveTheirFollowers()
{
    Cards cards(0, 1);
    cards.addFollower({10, 54, 10, 10}, sample::BoundsStatus::MoveDown);
    CardsForm form(std::move(cards.form), QStringList(LongText) + QStringList(9, "a"));
    // How much the long text has grown beyond its designed height. The oval and the card have to
    // follow by the same amount.
    const double growth = form.cell("TEXT", 0)->frame().height() - 34;
    QVERIFY(growth > 20);
    for (const double offset : {300, 0}) { // the items serve for other rows, and come back
        form.table().setOffset({0, offset});
        form.bench.step(0.1);
        for (const RowItem *item : form.cards().layout()->shownItems()) {
            // Only row 0 has the long text. An item that showed it before must get back to 50 when
            // it serves for another row.
            const double more = item->rowIndex() == 0 ? growth : 0;
            QCOMPARE(item->frame().height(), 50 + more);
            QCOMPARE(form.cell("DOT", item->rowIndex())->frame().top(), 34 + more);
        }
    }
    form.cards().setContentString("a", "TEXT", 0);
    form.bench.step(0.1);
    // The room is given back with the short text: the next row moves up and the oval returns to
    // its designed place.
    QCOMPARE(form.place(1).top(), 50);
    QCOMPARE(form.cell("DOT", 0)->frame().top(), 34);
}

void tst_ExtensionScroll::textsMoveALine()
{
    Cards cards(0, 1);
    cards.addFollower({10, 54, 10, 10}, sample::BoundsStatus::MoveDown);
    cards.text.attrib.boundsStatus.push_back(
        std::make_shared<sample::BoundsStatus>("LINE", sample::BoundsStatus::MoveDown));
    // The line has no height, so its view has to make room for the pen, which is 3 wide. Otherwise
    // nothing would be seen of it.
    auto &line = cards.form.add<sample::VHLine>("LINE", {10, 66, 80, 0});
    line.attrib.penKey = cards.form.gdi.add(sample::Pen{sample::argb(0, 0, 255), 0, 3});
    cards.scroll.bind(line);
    CardsForm form(std::move(cards.form), {LongText});
    const plat::View *stroke = form.cell("LINE", 0);
    // In the design the line is 46 below the top of the card, and the text grows by more than 20.
    QVERIFY(stroke->frame().top() > 46 + 20);
    // Mapped to no view, the point is in the coordinates of the screen, which pixel expects.
    const QPointF middle = stroke->map(stroke->bounds().center(), nullptr);
    QCOMPARE(form.bench.pixel(middle.x(), middle.y()), QColor(Qt::blue));
}

void tst_ExtensionScroll::growingTable()
{
    Cards cards(Option::Grows, 2);
    cards.text.attrib.autoSize = cards.text.attrib.multiline = true;
    CardsForm form(std::move(cards.form), {"a", LongText, "c", "d", "e"});
    form.cards().setFillQueryMode(); // while rows are being added the unused ones stay
    form.bench.step(0.1);
    // Five items with 2 in a line make 3 lines, or 150, and the long text in row 1 makes the first
    // line higher.
    const double height = 150 + form.cell("TEXT", 1)->frame().height() - 34;
    QVERIFY(height > 170);
    for (int pass = 0; pass < 2; ++pass) {
        QCOMPARE(form.height(), height);
        QCOMPARE(form.place(4).bottom(), height);
        // The sixth place is empty and belongs to no row, though it lies inside the last line.
        QVERIFY(form.item(5)->isHidden());
        QCOMPARE(form.followerTop(), 30 + height);
        // The form grows by what goes beyond the designed 100 of the two visible lines.
        QCOMPARE(form.host.grown, height - 100);
        form.cards().initControl(); // moves nothing a second time
        form.bench.step(0.1);
    }
    form.fill({});
    // Without any rows one line remains, and the widget below moves up to 20 + 50 + 10 = 80.
    QCOMPARE(form.height(), 50);
    QCOMPARE(form.followerTop(), 80);
}

void tst_ExtensionScroll::typedTextKeepsItsRow()
{
    Cards cards(Option::Grows, 2);
    cards.scroll.attrib.readOnly = cards.text.attrib.readOnly = false;
    CardsForm form(std::move(cards.form), {"a"});
    // Makes two empty rows behind the first, so that the typing goes to a row which the reload
    // would drop if it counted as empty.
    form.cards().rows().insert(1, 2);
    form.item(1)->setRowIndex(1);
    form.bench.step();
    form.bench.tap(form.cell("TEXT", 1));
    form.bench.step(0.5);
    form.bench.type("b");
    // The text field is still being edited here. Its text has to reach the row before the empty
    // rows are looked for, or "b" would be lost with the row.
    form.cards().layout()->reload(); // drops the empty rows at the end
    form.bench.step(0.1);
    QCOMPARE(form.cards().getData(1, "TEXT", false), "b");
}

void tst_ExtensionScroll::wrapPanel_data()
{
    QTest::addColumn<int>("align");
    QTest::addColumn<double>("left");
    QTest::newRow("left") << 16 << 0.0;
    QTest::newRow("centre") << 32 << 100.0;
    QTest::newRow("right") << 64 << 200.0;
}

void tst_ExtensionScroll::wrapPanel()
{
    QFETCH(int, align);
    QFETCH(double, left);
    // With both options set, the scroll is a wrap panel and not a strip.
    Cards cards(Option::Wraps | Option::Horizontal);
    cards.scroll.attrib.contentAlign = align;
    CardsForm form(std::move(cards.form), {"a", "", "c", "d", "e", "f", "g"});
    QCOMPARE(form.cards().layout()->shownItems().size(), 7); // the empty one between them too
    // Row 6 is alone in the third line, so 300 - 100 = 200 points are free. They stand to its
    // right, on both sides or to its left, according to the alignment.
    QCOMPARE(form.place(6), QRectF(left, 100, 100, 50));
    QCOMPARE(form.height(), 150);
    QCOMPARE(form.followerTop(), 180);
    QCOMPARE(form.host.grown, 100);
}

void tst_ExtensionScroll::measuredWidths()
{
    const QStringList texts = {"a", "a much longer tag", QString(200, 'w')};
    // With a follower, the text pushes the oval and the card shrinks with a short text. Without
    // one, the oval keeps its place up to 100 and the card does not get narrower than that.
    for (const bool isOnlyInput : {true, false}) {
        Cards cards(Option::Wraps);
        cards.addFollower({90, 20, 20, 20}, sample::BoundsStatus::MoveRight);
        if (!isOnlyInput)
            cards.text.attrib.boundsStatus.clear();
        CardsForm form(std::move(cards.form), texts);
        QCOMPARE(form.place(0).width() < 100, isOnlyInput);
        QVERIFY(form.place(1).width() > 100);
        QCOMPARE(form.place(1).left(), form.place(0).right());
        // The longest text is cut to the full width of 3 items and has a line to itself.
        QCOMPARE(form.place(2), QRectF(0, 50, 300, 50));
        for (int row = 0; row < 3; ++row) {
            // The 20 points that the card has beside its text in the design, 100 - 80, remain at
            // every width.
            QCOMPARE(form.cell("TEXT", row)->frame().width(), form.place(row).width() - 20);
            QCOMPARE(form.cell("DOT", row)->frame().right(), isOnlyInput ? form.place(row).width() : 100);
        }
    }
}

void tst_ExtensionScroll::strip()
{
    CardsForm form(Cards(Option::Horizontal).form, QStringList(10, "a"));
    QCOMPARE(form.view().content().width(), 1000);
    form.cards().moveNextPageScrollPosition();
    form.bench.step(0.5);
    // A page is the 3 visible items, so the first step leads from 0 to 3.
    QCOMPARE(form.cards().layout()->visibleLines(), QList<int>({3, 4, 5}));
    // The view is 300 wide, so the end is at 1000 - 300 = 700. The last 10 points before it
    // already count as the end.
    form.view().setOffset({689, 0});
    QVERIFY(!form.cards().isMorePosition());
    form.view().setOffset({690, 0});
    QVERIFY(form.cards().isMorePosition());
}

void tst_ExtensionScroll::drags()
{
    CardsForm form(Cards().form, QStringList(12, "a"));
    form.bench.drag(&form.table(), {0, 60});
    form.bench.step(2);
    QVERIFY(form.host.pulled > 30); // at its top the form gives way
    // Event 47 belongs to the pull at the top and 48 to the one at the end. Each may be raised
    // once for a drag, however many moves it has.
    QCOMPARE(form.raisedCount(47), 1);

    form.host.pulled = 0;
    form.bench.drag(&form.table(), {0, -200});
    form.bench.step(2);
    QCOMPARE(form.host.pulled, 0); // at its end more rows may come
    QCOMPARE(form.raisedCount(48), 1);
    QCOMPARE(form.cards().scrollPageStart(), 2);
}

void tst_ExtensionScroll::nextBehindTheLastItem_data()
{
    QTest::addColumn<uint>("options");
    QTest::newRow("beside empty places of its line") << 0u;
    QTest::newRow("before rows that do not show yet") << uint(Option::Wraps);
}

void tst_ExtensionScroll::nextBehindTheLastItem()
{
    QFETCH(uint, options);
    sample::Form design("Cards");
    design.add<sample::Input>("FIRST", {10, 10, 100, 42});
    auto &scroll = design.add<sample::ExtensionScroll>("CARDS", {10, 100, 100, 50});
    scroll.attrib.options = options;
    scroll.attrib.allRows = 2;
    scroll.attrib.visibleRows = scroll.attrib.itemsInLine = scroll.attrib.visibleItems = 3;
    scroll.bind(design.add<sample::Input>("TEXT", {10, 100, 80, 34}));
    CardsForm form(std::move(design), {"a"});
    // The table has 2 lines, rows 0 to 5, so row 6 begins a third and leaves two empty places
    // beside it. In the wrap panel row 0 is the only one that shows.
    const int last = options == 0 ? 6 : 0;
    form.cards().addScrollRow(last);
    form.bench.step();
    form.bench.tap(form.cell("TEXT", last));
    form.bench.step(0.5);
    form.document->selectedAtom()->asKeyboardField()->keyboardButton(KeyboardField::MoveNextTabAtom);
    // The step must pass over the empty or hidden places and go round to the first field of the
    // form.
    QCOMPARE(form.document->selectedAtom(), form.find<CAtom>("FIRST"));
}

static const TestCase s_case = testCase<tst_ExtensionScroll>();
#include "tst_ExtensionScroll.moc"
