/*
 * Opens forms with tables, scroll views, expanding boxes, accordions and drawers, works them by
 * taps, drags and numbered actions, and checks frames, pixels and states. The helpers describe a
 * form; a test completes the description and moves it into Shown, which opens it and lets a second
 * pass. Much of the checking is about growth: a container takes the height its widgets need, and
 * widgets named in its boundsStatus move down by the same amount. Pages are numbered from 1
 * through the whole form in the order of addPage(), so a literal page number in a test depends on
 * what was added before.
 */
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/Scrolls.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/container/GridTableAttrib.h"
#include "widgets/container/TabView.h"
#include "widgets/input/InputClasses.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/picture/field/Scan.h"
#include "widgets/scroll/ScrollClasses.h"

#include <QTest>

namespace {

using Drawer = sample::SlidingViewAttrib;

// States of a drawer, as property 863 gives them; a test also writes one to move the drawer.
constexpr int closed = 1197, anchored = 1125, opened = 1198;

// An open form whose widgets are reached by name. The helpers that act on it wait a second
// afterwards, so that a movement has ended before frames are compared.
struct Shown : TestForm
{
    explicit Shown(sample::Form form, bool isBookPage = false) : TestForm(std::move(form))
    {
        // Has to come before open(), so that the form is opened under this setting.
        appSetting->setIsFolbry(isBookPage);
        open();
        bench.step(1);
    }
    CAtom &atom(const QString &name) const { return *find<CAtom>(name); }
    plat::View *view(const QString &name) const { return atom(name).getAtomView(); }
    QRectF frame(const QString &name) const { return view(name)->frame(); }
    int read(const QString &name, int id) const
    {
        VariantX value;
        atom(name).getProperty(id, {}, value);
        return value.toInt();
    }
    // Hands back the result of the action itself, not the value it may answer. A test that wants
    // to look at a container while it still moves has to call action() directly.
    ScriptResult run(const QString &name, int id)
    {
        VariantX value;
        const ScriptResult result = atom(name).action(id, {}, value);
        bench.step(1);
        return result;
    }
    void tap(plat::View *view)
    {
        bench.tap(view);
        bench.step(1);
    }
    void dragDrawer(QPointF by)
    {
        // A drawer is dragged within the screen, so the root view of the form is put there first.
        // A second drag finds it in place and must not insert it again.
        if (view("DRAWER")->parentView()->parentView() == nullptr)
            bench.screen().insert(screen.screen()->view());
        bench.drag(view("DRAWER"), by);
        bench.step(1);
    }
};

// A list with one entry: the widget of this name moves down when the owner of the list grows, and
// up again when it shrinks.
sample::Followers follower(const QString &name)
{
    return {std::make_shared<sample::BoundsStatus>(name, sample::BoundsStatus::MoveDown)};
}

// An accordion, and a button below that follows it.
sample::AccordionView &addAccordion(sample::Form &form)
{
    // The box ends at 160 and the button starts at 170; tests count on this gap of 10. The
    // reference is returned after another widget was added and is used after yet more, so add()
    // must not move earlier widgets.
    auto &box = form.add<sample::AccordionView>("BOX", {10, 10, 300, 150});
    box.attrib.tabHeight = 30;
    box.attrib.boundsStatus = follower("BELOW");
    form.add<sample::Action>("BELOW", {10, 170, 100, 40});
    return box;
}

sample::Form tableForm(unsigned flags = 0)
{
    sample::Form form("Table");
    auto &table = form.add<sample::GridTableAtom>("TABLE", {5, 5, 300, 200}).attrib;
    table.flags = flags;
    table.rowHeights = {40, 40};
    // Widths above 60000 stand for negative 16-bit numbers: 60001 - 65536 = -5535 and 65535 -
    // 65536 = -1. The list that is expected ends with this -1, without the 5 and the 6.
    table.columnWidths = {1, 60000, 60001, 65535, 5, 6};
    table.styles[7] = {2, 0, sample::argb(255, 0, 0)};
    // The first two cells hold the inputs of the same names. The third holds none, and its style
    // 99 is missing from the map on purpose.
    table.cells = {{{10, 10, 200, 40}, "NAME", 7}, {{10, 50, 200, 40}, "CITY", 7}, {{10, 100, 200, 40}, "", 99}};
    form.dataSources = {"SHOP"};
    using Field = sample::InputScndAttrib;
    // Only NAME carries LoadField: it is the key by which a record is looked up, and CITY is what
    // the record fills in.
    form.data.tie(form.add<sample::Input>("NAME"), {"GUEST", "NAME", Field::Char, 20, Field::LoadField});
    auto &city = form.add<sample::Input>("CITY");
    city.attrib.backColor = sample::argb(0, 255, 0);
    form.data.tie(city, {"GUEST", "CITY", Field::Char, 20, 0});
    // Gives CITY a value on opening, which tableFieldsAreSavedAndLoaded() later finds in the saved
    // row.
    form.script.text = R"(on open() { "CITY".value = "Ulm"; })";
    return form;
}

// The form is as wide as the screen, so that a unit is a point.
sample::Form drawerForm(int edge, int anchorSize = 150, bool hasCover = true)
{
    sample::Form form("Drawer");
    form.frame.size.setWidth(int(plat::Device().screen.width()));
    auto &drawer = form.add<sample::SlidingView>("DRAWER", {0, 0, 360, 400});
    drawer.attrib.edge = edge;
    drawer.attrib.anchorSize = anchorSize;
    drawer.attrib.hasCover = hasCover;
    // The button ends at 500, while the drawer is 400 high when open, so 100 are left to scroll.
    // Its page is number 1, which the tests use to put more widgets into the drawer.
    form.add<sample::Action>("FAR", {10, 450, 100, 50}, form.addPage(drawer, {}));
    return form;
}

// A text, a container and a photo that grow, and a button below the first two.
template <class Pane> sample::Form paneForm()
{
    sample::Form form;
    auto &pane = form.add<Pane>("PANE", {0, 0, 300, 200});
    const int page = form.addPage(pane, {});
    auto &notes = form.add<sample::Input>("NOTES", {10, 10, 200, 40}, page).attrib;
    // Together these let the height of the input follow its text.
    notes.readOnly = notes.autoSize = notes.multiline = true;
    // The text pushes both the box and the button, and the box pushes the button as well. The
    // photo is in neither list and keeps its top at 160.
    notes.boundsStatus = {follower("BOX").front(), follower("BELOW").front()};
    auto &box = form.add<sample::ExpandView>("BOX", {10, 60, 200, 52}, page);
    box.attrib.boundsStatus = follower("BELOW");
    form.addPage(box, {});
    // The second page is the body that shows when the box opens; the first one, empty, is its
    // head.
    form.add<sample::Action>("INSIDE", {0, 0, 50, 300}, form.addPage(box, {}));
    form.add<sample::Action>("BELOW", {10, 120, 100, 40}, page);
    form.add<sample::Scan>("PHOTO", {10, 160, 200, 20}, page).attrib.displayType = sample::FitWidth;
    return form;
}

} // namespace

