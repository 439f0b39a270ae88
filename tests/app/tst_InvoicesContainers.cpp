/*
 * Checks widgets that hold or move other widgets: panes, drawers, quick links, accordions and
 * tabs. The first four tests use the invoices sample as it is, while the others build a small form
 * with just the parts in question and offer it in an app of their own. Results are read as printed
 * values and texts or, where only the drawing matters, from a picture of the screen.
 */
#include "Drive.h"
#include "samples/invoices/InvoicesApp.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/WebPages.h"
#include "samples/writer/Layout.h"
#include "support/TestCase.h"

#include <QTest>

// The forms built here are moved into the app, so all widgets and scripts have to be added before
// offer() is called.
class tst_InvoicesContainers : public QObject
{
    Q_OBJECT

private slots:
    void movedDateTakesTaps();
    void scriptFillsTheNotes();
    void notesScrollInTheirPane();
    void basketIsTypedInto();
    void quickLinksKeepTheirMembers();
    void accordionInQuickLinks();
    void boxHoldsAWebPage();
};

void tst_InvoicesContainers::movedDateTakesTaps()
{
    const plat::Bench bench;
    // The tap on the label sets the date in motion and 500 ms let it arrive. The next tap must
    // then meet the field at its new place and open the date dialog.
    const QStringList steps{"wait",        "press Customer", "wait",         "tap TERMS_LABEL",
                            "advance 500", "tap SINCE",      "advance 1000", "texts"};
    QVERIFY(drive(sample::invoices().package, steps).contains("날짜 선택")); // "Choose a date"
}

// The growing table has dropped its empty row by the time the script writes into it.
void tst_InvoicesContainers::scriptFillsTheNotes()
{
    const plat::Bench bench;
    // The notes are read by index, so a shift by the dropped row would show up as a wrong text.
    const QStringList steps{"wait", "press Customer", "wait", "value NOTE[0]", "value NOTE[2]"};
    QCOMPARE(drive(sample::invoices().package, steps), (QStringList{"Pays on time.", "Closed on Mondays."}));
}

// What grows in a pane leaves the form as long as it is.
void tst_InvoicesContainers::notesScrollInTheirPane()
{
    const plat::Bench bench;
    // "‹" belongs to the header. As long as it is the first text after the swipe, the pane has
    // scrolled and not the form.
    const QStringList steps{"wait", "press Customer", "wait", "swipe 30 450 30 200", "advance 1000", "texts"};
    QCOMPARE(drive(sample::invoices().package, steps).value(0), "‹");
}

void tst_InvoicesContainers::basketIsTypedInto()
{
    const plat::Bench bench;
    // The swipe from the lower edge pulls up the drawer that holds AMOUNT. The value is read once
    // more after "back", which works only while the form is still open.
    const QStringList steps{"wait",         "press Catalogue", "wait", "swipe 100 790 100 480",
                            "advance 1000", "type AMOUNT 12",  "wait", "back", // closes the drawer, not the form
                            "advance 1000", "value AMOUNT"};
    QCOMPARE(drive(sample::invoices().package, steps), QStringList{"12"});
}

void tst_InvoicesContainers::quickLinksKeepTheirMembers()
{
    const plat::Bench bench;
    sample::Form form("Links");
    sample::addButton(form, "Early", "EARLY", {20, 100, 200, 50}, 0);
    // Members are given by name, and NOBODY does not exist: such a name must be passed over
    // without harm to EARLY.
    form.add<sample::WebQuickLink>("FIRST", {20, 100, 200, 50}).members = {"NOBODY", "EARLY"};
    // LATE is added to the form only further down, so a group has to find members that come after
    // it as well as before it.
    form.add<sample::WebQuickLink>("SECOND", {20, 300, 200, 50}).members = {"LATE"};
    auto &unseen = form.add<sample::WebQuickLink>("THIRD", {20, 500, 200, 50});
    unseen.members = {"UNSEEN"};
    // A hidden group hides its members too, which is why Unseen is missing from the first texts.
    unseen.attrib.flags = sample::Attrib::Hidden;
    sample::addButton(form, "Late", "LATE", {20, 300, 200, 50}, 0);
    sample::addButton(form, "Unseen", "UNSEEN", {20, 500, 200, 50}, 0);
    // Here 1 hides SECOND together with LATE and 0 shows THIRD together with UNSEEN, so the texts
    // change from Early, Late to Early, Unseen.
    form.script.text = R"(on EARLY.click() { "SECOND".286 = 1; "THIRD".286 = 0; })";
    sample::App app("links", "Sample");
    app.offer("Links", std::move(form));
    const QStringList printed =
        drive(app.package, {"wait", "press Links", "wait", "texts", "press Early", "wait", "texts"});
    QCOMPARE(printed, QStringList({"Early", "Late", "Early", "Unseen"}));
}

// The accordion has started before its group, which gives it another view.
void tst_InvoicesContainers::accordionInQuickLinks()
{
    const plat::Bench bench;
    sample::Form form("Links");
    auto &accordion = form.add<sample::AccordionView>("BOX", {40, 100, 400, 300});
    form.addPage(accordion, {});
    // The group comes after its member and surrounds it, 20 units wider on each side.
    form.add<sample::WebQuickLink>("LINKS", {20, 80, 440, 340}).members = {"BOX"};
    sample::App app("links", "Sample");
    app.offer("Links", std::move(form));
    const QString shot = plat::Device::temporary() + "/links.png";
    QCOMPARE(drive(app.package, {"wait", "press Links", "wait", "shot " + shot}), QStringList());
    const QImage screen(shot);
    // Goes down the middle column until it meets a black pixel. If no picture was written, the
    // image is null and its height 0, so the loop is skipped and the check fails as it should.
    int y = screen.height() / 4; // below the header
    while (y < screen.height() * 0.7 && screen.pixelColor(screen.width() / 2, y) != Qt::black)
        ++y;
    QVERIFY(y < screen.height() * 0.7); // the border
}

// Painting a page that is seen from its edge leaves nothing behind.
void tst_InvoicesContainers::boxHoldsAWebPage()
{
    const plat::Bench bench;
    sample::Form form("Box");
    auto &tabs = form.add<sample::TabView>("TABS", {0, 100, 480, 500});
    tabs.attrib.slidingStyle = sample::TabViewAttrib::Box;
    form.addPage(tabs, {});
    // The inner addPage() is evaluated before add() runs, so the web page goes onto the second
    // tab, behind the empty first one.
    form.add<sample::WebHtmlTag>("PAGE", {20, 40, 400, 300}, form.addPage(tabs, {})).attrib.htmlBody = "Hello";
    sample::App app("box", "Sample");
    app.offer("Box", std::move(form));
    const QString shot = "shot " + plat::Device::temporary() + "/box.png";
    // The picture is not looked at: taking it forces the painting, and the run has to end without
    // printing anything.
    QCOMPARE(drive(app.package, {"wait", "press Box", "wait", shot}), QStringList());
}

static const TestCase s_case = testCase<tst_InvoicesContainers>();
#include "tst_InvoicesContainers.moc"
