/*
 * Works the store's dialogs, the reviews page and the enrolment as a user would, by typing,
 * tapping and reading the notices, against a test market server. Each test opens its dialog over
 * the top controller and then alternates between input and the expected notice. What was really
 * sent is checked in the server's database or its recorded requests, not just on the screen. The
 * dialogs delete themselves when they are done, so a null pointer is the sign that one has closed.
 */
#include "../StoreBench.h"
#include "store/market/StoreCategory.h"
#include "store/market/StoreSortOption.h"
#include "store/screens/StoreAppReviewViewController.h"
#include "store/screens/StoreCounselDialog.h"
#include "store/screens/StoreLoginDialog.h"
#include "store/screens/StoreReportDialog.h"
#include "store/screens/StoreSearchDialog.h"
#include "support/Patience.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// Adds the dialog to the view of the top controller, which keeps it, and waits until the bench is
// at rest. The QPointer turns null by itself when the dialog is deleted, so "!dialog" is a valid
// check after it has closed.
template <class Dialog, class... Args> QPointer<Dialog> open(StoreBench &bench, Args &&...args)
{
    auto *dialog = plat::Controller::top()->view()->add<Dialog>(std::forward<Args>(args)...);
    bench.rest();
    return dialog;
}

} // namespace

// The dialogs of the first generation, its reviews and its enrolment, against a market.
class tst_StoreDialogs : public QObject
{
    Q_OBJECT

private slots:
    void login();
    void search();
    void inquiry();
    void report_data();
    void report();
    void reviews();
    void enrolment();
};

// Goes through the ways out of the login dialog. The corner button closes it silently, Cancel
// reports false and a successful login reports true; failed attempts report nothing and leave it
// open.
void tst_StoreDialogs::login()
{
    StoreBench bench;
    QList<bool> heard;
    const auto listen = [&](bool success) { heard << success; };
    auto dialog = open<StoreLoginDialog>(bench, bench.market, listen);
    // This point lies 27 to the left of and 17 below the upper right corner of the frame, where
    // the dialog is closed without calling the listener.
    bench.tap(&bench.screen(), dialog->dialogFrame().frame().topRight() + QPointF(-27, 17));
    bench.rest();
    QVERIFY(!dialog && heard.isEmpty());

    open<StoreLoginDialog>(bench, bench.market, listen);
    bench.press({"Cancel"});
    dialog = open<StoreLoginDialog>(bench, bench.market, listen);
    // Kept to show that the dialog moves up by 130 while a text is being typed and comes back to
    // the same place after OK.
    const QRectF atRest = dialog->dialogFrame().frame();
    bench.typeInto(0, MarketServer::Member);
    QCOMPARE(dialog->dialogFrame().frame(), atRest.translated(0, -130));
    QCOMPARE(bench.noticeAfter("OK"), "Please check e-mail and password");
    QCOMPARE(dialog->dialogFrame().frame(), atRest);
    // The fields are the same as for the notice above, and only the server has changed. The
    // differing notice shows that the earlier one rested on the market's reply.
    bench.server.die();
    QCOMPARE(bench.noticeAfter("OK"), "The server cannot be reached.");
    bench.server.revive();
    bench.typeInto(1, MarketServer::Password);
    // Clears the recorded requests, so that the count of 1 below can only be the login.
    bench.server.forget();
    bench.server.spoil("sn=li&", TestServer::Reply::fault(TestServer::Reply::Silent));
    bench.tap(bench.label("OK"));
    QCOMPARE(bench.busyCount(), 1);
    // The silent reply must have been taken by the first login before OK is pressed again;
    // otherwise the second attempt could be the one that gets no answer.
    QTRY_COMPARE_WITH_TIMEOUT(bench.server.requests().size(), 1, kPatience);
    bench.press({"OK"}); // once more
    // The false is from Cancel. There is a single true, although OK was tapped twice with the
    // right password.
    QCOMPARE(heard, QList<bool>({false, true}));
    QVERIFY(!dialog && bench.market->isLogin());
}

