/*
 * Works through the forms for customers and orders as a user would and checks what is kept, what
 * is shared and what closes. Each drive() is a new start of the app, while the bench keeps the
 * data between the starts of one test. The app opens on customer 003, Weber, so the scripts press
 * Previous twice to reach 001, O'Neil. Orders are numbered per customer, which several tests rely
 * on.
 */
#include "Drive.h"
#include "samples/customers/Customers.h"
#include "support/TestCase.h"

#include <QTest>

// A user fills a form with every kind of input, saves it, and finds it again.
class tst_Orders : public QObject
{
    Q_OBJECT

private slots:
    void fillAndFindAgain();
    void eachCustomerHasHisOrders();
    void numberComesLast();
    void receiverStays();
    void deletedCustomerTakesHisOrdersAlong();
    void nextCustomerReceivesNoOldOrders();
    void backClosesWhatLiesInFront();
    void tabGoesToTheNextField();
    void savingTellsAndDeletingAsks();
};

void tst_Orders::fillAndFindAgain()
{
    const plat::Bench bench;
    const sample::Package package = sample::customers();
    // Characters that mean something in quoted text, queries or formats, gathered in one note that
    // has to come back unchanged.
    const QString note = R"(It's \ 100 % "fine", #NO ?)";
    // Printed three times and compared by position: after typing, after reopening and at the next
    // start. An added name also shifts the indexes used below.
    const QStringList values{"value NO",         "value RECEIVER", "value NAME",  "value ITEM",
                             "value QTY",        "value PRICE",    "value TOTAL", "value ORDERED",
                             "value DELIVERY_M", "value CITY",     "value GIFT",  "value NOTE"};
    // Leads to O'Neil's orders, and is used again for the second start.
    const QStringList open{"wait", "press Previous", "wait", "press Previous", "wait", "press Orders", "wait"};

    QStringList steps = open + QStringList{"press New", "wait"};
    // Choosing from the list fills both RECEIVER and NAME, which is why neither is typed.
    steps << "tap CUSTOMER_LIST"
          << "wait"
          << "press O'Neil"
          << "wait";
    steps << "tap ITEM"
          << "wait"
          << "press Cups"
          << "wait";
    // The comma groups thousands and is dropped: 1,400.5 becomes 1400.50, and three pieces make
    // 4201.50.
    steps << "type PRICE 1,400.5"
          << "type QTY 3";
    // The day is tapped by its place in the calendar, and 확인, "OK", takes it over.
    steps << "tap ORDERED"
          << "wait"
          << "tap 297 446"
          << "wait"
          << "press 확인"
          << "wait";
    steps << "tap DELIVERY_P"
          << "tap GIFT";
    // Two letters are enough to have cities offered, whatever their case, and the press completes
    // the word.
    steps << "tap CITY"
          << "keys BU"
          << "wait"
          << "press Busan"
          << "wait";
    steps << "type NOTE " + note;
    steps << values << "press Save"
          << "wait"
          << "alert"
          << "press Close"
          << "wait";
    steps << "press Orders"
          << "wait" << values;
    const QStringList output = drive(package, steps);
    // Twelve values before saving, one line for the alert and twelve after reopening make 25.
    QCOMPARE(output.size(), 1 + 2 * values.size());
    const QStringList typed = output.mid(0, values.size());
    QCOMPARE(typed.mid(0, 7), QStringList({"3", "001", "O'Neil", "M", "3", "1400.50", "4201.50"}));
    // The chosen day depends on the date of the run, so only the length of the text is fixed.
    QCOMPARE(typed[7].size(), 8);
    // DELIVERY_M is read though DELIVERY_P was tapped: the two buttons share one value. A
    // backslash is printed doubled, so the expected note is changed in the same way.
    QCOMPARE(typed.mid(8), QStringList({"P", "Busan", "Y", QString(note).replace('\\', "\\\\")}));
    QCOMPARE(output[values.size()], "none");
    QCOMPARE(output.mid(1 + values.size()), typed);

    // The order is there at the next start too.
    QCOMPARE(drive(package, open + values), typed);
}

void tst_Orders::eachCustomerHasHisOrders()
{
    const plat::Bench bench;
    // Weber has a single order, so Previous can only bring up the message. It has to be answered
    // before the next press reaches the form.
    QStringList steps{"wait", "press Orders", "wait", "value NO", "press Previous", "wait", "alert"};
    steps += {"answer 0", "wait", "press New", "wait", "value RECEIVER", "value NAME"};
    steps += {"type NO 1", "type NOTE First", "press Save", "wait", "alert", "close", "wait"}; // O'Neil has a 1 too
    steps += {"press Previous", "wait", "press Previous", "wait", "press Orders", "wait", "press Previous", "wait"};
    // O'Neil's order 1 must show its own empty note and not "First", which was saved under the
    // same number for Weber.
    steps += {"value NO", "value NOTE"};
    QCOMPARE(drive(sample::customers(), steps),
             QStringList({"3", "This is the first one. | [확인]", "003", "Weber", "none", "1", ""}));
}