class tst_Containers : public QObject
{
    Q_OBJECT

private slots:
    // The containers hold inputs, pictures and lists, so those classes are registered along with
    // their own.
    void initTestCase()
    {
        registerContainerClasses();
        registerInputClasses();
        registerPictureClasses();
        registerScrollClasses();
    }
    void tableDrawsAndHoldsWidgets_data();
    void tableDrawsAndHoldsWidgets();
    void hiddenTable();
    void quickLinksHideATable();
    void tableFieldsAreSavedAndLoaded();
    void scrollViewContent();
    void paneGrowsWithItsWidgets_data();
    void paneGrowsWithItsWidgets();
    void expands_data();
    void expands();
    void collapsesWhereItWasMoved();
    void expandedBodyGrowsWithItsWidgets();
    void accordion();
    void accordionShowsWhatIsEdited();
    void accordionGrowsWithItsWidgets();
    void accordionFollowsWhatScriptsShowAndMove();
    void listsOnPagesThatOpen();
    void drawerSnaps_data();
    void drawerSnaps();
    void topDrawerLeavesTheTitleFree();
    void backKeyClosesADrawerThatOpens_data();
    void backKeyClosesADrawerThatOpens();
    void fieldOutOfSightOpensItsContainer();
    void openDrawerScrollsFirst();
    void swipeInADrawer();
};

void tst_Containers::tableDrawsAndHoldsWidgets_data()
{
    QTest::addColumn<bool>("isBookPage");
    QTest::newRow("form") << false;
    QTest::newRow("page of a book") << true;
}