void tst_StoreDialogs::search()
{
    StoreBench bench;
    QString asked;
    // Starts with no name, category 3 and sorting 2. The sorting is not touched, so it has to come
    // back unchanged in the answer " /1/2".
    const auto dialog = open<StoreSearchDialog>(
        bench, StoreSearchDialog::Search{"", 3, 2}, [&](const StoreSearchDialog::Search &search) {
            asked = QString("%1/%2/%3").arg(search.name).arg(search.category).arg(search.sortOption);
        });
    QCOMPARE(bench.noticeAfter("OK"), "Please enter a keyword");
    // Only an empty keyword is refused. A single blank counts as one and is passed on as it is.
    bench.typeInto(0, " ");
    // The category is shown without the blanks around its name, so the label is looked for by the
    // trimmed text. Tapping it opens the list whose row 1 is chosen next.
    bench.press({StoreCategory::getCategoryString(3).trimmed()});
    bench.tapRow(1);
    QVERIFY(bench.label(StoreCategory::getCategoryString(1).trimmed()));
    bench.press({"OK"});
    QCOMPARE(asked, " /1/2");
    QVERIFY(!dialog);
}

void tst_StoreDialogs::inquiry()
{
    StoreBench bench;
    const auto dialog = open<StoreCounselDialog>(bench, bench.market, bench.details(MarketServer::Hello));
    bench.typeInto(0, "Why");
    bench.typeInto(1, "Tell me");
    // A reply that starts with "N|" is a refusal, and the text behind the bar becomes the notice.
    // The dialog stays open with its texts, so the second OK sends the same inquiry.
    bench.server.spoil("Register", "N|Not now.");
    QCOMPARE(bench.noticeAfter("OK"), "Not now.");
    QCOMPARE(bench.noticeAfter("OK"), "Inquiry sent.");
    QCOMPARE(bench.server.value("SELECT TITLE || '/' || CONTENT FROM inquiry"), "Why/Tell me");
    QVERIFY(!dialog);
}

void tst_StoreDialogs::report_data()
{
    QTest::addColumn<QStringList>("taps");
    QTest::addColumn<QString>("type");
    QTest::newRow("without a choice it is the first") << QStringList() << "0";
    QTest::newRow("a chosen type") << QStringList{"Choose a reason", "Copyright infringement"} << "2";
}

// The notice is the same with and without a choice, so the stored TYPE is what tells the rows
// apart.
void tst_StoreDialogs::report()
{
    QFETCH(QStringList, taps);
    StoreBench bench;
    const auto dialog = open<StoreReportDialog>(bench, bench.market, bench.details(MarketServer::Hello));
    bench.press(taps);
    QCOMPARE(bench.noticeAfter("OK"), "Report sent.");
    QTEST(bench.server.value("SELECT TYPE FROM report"), "type");
    QVERIFY(!dialog);
}

// Leads a guest through the gates in front of a review, in order: login, purchase, text and
// rating. Each Send gets as far as the first thing that is still missing.
void tst_StoreDialogs::reviews()
{
    const QString submit = "Send";
    StoreBench bench;
    plat::Controller::top()->present(
        std::make_shared<StoreAppReviewViewController>(bench.market, bench.details(MarketServer::Gallery)), false);
    bench.rest();
    bench.press({submit});
    bench.typeInto(0, MarketServer::Member);
    bench.typeInto(1, MarketServer::Password);
    QCOMPARE(bench.noticeAfter("OK"), "You are logged in");
    QCOMPARE(bench.noticeAfter(submit), "You can review only apps that you have bought");
    // Enters the purchase directly on the server, while the page is open. The next Send has to
    // notice it, so the page cannot rely on its earlier answer.
    bench.server.run("INSERT INTO purchase VALUES (?, ?)", {bench.market->ID(), MarketServer::Gallery});
    QCOMPARE(bench.noticeAfter(submit), "");
    bench.typeInto(0, "Lovely");
    bench.press({"Only buyers can write a review"}); // any place beside the text closes the keyboard
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(bench.noticeAfter(submit), "Please choose a rating");
    bench.press({"Rate it"});
    // The rows count from 0, and row 4 stands for the 3.0 points that the server stores below.
    bench.tapRow(4);

    // Text and score outlast the next page.
    plat::Table *table = bench.shown<plat::Table>().last();
    // Going to the last row makes the page load more reviews, and the row count shows that it did.
    // Going back to the top then brings the row with the text into view again.
    table->showRow(table->rowCount() - 1, plat::Table::Bottom, false);
    bench.rest();
    QCOMPARE(table->rowCount(), 13);
    table->showRow(0, plat::Table::Top, false);
    bench.rest();
    QCOMPARE(bench.noticeAfter(submit), "Thank you for your review.");
    QCOMPARE(bench.server.value("SELECT POINT || DESCRIPT FROM review WHERE RE_USERNAME = 'Ann'"), "3.0  Lovely");
    QCOMPARE(bench.noticeAfter(submit), "");
}

