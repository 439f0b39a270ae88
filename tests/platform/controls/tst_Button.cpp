#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Button;

namespace {

QImage plain(const QColor &colour, int size = 10)
{
    QImage image(size, size, QImage::Format_RGB32);
    image.fill(colour);
    return image;
}

} // namespace

// What a button shows in each state, and when it tells its owner.
class tst_Button : public QObject
{
    Q_OBJECT

private slots:
    void looksFallBack();
    void tapsInsideAlone();
    void handlerMayReplaceItselfAndItsButton();
    void titleAndIconStandSideBySide_data();
    void titleAndIconStandSideBySide();
    void heightOfAWrappedTitle();
    void aTitleSetInARefreshShowsInTheSameFrame();
};

void tst_Button::looksFallBack()
{
    plat::Bench bench;
    auto *button = bench.screen().add<Button>(QRectF(0, 0, 100, 40), "Save");
    button->setBack(plain(Qt::red));
    button->setBack(plain(Qt::green), Button::Selected);
    button->setTitle("Saved", Button::Selected);
    button->setTitle("No", Button::Disabled);
    const auto looks = [&](const QString &title, const QColor &back) {
        return button->title() == title && button->label().text() == title && bench.pixel(5, 5) == back;
    };
    QVERIFY(looks("Save", Qt::red));
    button->setSelected(true);
    QVERIFY(looks("Saved", Qt::green));
    plat::Screen::press({50, 20});
    QVERIFY(looks("Saved", Qt::green)); // no look of its own while touched
    plat::Screen::release();
    button->setEnabled(false);
    button->setSelected(false);
    QVERIFY(looks("No", Qt::red));
    button->setEnabled(true);
    QVERIFY(looks("Save", Qt::red));
}

void tst_Button::tapsInsideAlone()
{
    plat::Bench bench;
    auto *button = bench.screen().add<Button>(QRectF(100, 100, 100, 40), "Go");
    QString heard;
    button->onPress = [&](Button &) { heard += 'p'; };
    button->onTap = [&](Button &) { heard += 't'; };
    bench.tap(button);
    QCOMPARE(heard, "pt");
    bench.drag(button, {0, 90});
    QCOMPARE(heard, "ptp");
    button->setEnabled(false);
    bench.tap(button);
    QCOMPARE(heard, "ptp");
    button->setSelected(true);
    QCOMPARE(heard, "ptp"); // only fingers are told
}

void tst_Button::handlerMayReplaceItselfAndItsButton()
{
    plat::Bench bench;
    const QPointer<Button> button = bench.screen().add<Button>(QRectF(0, 0, 100, 40), "Close");
    int taps = 0;
    button->onTap = [&, text = QString("kept until the end")](Button &b) {
        b.onTap = {};
        b.remove();
        taps += text.size();
    };
    bench.tap(button);
    bench.step();
    QCOMPARE(taps, 18);
    QVERIFY(!button);
}

void tst_Button::titleAndIconStandSideBySide_data()
{
    QTest::addColumn<int>("align");
    QTest::addColumn<bool>("iconLast");
    QTest::addColumn<QMarginsF>("title");
    QTest::addColumn<double>("iconX");
    QTest::addColumn<double>("titleX"); // for a title of width w in a button of width 200: this plus the share of w
    QTest::addColumn<double>("share");
    const QMarginsF none;
    QTest::newRow("both in the middle") << int(Qt::AlignCenter) << false << none << 95.0 << 105.0 << -0.5;
    QTest::newRow("left") << int(Qt::AlignLeft | Qt::AlignVCenter) << false << none << 0.0 << 10.0 << 0.0;
    QTest::newRow("left, icon last") << int(Qt::AlignLeft | Qt::AlignVCenter) << true << none << 0.0 << 0.0 << 0.0;
    QTest::newRow("right") << int(Qt::AlignRight | Qt::AlignVCenter) << false << none << 190.0 << 200.0 << -1.0;
    QTest::newRow("title moved") << int(Qt::AlignLeft | Qt::AlignVCenter) << false << QMarginsF(-10, 0, 0, 0) << 0.0
                                 << 0.0 << 0.0;
}

void tst_Button::titleAndIconStandSideBySide()
{
    QFETCH(int, align);
    QFETCH(bool, iconLast);
    QFETCH(QMarginsF, title);
    QFETCH(double, iconX);
    QFETCH(double, titleX);
    QFETCH(double, share);
    plat::Bench bench;
    auto *button = bench.screen().add<Button>(QRectF(0, 0, 200, 40), "Title");
    button->setIcon(plain(Qt::red));
    button->setAlign(Qt::Alignment(align));
    button->setIconLast(iconLast);
    button->setInsets(title, {});
    plat::Screen::update();
    const double width = button->label().frame().width();
    QCOMPARE(width, plat::textSize("Title", button->label().font()).width());
    QCOMPARE(button->label().frame().left(), titleX + share * width);
    const QRectF icon = button->views().front()->frame();
    QCOMPARE(icon.left(), iconX + (iconLast ? width : share * width));
    QCOMPARE(icon.center().y(), 20);
}

void tst_Button::heightOfAWrappedTitle()
{
    plat::Bench bench;
    auto *button = bench.screen().add<Button>(QRectF(0, 0, 80, 200), "a title of several words");
    button->label().setLines(0);
    plat::Screen::update();
    const QSizeF size = plat::textSize(button->title(), button->label().font(), {80, 0});
    QVERIFY(size.height() > 2 * plat::lineHeight(button->label().font()));
    QCOMPARE(button->label().frame().height(), size.height());
    const double line = plat::lineHeight(button->label().font());
    for (const auto &[room, lines] : {std::pair(2.4, 2), {1.6, 2}, {0.5, 1}}) { // the last one ends with dots
        button->setFrame({0, 0, 80, room * line});
        plat::Screen::update();
        QCOMPARE(button->label().frame().height(), lines * line);
    }
    button->setAlign(Qt::AlignTop); // then the second line would lack its lower half
    button->setFrame({0, 0, 80, 1.5 * line});
    plat::Screen::update();
    QCOMPARE(button->label().frame().height(), line);
}

void tst_Button::aTitleSetInARefreshShowsInTheSameFrame()
{
    struct Form : plat::View
    {
        using View::View;
        void refresh(const QRectF &) override { button->setTitle("Save"); }
        Button *button = add<Button>(QRectF(0, 0, 100, 40));
    };
    plat::Bench bench;
    const Form *form = bench.screen().add<Form>(QRectF(0, 0, 100, 40));
    plat::Clock::step(0);
    QVERIFY(form->button->label().frame().width() > 10);
}

static const TestCase s_case = testCase<tst_Button>();

#include "tst_Button.moc"