void tst_Containers::tableDrawsAndHoldsWidgets()
{
    QFETCH(bool, isBookPage);
    Shown form(tableForm(), isBookPage);
    // The raw widths of tableForm(), with the large ones turned negative.
    QCOMPARE(form.atom("TABLE").getAttrib<GridTableAttrib>()->getColumnLengthList(), QList({1, 60000, -5535, -1}));
    // The cell {10, 50, 200, 40} less 1 on each side, so that the input leaves the red line of the
    // cell visible.
    QCOMPARE(form.frame("CITY"), QRectF(11, 51, 198, 38));
    QCOMPARE(form.atom("CITY").getContentString(false), "Ulm");
    QCOMPARE(form.document->getDocLinkedItems(), (QStringList{"NAME", "CITY"}));
    QCOMPARE(form.bench.pixel(150, 50), QColor(Qt::red));
    QCOMPARE(form.bench.pixel(150, 70), QColor(Qt::green));
    // Point 100 is on the upper edge of the third cell and 120 is inside it. Equal colours mean
    // that no line was drawn.
    QCOMPARE(form.bench.pixel(150, 100), form.bench.pixel(150, 120)); // a style that is not in the map
    form.tap(form.view("CITY"));
    // The tap must reach the input in the cell and not end at the table.
    QCOMPARE(form.document->selectedAtom(), &form.atom("CITY"));
}

void tst_Containers::hiddenTable()
{
    Shown form(tableForm(sample::Attrib::Hidden));
    // Point 300 lies below the table, on the bare form. Where CITY would be green the form shows
    // through, so a hidden table hides its widgets too.
    QCOMPARE(form.bench.pixel(150, 70), form.bench.pixel(150, 300));
    form.atom("TABLE").refreshControlHidden(false);
    form.bench.step();
    QCOMPARE(form.bench.pixel(150, 70), QColor(Qt::green));
}

void tst_Containers::quickLinksHideATable()
{
    sample::Form described = tableForm();
    described.add<sample::WebQuickLink>("LINKS", {5, 5, 300, 200}).members = {"TABLE"};
    Shown form(std::move(described));
    // 1 hides the members of the link and 0 shows them again.
    form.atom("LINKS").setProperty(286, {}, 1); // which scripts cannot write to the table itself
    form.bench.step();
    QVERIFY(form.view("TABLE")->isHidden());
    QCOMPARE(form.bench.pixel(150, 70), form.bench.pixel(150, 300));
    form.atom("LINKS").setProperty(286, {}, 0);
    form.bench.step();
    QCOMPARE(form.bench.pixel(150, 70), QColor(Qt::green));
}

void tst_Containers::tableFieldsAreSavedAndLoaded()
{
    // Not Shown, because the server and the keys of the fields must be set up before the form
    // opens.
    TestForm form(tableForm());
    AppServer server;
    server.run("CREATE TABLE GUEST (NAME TEXT, CITY TEXT)");
    server.serve(*form.appSetting, AppServer::Json);
    form.document->initDbIndexToKeyArray();
    form.open();
    CAtom *name = form.find<CAtom>("NAME"), *city = form.find<CAtom>("CITY");
    name->setContentString("Ann", false);
    // The row gets the name set just above and the city that the script wrote on opening.
    form.document->DBIO(false, LightDMTView::Save, nullptr, nullptr);
    QCOMPARE(server.column("SELECT NAME || CITY FROM GUEST"), QStringList{"AnnUlm"});
    // Bob has no row. Loading him must empty the city, both after the value from the script and
    // after the one loaded for Ann, so that nothing of another record stays behind.
    for (const auto &[key, expected] : {std::pair{"Bob", ""}, {"Ann", "Ulm"}, {"Bob", ""}}) {
        name->setContentString(key, false);
        form.document->DBIO(true, LightDMTView::Load, nullptr, nullptr);
        QCOMPARE(city->getContentString(false), expected);
    }
}

void tst_Containers::scrollViewContent()
{
    sample::Form described;
    auto &pane = described.add<sample::ScrollViewAtom>("PANE", {20, 100, 200, 200});
    // The check box reaches to 250, beyond the width of 200. Without scrolling across, the content
    // keeps the width of the pane, while its height follows the widget: 350 + 50 = 400.
    pane.attrib.scrollsAcross = false;
    described.add<sample::Check>("FAR", {100, 350, 150, 50}, described.addPage(pane, {}));
    Shown form(std::move(described));
    plat::ScrollView *scroll = form.atom("PANE").scrollView();
    QCOMPARE(scroll->content(), QSizeF(200, 400));
    // The content can be made higher than its widgets need, but not lower: 500 is taken, 300 ends
    // at 400.
    for (const auto &[wanted, height] : {std::pair{500, 500}, {300, 400}}) {
        form.atom("PANE").asTabPages()->setScrollViewContentSize(QSizeF(-1, wanted));
        QCOMPARE(scroll->content().height(), height);
    }
    // The pane shows 200 of its 400, so the check box, from 350 on, is out of reach until the
    // content is dragged up.
    form.bench.drag(scroll, {0, -190});
    form.bench.step(2);
    const QString before = form.atom("FAR").getContentString(false);
    form.tap(form.view("FAR"));
    QVERIFY(form.atom("FAR").getContentString(false) != before);
}