void tst_Orders::numberComesLast()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Orders", "wait", "press New", "wait", "tap CUSTOMER_LIST", "wait"};
    // The number is typed after the receiver has been chosen, and entering it must not reset the
    // fields that are already filled.
    steps += {"press O'Neil", "wait", "type NO 4", "wait", "value RECEIVER", "value NAME"};
    QCOMPARE(drive(sample::customers(), steps), QStringList({"001", "O'Neil"}));
}

void tst_Orders::receiverStays()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Orders", "wait", "tap CUSTOMER_LIST", "wait", "press O'Neil", "wait"};
    // A new order starts with Weber, whose form this is, but the saved one keeps O'Neil as its
    // receiver and stays in Weber's list.
    steps += {"press Save", "wait", "press New", "wait", "value NO", "value RECEIVER"};
    steps += {"press Previous", "wait", "value RECEIVER", "value NAME"};
    QCOMPARE(drive(sample::customers(), steps), QStringList({"4", "003", "001", "O'Neil"}));
}

void tst_Orders::deletedCustomerTakesHisOrdersAlong()
{
    const plat::Bench bench;
    // Answer 0 agrees to the deletion, after which the form offers 003 again as the next free
    // code.
    QStringList steps{"wait", "press Delete", "wait", "answer 0", "wait", "value CODE"};
    steps += {"press Orders", "wait", "value NAME"}; // not without a customer
    // Ann takes over code 003, so a summary other than zero would mean that Weber's orders were
    // still there.
    steps += {"type NAME Ann", "press Save", "wait", "value SUMMARY"};
    QCOMPARE(drive(sample::customers(), steps), QStringList({"003", "", "Orders: 0, pieces: 0"}));
}

// Who takes over the code of a deleted customer.
void tst_Orders::nextCustomerReceivesNoOldOrders()
{
    const plat::Bench bench;
    // An order of customer 002 is given to Weber, 003, before Weber is deleted and Ann receives
    // his code. An order that still named 003 would now appear to be hers, but 002 must show its
    // own name.
    QStringList steps{"wait", "press Previous", "wait", "press Orders", "wait", "tap CUSTOMER_LIST", "wait"};
    steps += {"press Weber", "wait", "press Save", "wait", "press Close", "wait", "press Next", "wait"};
    steps += {"press Delete", "wait", "answer 0", "wait", "type NAME Ann", "press Save", "wait", "value CODE"};
    steps += {"press Previous", "wait", "press Orders", "wait", "value RECEIVER", "value NAME"};
    QCOMPARE(drive(sample::customers(), steps), QStringList({"003", "002", "김민지"}));
}

void tst_Orders::backClosesWhatLiesInFront()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Orders", "wait", "type NOTE typed"};
    // A list, a choice, a calendar and a question are opened in turn. One "back" may close only
    // that, so the unsaved note is still there each time.
    for (const char *opener : {"CUSTOMER_LIST", "ITEM", "ORDERED", "DELETE"})
        steps << QString("tap ") + opener << "wait"
              << "back"
              << "wait"
              << "value NOTE";
    steps << "back"
          << "wait"
          << "value WANTED"; // of the form below
    // One "typed" for each opener, then the empty field of the form that has come to the front.
    QCOMPARE(drive(sample::customers(), steps), QStringList(4, "typed") << "");
}

void tst_Orders::tabGoesToTheNextField()
{
    const plat::Bench bench;
    QCOMPARE(drive(sample::customers(),
                   {"wait", "tap NEW", "wait", "tap NAME", "keys Ann\\tBonn\\n", "value NAME", "value CITY"}),
             QStringList({"Ann", "Bonn"}));
}

void tst_Orders::savingTellsAndDeletingAsks()
{
    const plat::Bench bench;
    const QStringList output =
        drive(sample::customers(), {"wait", "tap SAVE", "advance 600", "texts", "wait", "tap DELETE", "wait", "alert"});
    QVERIFY(output.contains("Saved"));
    // The buttons are 예, "yes", and 아니요, "no". They count from 0, so "answer 0" in the tests above
    // means yes.
    QCOMPARE(output.last(), "Delete this customer with all orders? | [예] [아니요]");
}

static const TestCase s_case = testCase<tst_Orders>();
#include "tst_Orders.moc"