// Fills in both pages of the enrolment, has the first attempt refused and the second accepted,
// then compares the fields of the last request with what was chosen on the way.
void tst_StoreDialogs::enrolment()
{
    StoreBench bench;
    const auto dialog = open<StoreLoginDialog>(bench, bench.market, nullptr);
    bench.press({"Sign up"});
    int field = 0;
    // The texts go into the boxes in their order on the page: address, password twice, name and
    // the two later pieces of the phone number.
    for (const char *text : {"cy@example.org", "123456", "123456", "민수", "22", "333"})
        bench.typeInto(field++, text);
    bench.press({"010", "016", "SKT", "U+"});
    QCOMPARE(bench.noticeAfter("Check"), "This ID is free.");
    // Changing the address makes the earlier check void, so Next refuses until the new address has
    // been checked too.
    bench.typeInto(0, "cy@example.com");
    bench.tap(&bench.screen(), {200, 480});
    bench.rest();
    QCOMPARE(bench.noticeAfter("Next"), "Please check whether the e-mail address is free");
    QCOMPARE(bench.noticeAfter("Check"), "This ID is free.");
    bench.press({"Next"});

    // Opens the list at the given point of the screen, waits for it and picks a row, counted from
    // 0.
    const auto choose = [&](QPointF list, int row) {
        bench.tap(&bench.screen(), list);
        bench.rest();
        bench.tapRow(row);
    };
    choose({140, 302}, 0);
    choose({250, 302}, 1);
    // Row 4 brings an additional text box, the one that "Birds" goes into. Row 0 takes it away
    // again, which leaves three boxes.
    choose({140, 352}, 4);
    bench.typeInto(0, "Acme");
    bench.typeInto(3, "Birds");
    choose({140, 352}, 0);
    QCOMPARE(bench.shown<plat::TextBox>().size(), 3);
    // The refusal comes half a second late, so Back is tapped while the join is still running. Its
    // alert has to appear all the same on the page before, even after typing there.
    bench.server.spoil("UserJoin", TestServer::Reply("N|Not now.").late(0.5));
    bench.tap(bench.label("Join"));
    bench.tap(bench.label("Back"));
    bench.step(0.5);
    bench.typeInto(0, "cy@example.com"); // which ends a check of the address alone
    QCOMPARE(bench.alertText(), "Not now.");
    bench.answer(0);
    QCOMPARE(bench.noticeAfter("Check"), "This ID is free.");
    bench.press({"Next"});
    QCOMPARE(bench.noticeAfter("Join"), "Welcome.");

    const TestServer::Request join = bench.server.requests().last();
    QStringList sent;
    for (const char *name : {"un", "mp", "tc", "ds", "jo", "in"})
        sent << join.value(name);
    // The phone number is put together from the chosen "016" and the typed "22" and "333".
    QCOMPARE(sent.join(' '), "민수 016-22-333 U+ 02 53 1");
    QVERIFY(!join.value("oi").isEmpty());
    QCOMPARE(bench.server.value("SELECT PASSWORD || COMPANY FROM member WHERE EMAIL = 'cy@example.com'"), "123456Acme");
    // After joining, the same dialog is still there and shows the login again.
    QVERIFY(dialog && bench.label("MEMBER LOGIN"));
}

static const TestCase s_case = testCase<tst_StoreDialogs>();
#include "tst_StoreDialogs.moc"