void tst_Containers::paneGrowsWithItsWidgets_data()
{
    QTest::addColumn<bool>("isDrawer");
    QTest::newRow("scroll view") << false;
    QTest::newRow("drawer") << true;
}

void tst_Containers::paneGrowsWithItsWidgets()
{
    QFETCH(bool, isDrawer);
    Shown form(isDrawer ? paneForm<sample::SlidingView>() : paneForm<sample::ScrollViewAtom>());
    // A drawer has to be on the screen and open first; a scroll view needs neither.
    if (isDrawer) {
        form.bench.screen().insert(form.screen.screen()->view());
        form.run("PANE", 582); // opens it
    }
    const auto content = [&form] { return form.atom("PANE").scrollView()->content().height(); };
    form.atom("NOTES").setContentString(QString("a long text ").repeated(100), true);
    form.bench.step();
    QVERIFY(form.frame("BELOW").top() > 500);
    // The button is the lowest widget now. The photo still ends at 180.
    QCOMPARE(content(), form.frame("BELOW").bottom());
    form.run("BOX", 582);
    // Opening the box pushes the button further, and the content has to follow once more.
    QCOMPARE(content(), form.frame("BELOW").bottom());

    QImage tower(2, 80, QImage::Format_RGB32);
    tower.fill(Qt::red);
    form.find<Scan>("PHOTO")->setImageData(plat::png(tower));
    form.find<Scan>("PHOTO")->refresh();
    form.bench.step();
    // Fitted to a width of 200, the picture of 2 by 80 becomes 80 * 200 / 2 = 8000 high, and it
    // starts at 160. It now reaches lower than the button.
    QCOMPARE(content(), 160 + 8000);
}

void tst_Containers::expands_data()
{
    QTest::addColumn<int>("type");

    QTest::addColumn<int>("growth"); // -1: refused
    QTest::newRow("the head above") << 1 << 104;
    QTest::newRow("the head below") << 0 << 104;
    QTest::newRow("an unknown type") << 2 << -1;
}

void tst_Containers::expands()
{
    QFETCH(int, type);

    QFETCH(int, growth);
    sample::Form described;
    auto &box = described.add<sample::ExpandView>("BOX", {10, 10, 300, 100});
    box.attrib.type = type;
    box.attrib.boundsStatus = follower("BELOW");
    described.add<sample::Action>("BELOW", {10, 120, 100, 40});
    described.addPage(); // the box takes two pages, though its record names none
    described.addPage();
    // With type 0 page 1 is the body and page 2 the head; otherwise the other way round. The
    // button goes into the body.
    described.add<sample::Action>("INSIDE", {0, 80, 50, 20}, type == 0 ? 1 : 2);
    // The box calls 76 when it is told to open and 77 when it closes; the log keeps their order.
    described.script.text = "var log; on BOX.76() { log = log & \"+\"; } on BOX.77() { log = log & \"-\"; }";
    Shown form(std::move(described));
    QCOMPARE(form.atom("INSIDE").getTabViewAtom(), &form.atom("BOX"));
    // A box of an unknown type refuses to open and keeps its height.
    if (growth < 0) {
        QCOMPARE(int(form.run("BOX", 582)), -1);
        QCOMPARE(form.frame("BOX").height(), 100);
        return;
    }
    plat::View *head = form.document->getUIView(type == 0 ? 2 : 1);
    // A tap on the body does nothing; only the head opens and closes the box.
    form.tap(form.document->getUIView(type == 0 ? 1 : 2));
    QCOMPARE(form.frame("BOX").height(), 100);
    form.tap(head);
    QCOMPARE(form.run("BOX", 25), ScriptResult::Done); // grows no further
    QCOMPARE(form.frame("BOX").height(), 100 + growth);
    QCOMPARE(form.frame("BELOW").top(), 120 + growth);
    form.tap(head);
    QCOMPARE(form.frame("BOX").height(), 100);
    QCOMPARE(form.frame("BELOW").top(), 120);
    // Two plus signs, since action 25 on the open box is reported as well, although it changes no
    // height; the minus is from the second tap on the head.
    QVERIFY(form.value("log").endsWith("++-"));
}

