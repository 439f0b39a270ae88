/*
 * Checks that the settings screen of books selects the stored page alignment and stores a tapped
 * one.
 */
#include "book/EBookSettingViewController.h"
#include "platform/controls/Button.h"
#include "platform/io/Defaults.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_EBookSettingViewController : public QObject
{
    Q_OBJECT

private slots:
    void showsAndStoresTheChoice();
};

void tst_EBookSettingViewController::showsAndStoresTheChoice()
{
    plat::Bench bench;
    // Stored before the screen is made, so that the screen can start with it.
    plat::Defaults::set("PageScreenAlign", 1);
    const auto screen = std::make_shared<EBookSettingViewController>();
    plat::Controller::setRoot(screen);
    // The buttons follow two other views in the last group: alignment 1 is at index 2.
    const auto choice = [&](int align) {
        return static_cast<plat::Button *>(screen->view()->views().back()->views().at(size_t(align) + 1));
    };
    QVERIFY(choice(1)->isSelected());

    bench.tap(choice(2));
    QCOMPARE(choice(2)->title(), "전체 화면");
    QVERIFY(choice(2)->isSelected() && !choice(1)->isSelected());
    QCOMPARE(plat::Defaults::value("PageScreenAlign").toInt(), 2);
    // Takes the screen away while the bench still exists.
    plat::Controller::setRoot(nullptr);
}

static const TestCase s_case = testCase<tst_EBookSettingViewController>();

#include "tst_EBookSettingViewController.moc"
