/*
 * Pages through lists of apps, member markets and reviews from a test market and checks what a
 * screen would then hold. Each test makes its own MarketBench, whose server and client it shares
 * with no other test. Paging is driven by telling the pages which row is shown; settle() and
 * step() let the answers come in, and the cursor then tells how many rows were read. Faults are
 * planted on the server with spoil() or die() before the request that is to meet them.
 */
#include "MarketBench.h"
#include "platform/io/Bundle.h"
#include "store/market/AppPages.h"
#include "store/market/MarketQuery.h"
#include "store/market/ReviewPages.h"
#include "store/market/StoreSortOption.h"
#include "support/TestCase.h"

#include <QTest>

// Lists of apps and of reviews, page by page from the market.
class tst_AppPages : public QObject
{
    Q_OBJECT

private slots:
    void readToTheEnd_data();
    void readToTheEnd();
    void repeatedPage();
    void failedPageComesLater();
    void droppedPages();
    void withoutAMarket();
    void memberMarkets();
    void reviews();
};

void tst_AppPages::readToTheEnd_data()
{
    using Request = AppPages::Request;
    QTest::addColumn<Request>("request");
    QTest::addColumn<QString>("licence");
    QTest::addColumn<int>("count");
    QTest::addColumn<QString>("first");
    // The order of the stream must be that of the columns above. The licence is the second column
    // but the last argument, so that rows without one can leave it out.
    const auto row = [](const char *name, const Request &request, int count, const char *first,
                        const char *licence = "") { QTest::newRow(name) << request << licence << count << first; };
    const auto search = [](const QString &text) {
        return Request{.condition = MarketQuery::withGroup(MarketQuery::nameCondition(text), "%"), .useCursor = true};
    };
    // The 82 in front belongs to the stored ID: readToTheEnd() writes the same text into the
    // favourite table, and the favourites row finds its app only if the two agree.
    const QString byName = MarketQuery::order(StoreSortOption::Name), member = "82" + MarketServer::Member;
    // With pages of ten the cursor goes 10, 20, 25, and the short third page ends the list.
    row("three pages", {.order = byName, .useCursor = true}, 25, "Customers");
    row("without a cursor one page", {}, 10, "Hello");
    row("a premium list has one page", {.useCursor = true}, 10, "Hello", "C7");
    row("test apps have one page", {.source = Request::TestApps, .useCursor = true}, 1, "Draft");
    row("a member market", {.source = Request::MemberMarket, .market = "Book Club", .useCursor = true}, 1,
        "Club Notes");
    row("books", {.isBook = true}, 1, "The Moon");
    row("a seller's charged apps", {.condition = MarketQuery::sellerCondition("studio@example.com"), .paid = "1"}, 1,
        "Gallery");
    row("favourites", {.condition = MarketQuery::favoriteCondition(member)}, 1, "Customers");
    row("marks in a search text are letters", search("O'B & 100%"), 1, "O'B & 100%");
    // Were the quote to end the text inside the statement, the OR part would become a condition of
    // its own and could match apps. No rows means that it was searched for as plain text.
    row("a search text changes no statement", search("x' OR ITEM_NAME LIKE '"), 0, "");
    // Here the quote comes already escaped. It must not be turned back into a quote on the way, or
    // the row above would be passed by.
    row("nor does it as an escape", search("x%27 OR ITEM_NAME LIKE %27"), 0, "");
}

void tst_AppPages::readToTheEnd()
{
    QFETCH(AppPages::Request, request);
    QFETCH(QString, licence);
    QFETCH(int, count);
    QFETCH(QString, first);
    MarketBench bench;
    QVERIFY(bench.logIn());
    bench.server.run("INSERT INTO favourite VALUES (?, ?)", {"82" + MarketServer::Member, MarketServer::Customers});
    bench.market->setCustomerLicenseString(licence);
    AppPages pages(bench.market);
    pages.refresh(request);
    QCOMPARE(bench.busyCount(), 1);
    // Five rounds are more than three pages need, so a list that went on after its end would show
    // in the cursor.
    for (int round = 0; round < 5; ++round) {
        bench.settle();
        // Showing the last row asks for the next page. For an empty list this is rowShown(-1),
        // which has to do no harm.
        pages.rowShown(pages.cursor() - 1);
        pages.rowShown(pages.cursor() - 1); // a cell may be made twice
        bench.step();
    }
    QVERIFY(pages.isFinished() && !pages.isFailed());
    QCOMPARE(pages.cursor(), count);
    // value(0) of an empty list is a default app with an empty name, which is why the rows with a
    // count of 0 expect an empty text.
    QCOMPARE(pages.apps().value(0).appName, first);
    QCOMPARE(bench.busyCount(), 0);
}

void tst_AppPages::repeatedPage()
{
    MarketBench bench;
    AppPages pages(bench.market);
    pages.refresh({.useCursor = true});
    bench.settle();
    // Reads the first page once more by the address last asked for, to serve it again as the
    // answer for cs=10.
    const QString firstPage =
        HttpLib().get(bench.server.url(bench.server.last().address), "", HttpLib::Text).toString();
    bench.server.spoil("cs=10", firstPage); // from a market that heeds no cursor for this list
    pages.rowShown(9);
    bench.step();
    bench.settle();
    // Rows that are there already are not added a second time, and a page with nothing new ends
    // the list; otherwise it would ask without end.
    QCOMPARE(pages.cursor(), 10);
    QVERIFY(pages.isFinished());
}