void tst_Containers::collapsesWhereItWasMoved()
{
    sample::Form described;
    for (const int top : {10, 100}) {
        auto &box = described.add<sample::ExpandView>(top == 10 ? "UPPER" : "LOWER", {10, top, 300, 52});
        box.attrib.boundsStatus = follower(top == 10 ? "LOWER" : "");
        described.addPage(box, {});
        described.add<sample::Action>(QString("IN%1").arg(top), {0, 0, 50, 48}, described.addPage(box, {}));
    }
    Shown form(std::move(described));
    // The order matters: LOWER is already open when UPPER pushes it from 100 to 200. Closing it
    // must give back its height of 52 but not the place it had when it opened.
    form.run("LOWER", 582);
    form.run("UPPER", 582);
    form.run("LOWER", 583);
    QCOMPARE(form.frame("LOWER"), QRectF(10, 200, 300, 52));
}

void tst_Containers::expandedBodyGrowsWithItsWidgets()
{
    sample::Form described;
    auto &box = described.add<sample::ExpandView>("BOX", {10, 10, 300, 52});
    box.attrib.boundsStatus = follower("BELOW");
    described.addPage(box, {});
    auto &notes = described.add<sample::Input>("NOTES", {0, 0, 200, 40}, described.addPage(box, {})).attrib;
    notes.readOnly = notes.autoSize = notes.multiline = true;
    described.add<sample::Action>("BELOW", {10, 72, 100, 40});
    Shown form(std::move(described));
    // Taken while the box is closed, as the base for the growth measured below.
    const double formHeight = form.screen.contentHeight();
    const auto heightWith = [&form](const QString &text) {
        form.atom("NOTES").setContentString(text, true);
        form.bench.step(1);
        return form.frame("BOX").height();
    };
    const QString longText = QString("a long text ").repeated(100);
    QCOMPARE(heightWith(longText), 52); // the box is closed
    // Back to a short text before the box opens, so that the height read next belongs to the short
    // text.
    heightWith("short");
    form.run("BOX", 582);
    const double open = form.frame("BOX").height();
    const double grown = heightWith(longText);
    QVERIFY(grown > form.frame("NOTES").height());
    // The button starts at 72 below a box of 52, so it moves down by whatever the box has gained.
    QCOMPARE(form.frame("BELOW").top(), 72 + grown - 52);
    QCOMPARE(form.screen.contentHeight() - formHeight, grown - 52);
    // It shrinks again with the text, and does not just grow.
    QCOMPARE(heightWith("short"), open);
    form.run("BOX", 583);
    QCOMPARE(form.frame("BELOW").top(), 72);
}

void tst_Containers::accordion()
{
    sample::Form described;
    auto &box = addAccordion(described);
    described.add<sample::Action>("ONE", {0, 0, 50, 100}, described.addPage(box, {}));
    described.add<sample::Input>("TWO", {0, 0, 50, 60}, described.addPage(box, {}));
    // On the page of TWO, and hidden: its height of 500 must not count in the sums below.
    described.add<sample::Action>("UNSEEN", {0, 0, 50, 500}, 2).attrib.flags = sample::Attrib::Hidden;
    Shown form(std::move(described));
    auto *scroll = dynamic_cast<plat::ScrollView *>(form.document->getUIView(1)->parentView());
    // The header of the first page.
    plat::View *first = scroll->views()[1];
    scroll->setOffset({0, 20});
    QCOMPARE(first->frame().top(), 20); // the header sticks
    scroll->setOffset({0, 0});
    QVERIFY(viewIn<plat::Label>(first)->frame().right() <= first->views().back()->frame().left()); // beside the arrow

    // Tapping the header of an open page closes it, but not when no other page is open.
    form.tap(first); // the only open page stays so
    QCOMPARE(form.frame("BOX").height(), 150);
    // TWO is on the closed second page, which has to open for the field to be edited.
    QVERIFY(form.atom("TWO").becomeFirstResponder());
    form.bench.step(1);
    // Each open page takes its lowest visible widget and 35 more: 100 + 35 and 60 + 35. With the
    // other 5 the box is 235 high, 85 more than its 150, and the button moves by these 85.
    QCOMPARE(form.frame("BOX").height(), 5 + 135 + 95);
    QCOMPARE(form.frame("BELOW").top(), 170 + 85);
    // With a second page open the first one can close, and 36 are left of its 135. The box is then
    // 136 high, 14 less than described, so the button ends above its first place.
    form.tap(first);
    QCOMPARE(form.frame("BOX").height(), 5 + 36 + 95);
    QCOMPARE(form.frame("BELOW").top(), 170 - 14);
    QVERIFY(form.document->getUIView(1)->isHidden());
    QVERIFY(!form.document->getUIView(2)->isHidden());
}

