/*
 * Checks what the store's controls show and how they react, through pixels, texts, button states
 * and popup sizes. The star test draws a score and reads the image back as five characters, which
 * its data row must match. The login boxes and the popup are tapped as a user would, and the
 * states that follow are compared.
 */
#include "../StoreBench.h"
#include "platform/controls/Button.h"
#include "store/look/DOZStoreComboPopupView.h"
#include "store/look/StoreLook.h"
#include "support/TestCase.h"

#include <QTest>

// The stars, the price tag, the tick boxes of a login and the popup with choices.
class tst_StoreLook : public QObject
{
    Q_OBJECT

private slots:
    void stars_data();
    void stars();
    void stateText();
    void loginBoxes();
    void choices();
};

void tst_StoreLook::stars_data()
{
    QTest::addColumn<QString>("score");
    QTest::addColumn<QString>("stars");
    // The score also names the row. Scores beyond five, empty text and "nan" must still give five
    // stars' worth of characters.
    const auto row = [](const char *score, const char *stars) { QTest::addRow("score %s", score) << score << stars; };
    row("3.5", "***/.");
    row("4.1", "****/");
    row("5", "*****");
    row("1e9", "*****");
    row("", ".....");
    row("nan", ".....");
    row("-0.5", "/....");
    row("-1e99", ".....");
}

void tst_StoreLook::stars()
{
    QFETCH(QString, score);
    const plat::Bench bench;
    const QImage image = StoreLook::getScoreImage(score);
    // A lit point has far more red than blue, so grey or white doesn't count. The position is in
    // points and is scaled to the image's pixels.
    const auto isLit = [&](int x) {
        const QColor colour = image.pixelColor(QPoint(x, 8) * image.devicePixelRatio());
        return colour.red() > colour.blue() + 100;
    };
    QString stars;
    // Each star is 16 points wide and is probed on both sides of its middle. For 3.5 the fourth
    // star starts at 48: 57 is dark but 54 is lit, which gives '/'.
    for (int x = 0; x < 80; x += 16)
        stars += isLit(x + 9) ? '*' : isLit(x + 6) ? '/' : '.';
    QTEST(stars, "stars");
}

void tst_StoreLook::stateText()
{
    const plat::Bench bench({.language = "en"});
    QCOMPARE(StoreLook::stateText({}), "Free");
    QCOMPARE(StoreLook::stateText({.price = 12000}), "₩12000");
    // The status outranks the price: the same 12000 no longer shows once the app is installed.
    QCOMPARE(StoreLook::stateText({.price = 12000, .status = MarketAppInfo::Installed}), "Installed");
    QCOMPARE(StoreLook::stateText({.price = 12000, .status = MarketAppInfo::OtherVersion}), "Update");
}

void tst_StoreLook::loginBoxes()
{
    plat::Bench bench;
    auto *autoLogin = bench.screen().add<plat::Button>(QRectF(0, 100, 30, 30));
    auto *saveID = bench.screen().add<plat::Button>(QRectF(100, 100, 30, 30));
    StoreLook::linkLoginBoxes(*autoLogin, *saveID);
    QStringList states;
    // Ticking the automatic login ticks the saved ID too, which then can't be cleared until the
    // automatic login is off: 11, 11, 01, 00.
    for (plat::Button *box : {autoLogin, saveID, autoLogin, saveID}) {
        bench.tap(box);
        states << QString::number(autoLogin->isSelected()) + QString::number(saveID->isSelected());
    }
    QCOMPARE(states, QStringList({"11", "11", "01", "00"}));
}

void tst_StoreLook::choices()
{
    StoreBench bench;
    QList<int> chosen;
    auto asker = std::make_unique<QObject>();
    const auto ask = [&](const QStringList &texts) {
        // The QPointer turns null when the popup is destroyed, which is how the checks below see
        // it close.
        const QPointer popup = DOZStoreComboPopupView::ask(*asker, {.texts = texts}, [&](int row) { chosen << row; });
        bench.step();
        return popup;
    };

    auto popup = ask(QStringList(20, "many"));
    QCOMPARE(popup->dialogView().frame().size(), QSizeF(250, 350));
    bench.tap(popup, {10, 790}); // on the tab bar, which it covers
    bench.step();
    QVERIFY(!popup);

    popup = ask({"one", "two"});
    QCOMPARE(popup->dialogView().frame().height(), 146);
    QCOMPARE(popup->dialogView().frame().center(), popup->bounds().center());
    bench.press({"two"});
    QVERIFY(!popup);

    popup = ask({"one"});
    // With its asker gone the popup still shows its text, or press() would abort, but the choice
    // isn't reported. The list thus holds only the 1 from "two", which also proves that the tap
    // outside chose nothing.
    asker.reset();
    bench.press({"one"});
    QCOMPARE(chosen, QList<int>{1});
}

static const TestCase s_case = testCase<tst_StoreLook>();
#include "tst_StoreLook.moc"