void tst_AppPages::failedPageComesLater()
{
    MarketBench bench;
    AppPages pages(bench.market);
    pages.refresh({.useCursor = true});
    bench.settle();
    bench.server.spoil("cs=10", TestServer::Reply::fault(TestServer::Reply::Dropped));
    // The planted fault is used up by one request. The first round loses its page and stays at 10;
    // the second asks again for the same page and reaches 20.
    for (int count : {10, 20}) {
        pages.rowShown(9); // the last row; then it was scrolled away and back
        bench.step();
        bench.settle();
        QCOMPARE(pages.cursor(), count);
    }
}

void tst_AppPages::droppedPages()
{
    MarketBench bench;
    auto first = std::make_unique<AppPages>(bench.market), second = std::make_unique<AppPages>(bench.market);
    int answers = 0;
    first->onAnswer = [] { QFAIL("A replaced list hears nothing"); };
    second->onAnswer = [&] { ++answers; };
    first->refresh({});
    second->refresh({});
    second->refresh({.isBook = true});
    // Three refreshes leave one busy mark: on one market a newer list request takes the place of
    // the older, also across two AppPages.
    QCOMPARE(bench.busyCount(), 1);
    first.reset(); // and leaves the other's request alone
    bench.settle();
    QCOMPARE(answers, 1);
    // One row shows that the answer is that of the books; the list asked for before it would have
    // given ten.
    QCOMPARE(second->cursor(), 1);

    second->refresh({});
    second.reset();
    // Deleting the pages ends their request at once, before events run, and the settle() below
    // shows that no late answer reaches the deleted object.
    QCOMPARE(bench.busyCount(), 0);
    bench.settle();
    QCOMPARE(answers, 1);
}

void tst_AppPages::withoutAMarket()
{
    MarketBench bench;
    bench.server.die();
    AppPages pages(bench.market);
    int answers = 0;
    pages.onAnswer = [&] { ++answers; };
    pages.refresh({});
    bench.settle();
    // A failure calls onAnswer too, so a caller can stop waiting; isFailed() tells it from an
    // empty list.
    QVERIFY(answers == 1 && pages.isFailed());
    bench.server.revive();
    bench.server.spoil("ProductList", "<html>Log in to this network</html>");
    pages.refresh({});
    bench.settle();
    QVERIFY(answers == 2 && pages.isFinished() && !pages.isFailed()); // what is no list has no apps

    bench.market->setMarketUrl("");
    pages.refresh({});
    QCOMPARE(answers, 2); // never within the call
    bench.step();
    QVERIFY(answers == 3 && pages.isFinished());
    QCOMPARE(pages.emptyText(), plat::Bundle::text("No market"));
    QCOMPARE(bench.busyCount(), 0);
}

void tst_AppPages::memberMarkets()
{
    MarketBench bench;
    QVERIFY(bench.logIn());
    const MarketManager &market = *bench.market;
    using Markets = QList<MemberMarket>;
    const Markets joined =
        bench.loaded<Markets>([&](auto &load, auto &list) { market.getJoinMemberMarketList(load, list); });
    QCOMPARE(joined.value(0).name, "Book Club");
    // The member has joined a market and opened none, so a mix-up of the two lists would show.
    QVERIFY(
        bench.loaded<Markets>([&](auto &load, auto &list) { market.getMineMemberMarketList(load, list); }).isEmpty());
    const auto list = [&](const QString &condition) {
        return bench.loaded<Markets>([&](auto &load, auto &markets) {
            market.getMembershipStoreList(load, condition, MarketQuery::marketOrder(), markets);
        });
    };
    QCOMPARE(list(MarketQuery::joinedMarketCondition(market.ID())).value(0).openDay, "2023-11-02");
    QCOMPARE(list(MarketQuery::openedMarketCondition("82bo@example.com")).size(), 1);
    // Taken as part of the statement, ''='' would be true for each row and bring back the markets
    // of others.
    QVERIFY(list(MarketQuery::openedMarketCondition("x' OR ''='")).isEmpty());
}

void tst_AppPages::reviews()
{
    MarketBench bench;
    ReviewPages pages(bench.market, bench.details(MarketServer::Gallery));
    // Shows the last review as soon as rows arrive, so the next page is asked for without a
    // further call from the test.
    pages.onChange = [&] { pages.reviewShown(pages.cursor() - 1); };
    const auto read = [&] {
        for (int page = 0; page < 3; ++page) {
            bench.settle();
            bench.step(0.2);
        }
        return pages.cursor();
    };
    const auto isSent = [&](const QString &review) {
        return bench.reply([&](auto &load, auto &answer) { pages.send(load, "4.5", review, answer); }).isYes();
    };
    bench.server.spoil("cs=10", TestServer::Reply::fault(TestServer::Reply::Dropped));
    pages.loadReviewData();
    QCOMPARE(pages.cursor(), 0); // the user goes on meanwhile
    // The second page was lost, and a lost page is not asked for again until a row is shown.
    QCOMPARE(read(), 10);
    pages.reviewShown(9); // it was scrolled away and back
    QCOMPARE(read(), 12);
    QVERIFY(!isSent("Who am I?"));
    QCOMPARE(pages.cursor(), 12);

    QVERIFY(bench.logIn());
    // Sending a review reads the list again from the start, at cs=0; this makes that reading fail.
    bench.server.spoil("cs=0", TestServer::Reply::fault(TestServer::Reply::Dropped));
    QVERIFY(isSent("좋아요"));
    QCOMPARE(read(), 12); // the reviews that were read before stay
    QVERIFY(isSent("좋아요"));
    // Both reviews were stored, also the one whose reading failed: 12 + 2 = 14.
    QCOMPARE(read(), 14);
    const MarketReview newest = pages.reviews().first();
    QCOMPARE(QStringList({newest.userName, newest.point, newest.text}), QStringList({"Ann", "4.5", "좋아요"}));
    QCOMPARE(bench.busyCount(), 0);
}

static const TestCase s_case = testCase<tst_AppPages>();

#include "tst_AppPages.moc"