void tst_Containers::accordionShowsWhatIsEdited()
{
    sample::Form described;
    const int page = described.addPage(addAccordion(described), {});
    for (const int y : {100, 400})
        described.add<sample::Input>(QString::number(y), {0, y, 200, 40}, page);
    Shown form(std::move(described));
    const auto *scroll = dynamic_cast<plat::ScrollView *>(form.document->getUIView(1)->parentView());
    // First the low field, then the high one, so that the content has to scroll down and then up
    // again.
    for (const char *name : {"400", "100"}) {
        QVERIFY(form.atom(name).becomeFirstResponder());
        form.bench.step(1);
        // The place of the field within the visible part: its place in the content less what is
        // scrolled away.
        const double top = form.view(name)->map({0, 0}, scroll).y() - scroll->offset().y();
        QVERIFY(top >= scroll->views()[1]->bounds().height()); // below the header, which sticks
        // A field is 40 high, so its lower edge must be in sight as well.
        QVERIFY(top <= scroll->bounds().height() - 40);
    }
}

void tst_Containers::accordionGrowsWithItsWidgets()
{
    sample::Form described;
    auto &box = addAccordion(described);
    for (const QString &name : {QString("ONE"), QString("TWO")}) {
        const int page = described.addPage(box, {});
        auto &notes = described.add<sample::Input>(name, {0, 0, 200, 40}, page).attrib;
        notes.readOnly = notes.autoSize = notes.multiline = true;
        notes.boundsStatus = follower("UNDER" + name);
        described.add<sample::Action>("UNDER" + name, {0, 50, 100, 40}, page);
    }
    Shown form(std::move(described));
    const double formHeight = form.screen.contentHeight();
    // Writes a long text and returns the lower edge of the button below it, which is the height
    // the page should have.
    const auto write = [&form](const QString &name) {
        form.atom(name).setContentString(QString("a long text ").repeated(100), true);
        form.bench.step(1);
        return form.frame("UNDER" + name).bottom();
    };
    const double first = write("ONE");
    QVERIFY(first > 500);
    QCOMPARE(form.document->getUIView(1)->frame().height(), first);
    QCOMPARE(form.frame("BELOW").top(), form.frame("BOX").bottom() + 10);
    // The form can be scrolled further by exactly what the box has gained over its 150.
    QCOMPARE(form.screen.contentHeight() - formHeight, form.frame("BOX").height() - 150);

    const double before = form.frame("BOX").height();
    write("TWO"); // on a closed page
    // Growth on a closed page does not show in the box yet, but must be there once the page opens.
    QCOMPARE(form.frame("BOX").height(), before);
    form.atom("BOX").asTabPages()->showPage(2);
    form.bench.step(1);
    QCOMPARE(form.document->getUIView(2)->frame().height(), form.frame("UNDERTWO").bottom());
    QCOMPARE(form.screen.contentHeight() - formHeight, form.frame("BOX").height() - 150);
}

void tst_Containers::accordionFollowsWhatScriptsShowAndMove()
{
    sample::Form described;
    const int page = described.addPage(addAccordion(described), {});
    described.add<sample::Action>("CHOICE", {0, 0, 100, 40}, page);
    described.add<sample::Action>("OTHER", {0, 50, 100, 40}, page).attrib.flags = sample::Attrib::Hidden;
    Shown form(std::move(described));
    const auto pageHeight = [&form] {
        form.bench.step(1);
        return form.document->getUIView(1)->frame().height();
    };
    // OTHER would reach to 90, but it is hidden and does not count.
    QCOMPARE(pageHeight(), 40);
    form.atom("OTHER").setProperty(286, {}, VariantX(0));
    QCOMPARE(pageHeight(), 90);
    form.atom("OTHER").setProperty(301, {}, VariantX(60));
    // Property 301 is the height here: 50 + 60 = 110.
    QCOMPARE(pageHeight(), 110);
    VariantX none;
    form.atom("OTHER").action(306, CVarArrayX::arguments({0, 20}), none);
    // Action 306 moves by a distance: the top goes from 50 to 70, and 70 + 60 = 130.
    QCOMPARE(pageHeight(), 130);
    const double below = form.frame("BELOW").top();
    QCOMPARE(below, form.frame("BOX").bottom() + 10);
    form.atom("BELOW").action(306, CVarArrayX::arguments({0, 5}), none);
    // The button below can still be moved by a script, from the place to which the box has pushed
    // it.
    QCOMPARE(form.frame("BELOW").top(), below + 5);
}

