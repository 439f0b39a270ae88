/*
 * Writes, changes and deletes invoices through the app's forms, then reads the database behind the
 * app's back to see what was really stored. inForm() starts the app anew for each script, so later
 * steps work on saved data and not on what a form still holds. storedLines() joins the rows of one
 * table into a short text that can be compared at a glance. Each test has its own bench and
 * therefore the sample's original data.
 */
#include "Drive.h"
#include "foundation/io/SqliteLib.h"
#include "samples/invoices/InvoicesApp.h"
#include "support/TestCase.h"

#include <QDirIterator>
#include <QTest>

// A user writes an invoice with its lines, changes and deletes it, and leafs through the catalogue.
class tst_Invoices : public QObject
{
    Q_OBJECT

private slots:
    void lifeOfInvoice();
    void quoteTakesALineBetweenOthers();
    void basketBecomesAnInvoice();
    void catalogueLoadsBlocks();

private:
    static QStringList inForm(const QString &name, const QStringList &steps);
    // The argument is put behind FROM as it stands, so it may be a bare table name or a table with
    // a condition. The default is invoice 3, the first number that is free in the sample.
    static QString storedLines(const QString &invoice = "LINE WHERE NO = 3");
};

QStringList tst_Invoices::inForm(const QString &name, const QStringList &steps)
{
    return drive(sample::invoices().package,
                 QStringList{"wait", "press Invoices", "wait", "press " + name, "wait"} + steps);
}

QString tst_Invoices::storedLines(const QString &invoice)
{
    // The app keeps its database in some folder below the documents, so it is searched for by
    // name.
    QDirIterator files(FileLib::getDocumentsDirectory(), {"invoices.db"}, QDir::Files, QDirIterator::Subdirectories);
    SqliteLib file;
    // A missing database gives a text that no row can produce, which makes the failed comparison
    // explain itself.
    if (!files.hasNext() || !file.open(files.next()))
        return "no file";
    // The inner query sorts before group_concat() joins. A row with serial 2, product b and
    // quantity 2 becomes "2b2".
    return file.openScalar("SELECT group_concat(X, ' ') FROM (SELECT SERIAL || PRODUCT || QTY X FROM " + invoice +
                           " ORDER BY SERIAL)");
}

void tst_Invoices::lifeOfInvoice()
{
    const plat::Bench bench;
    QStringList steps{"tap NEW", "wait", "value NO", "tap CUSTOMER", "wait", "keys Ann", "back", "value CUSTOMER"};
    // Rows a, b and c get price 2 and quantities 1, 2 and 3, hence the total 2 * (1 + 2 + 3) = 12.
    for (int row = 0; row < 3; ++row) {
        steps << QStringLiteral("type PRODUCT[%1] %2").arg(row).arg(QChar('a' + row))
              << QStringLiteral("type PRICE[%1] 2").arg(row) << QStringLiteral("type QTY[%1] %2").arg(row).arg(row + 1);
    }
    // Saving twice must replace the lines, not add them a second time.
    steps += {"wait", "value TOTAL", "tap SAVE", "wait", "tap SAVE", "wait"};
    QCOMPARE(inForm("Invoice", steps), (QStringList{"3", "Ann", "12.00"}));
    QCOMPARE(storedLines(), "1a1 2b2 3c3");

    // DELETE_LINE removes the row touched last, here b. Row c moves up to index 1 and gets 9, so
    // the total is 2 * (1 + 9) = 20 and c is stored with serial 2.
    steps = {"value TOTAL", "type QTY[1] 4", "tap DELETE_LINE", "wait", "type QTY[1] 9", "wait", "value TOTAL"};
    QCOMPARE(inForm("Invoice", steps + QStringList{"tap SAVE", "wait"}), (QStringList{"12.00", "20.00"}));
    QCOMPARE(storedLines(), "1a1 2c9");

    // The line tapped last belongs to another invoice.
    steps = {"tap QTY[1]", "wait", "tap PREVIOUS", "wait", "tap DELETE_LINE", "wait", "value PRODUCT[1]"};
    QCOMPARE(inForm("Invoice", steps), QStringList("Screw 22 mm"));

    // Deleting asks first, and answer 0 agrees.
    QCOMPARE(inForm("Invoice", {"tap DELETE", "wait", "answer 0", "wait"}), QStringList());
    QCOMPARE(storedLines(), "");
}

void tst_Invoices::quoteTakesALineBetweenOthers()
{
    const plat::Bench bench;
    // The new line goes in at row 1, where the quantity was typed last. The nail moves to serial 3
    // and takes its unsaved 8 along.
    const QStringList steps{"type QTY[1] 8", "tap INSERT_LINE", "wait", "type PRODUCT[1] x",
                            "type QTY[1] 5", "tap SAVE",        "wait"};
    QCOMPARE(inForm("Quote", steps), QStringList());
    QCOMPARE(storedLines("QUOTE_LINE"), "1Screw 20 mm1000 2x5 3Nail 21 mm8");
}

void tst_Invoices::basketBecomesAnInvoice()
{
    const plat::Bench bench;
    // The order is stored as invoice 3 with a single line, and the customer's apostrophe must not
    // disturb the saving.
    const QStringList steps{"tap PRODUCT[1]",       "wait", "press To basket", "advance 1000", "type AMOUNT 12", "wait",
                            "type CUSTOMER O'Neil", "wait", "tap ORDER",       "wait"};
    QCOMPARE(inForm("Catalogue", steps), QStringList());
    QCOMPARE(storedLines(), "1Nail 20 mm12");
}

void tst_Invoices::catalogueLoadsBlocks()
{
    const plat::Bench bench;
    // Row 10 is asked for only after the list has been pulled up by 300 and has come to rest.
    const QStringList steps{"value PRODUCT[9]",      "tap PRODUCT[1]", // its circle still spreads while the row goes
                            "swipe 200 500 200 200", "advance 2000",   "wait", "value PRODUCT[10]"};
    QCOMPARE(inForm("Catalogue", steps), (QStringList{"Screw 23 mm", "Nail 23 mm"}));
}

static const TestCase s_case = testCase<tst_Invoices>();
#include "tst_Invoices.moc"