// The lists start while their page is closed.
void tst_Containers::listsOnPagesThatOpen()
{
    sample::Form described = drawerForm(Drawer::FromBottom);
    const auto addList = [&described](const QString &name, int page) {
        // The frame is that of one row, 50 high; with four visible rows the list must become 200
        // high.
        auto &list = described.add<sample::Scrollable>(name, {0, 10, 200, 50}, page); // the place of its first row
        list.attrib.visibleRows = 4;
    };
    // Page 1 belongs to the drawer. The accordion gets 2 and 3, the box 4 and 5.
    addList("IN_DRAWER", 1);
    auto &accordion = described.add<sample::AccordionView>("ACCORDION", {10, 10, 300, 100});
    described.addPage(accordion, {});
    addList("IN_ACCORDION", described.addPage(accordion, {}));
    auto &body = described.add<sample::ExpandView>("BODY", {10, 120, 300, 52});
    described.addPage(body, {});
    addList("IN_BODY", described.addPage(body, {}));
    Shown form(std::move(described));
    for (const char *list : {"IN_DRAWER", "IN_ACCORDION", "IN_BODY"})
        QCOMPARE(form.frame(list).height(), 200);
    form.atom("ACCORDION").asTabPages()->showPage(3);
    form.bench.step(1);
    // The list starts at 10 and is 200 high.
    QCOMPARE(form.document->getUIView(3)->frame().height(), 210);
}

void tst_Containers::drawerSnaps_data()
{
    QTest::addColumn<int>("edge");
    QTest::addColumn<int>("anchorSize");
    QTest::addColumn<QPointF>("drag");
    QTest::addColumn<int>("state");
    QTest::addColumn<int>("depth");
    // A closed drawer still shows 50. Let go, it settles at the nearest of its depths: 50 + 30 =
    // 80 is nearer to 50 than to the anchor at 150, whereas 50 + 120 = 170 goes to the anchor.
    QTest::newRow("a short way") << int(Drawer::FromBottom) << 150 << QPointF(0, -30) << closed << 50;
    QTest::newRow("to the anchor") << int(Drawer::FromBottom) << 150 << QPointF(0, -120) << anchored << 150;
    // The anchor is at the closed depth. 170 is 120 away from 50 but 230 away from 400, so the
    // drawer closes.
    QTest::newRow("no anchor of its own") << int(Drawer::FromBottom) << 50 << QPointF(0, -120) << closed << 50;
    QTest::newRow("beyond its size") << int(Drawer::FromBottom) << 150 << QPointF(0, -600) << opened << 400;
    QTest::newRow("from the top") << int(Drawer::FromTop) << 150 << QPointF(0, 300) << opened << 400;
    QTest::newRow("from the left") << int(Drawer::FromLeft) << 150 << QPointF(120, 0) << anchored << 150;
    QTest::newRow("from the right") << int(Drawer::FromRight) << 150 << QPointF(-280, 0) << opened << 360;
}

void tst_Containers::drawerSnaps()
{
    QFETCH(int, edge);
    QFETCH(int, anchorSize);
    QFETCH(QPointF, drag);
    QFETCH(int, state);
    QFETCH(int, depth);
    Shown form(drawerForm(edge, anchorSize));
    form.dragDrawer(drag);
    QCOMPARE(form.read("DRAWER", 863), state);
    // A drawer moved sideways has its depth in its width, the others in their height.
    QCOMPARE(drag.x() != 0 ? form.frame("DRAWER").width() : form.frame("DRAWER").height(), depth);
    // Both points, near the left and the right side, are white while the drawer is closed. In the
    // other states the cover darkens the form, so they may not both be white.
    QCOMPARE(form.bench.pixel(5, 600) == form.bench.pixel(385, 600) && form.bench.pixel(5, 600) == Qt::white,
             state == closed); // the cover
}

void tst_Containers::topDrawerLeavesTheTitleFree()
{
    sample::Form described = drawerForm(Drawer::FromTop);
    described.frame.topBarHeight = 60;
    Shown form(std::move(described));
    form.bench.screen().insert(form.screen.screen()->view());
    // Remembered before the drawer opens, to show that the strip above it is not dimmed.
    const QColor page = form.bench.pixel(5, 50);
    form.run("DRAWER", 582);
    form.bench.step(1);
    const double title = form.frame("DRAWER").top();
    QVERIFY(title >= 60);
    QCOMPARE(form.bench.pixel(5, int(title) - 2), page);
    QVERIFY(form.bench.pixel(5, int(title) + 2) != page); // the cover
}

void tst_Containers::backKeyClosesADrawerThatOpens_data()
{
    QTest::addColumn<bool>("hasCover");
    QTest::newRow("the form is dimmed") << true;
    QTest::newRow("the form can still be used") << false;
}

void tst_Containers::backKeyClosesADrawerThatOpens()
{
    QFETCH(bool, hasCover);
    Shown form(drawerForm(Drawer::FromBottom, 150, hasCover));
    form.bench.screen().insert(form.screen.screen()->view());
    VariantX none;
    // Not run(), which would wait until the drawer is fully open. After 0.1 seconds it is still on
    // its way.
    form.atom("DRAWER").action(582, {}, none);
    form.bench.step(0.1);
    plat::View *root = form.screen.screen()->view();
    // With a cover, a touch beside the drawer ends there; without one it gets through to the form.
    QCOMPARE(root->hit({100, 100}) != root, hasCover);
    plat::pressBackKey();
    // Read without another step: the state is closed as soon as the key is pressed, whatever the
    // movement still has to do.
    QCOMPARE(form.read("DRAWER", 863), closed);
}

void tst_Containers::fieldOutOfSightOpensItsContainer()
{
    sample::Form described = drawerForm(Drawer::FromBottom);
    described.add<sample::Input>("IN_DRAWER", {10, 10, 200, 40}, 1);
    described.add<sample::Input>("LOW_IN_DRAWER", {10, 300, 200, 40}, 1);
    auto &box = described.add<sample::ExpandView>("BOX", {10, 10, 300, 152});
    described.addPage(box, {});
    described.add<sample::Input>("IN_BOX", {10, 10, 200, 40}, described.addPage(box, {}));
    // Page 3 is the second page of the box, the same one that holds IN_BOX.
    described.add<sample::Input>("LOW_IN_BOX", {10, 300, 200, 40}, 3);
    Shown form(std::move(described));
    form.tap(form.view("IN_BOX"));
    QVERIFY(plat::TextBox::focused());
    // IN_BOX ends at 50, within the 152 that the closed box shows, so nothing needs to open.
    // LOW_IN_BOX ends at 340 and makes the box grow beyond that.
    QCOMPARE(form.frame("BOX").height(), 152);
    QVERIFY(form.atom("LOW_IN_BOX").becomeFirstResponder());
    QVERIFY(form.frame("BOX").height() > 340);

    form.bench.screen().insert(form.screen.screen()->view());
    form.atom("DRAWER").setProperty(863, {}, anchored);
    form.bench.step(1);
    form.tap(form.view("IN_DRAWER"));
    QVERIFY(plat::TextBox::focused());
    // At the anchor 150 of the drawer are in sight, enough for the field from 10 to 50. The one
    // from 300 to 340 needs the drawer fully open.
    QCOMPARE(form.read("DRAWER", 863), anchored);
    QVERIFY(form.atom("LOW_IN_DRAWER").becomeFirstResponder());
    QCOMPARE(form.read("DRAWER", 863), opened);
    form.bench.tap(&form.bench.screen(), {5, 100}); // on the cover
    form.bench.step(1);
    // With a field of the drawer in use, this tap on the cover leaves the drawer open.
    QCOMPARE(form.read("DRAWER", 863), opened);
}

void tst_Containers::openDrawerScrollsFirst()
{
    Shown form(drawerForm(Drawer::FromBottom));
    form.run("DRAWER", 582);
    form.dragDrawer({0, -180});
    // The drawer is open already, so the drag scrolls its content instead, and stops at 500 - 400
    // = 100.
    QCOMPARE(form.atom("DRAWER").scrollView()->offset(), QPointF(0, 100));
    form.dragDrawer({0, 60});
    // Dragging back by 60 only scrolls, from 100 to 40, and the drawer stays where it is.
    QCOMPARE(form.read("DRAWER", 863), opened);
    form.dragDrawer({0, 230});
    // The first 40 use up the scrolling and the other 190 move the drawer: 400 - 190 = 210 is
    // nearer to the anchor at 150 than to 400.
    QCOMPARE(form.read("DRAWER", 863), anchored);
}

void tst_Containers::swipeInADrawer()
{
    sample::Form described = drawerForm(Drawer::FromBottom);
    auto &tabs = described.add<sample::TabView>("TABS", {10, 10, 340, 300}, 1);
    tabs.attrib.slidingStyle = sample::TabViewAttrib::Slide;
    for (const char *name : {"One", "Two"})
        described.addPage(tabs, {.name = name});
    Shown form(std::move(described));
    form.bench.screen().insert(form.screen.screen()->view());
    form.run("DRAWER", 582);
    // A quick swipe across a drawer that itself moves up and down: it has to reach the tabs
    // inside.
    form.bench.drag(form.view("TABS"), {-100, 0}, 0.2);
    form.bench.step(1);
    // Counted from 0 within the tabs, unlike the page numbers of the form, so 1 is the tab named
    // Two.
    QCOMPARE(form.find<TabView>("TABS")->selectedPage(), 1);
}

static const TestCase s_case = testCase<tst_Containers>();
#include "tst_Containers.moc"
