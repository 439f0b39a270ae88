#include "../PicturePage.h"
#include "platform/controls/Button.h"
#include "support/FileServer.h"
#include "support/TestCase.h"
#include "widgets/ebook/picture/EBookImage.h"
#include "widgets/ebook/picture/ImageEntryView.h"
#include "widgets/ebook/slides/EBookAnimationView.h"
#include "widgets/ebook/slides/SlideStrip.h"

#include <QTest>

namespace {

using Show = sample::EBookSlideImageAttrib;

const QList<QColor> g_colours{Qt::red, Qt::green, Qt::blue, Qt::yellow};

// Four slides in 300 by 250 points. The script notes their numbers as they are chosen.
struct Described
{
    explicit Described(int transition = Show::Slide)
    {
        show.transition = transition;
        for (const QColor &colour : g_colours)
            show.entries.append(PicturePage::entry(form, plainPicture(colour)));
    }

    sample::Form form = PicturePage::described(R"(on W.52(number) { log = log & number; })");
    Show &show = form.add<sample::EBookSlideImage>("W", {20, 100, 300, 250}).attrib;
};

int shownSlide(PicturePage &page)
{
    page.bench.step(1.5);
    return int(g_colours.indexOf(page.colour())) + 1;
}

} // namespace

class tst_EBookSlideImage : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void places_data();
    void places();
    void transitions_data();
    void transitions();
    void largePhotosWait();
    void viewGoesBeforeTheWidget();
    void halfTransparent();
    void timer();
    void arrows();
    void scriptJumps();
    void lastWordDuringATurn_data();
    void lastWordDuringATurn();
    void scriptShowsWhatACourseHid();
    void slidesFromTheServer();
    void gifOfTheSlidePlaysOnce();
    void arrowsAndJumpsTurnToo_data();
    void arrowsAndJumpsTurnToo();
    void cubeTurnsOneByOne();
    void cubeShrinksSmoothly();
};

void tst_EBookSlideImage::places_data()
{
    QTest::addColumn<int>("buttons");
    QTest::addColumn<int>("side");
    QTest::addColumn<int>("align");
    QTest::addColumn<int>("width");
    QTest::addColumn<QRectF>("second");
    QTest::addColumn<QRectF>("area");
    QTest::newRow("centred below") << 0 << 3 << 1 << 20 << QRectF(129, 238, 20, 10) << QRectF(0, 30, 300, 206);
    QTest::newRow("at the end above") << 1 << 1 << 2 << 20 << QRectF(234, 32, 20, 10) << QRectF(0, 44, 300, 206);
    QTest::newRow("on the left") << 2 << 0 << 0 << 20 << QRectF(2, 44, 20, 10) << QRectF(24, 30, 276, 220);
    QTest::newRow("centred on the right") << 3 << 2 << 1 << 20 << QRectF(282, 129, 20, 10) << QRectF(0, 30, 276, 220);
    QTest::newRow("spread ones shrink") << 0 << 3 << 3 << 90 << QRectF(75, 238, 75, 10) << QRectF(0, 30, 300, 206);
    QTest::newRow("spread below the title") << 0 << 0 << 3 << 20 << QRectF(2, 107, 20, 10) << QRectF(24, 30, 276, 220);
    QTest::newRow("none leave their room") << 5 << 3 << 0 << 20 << QRectF(24, 238, 20, 10) << QRectF(0, 30, 300, 220);
    QTest::newRow("also above") << 5 << 1 << 0 << 20 << QRectF(24, 32, 20, 10) << QRectF(0, 30, 300, 220);
    QTest::newRow("arrows take a fifth") << 4 << 0 << 0 << 20 << QRectF(2, 44, 20, 10) << QRectF(44, 30, 212, 220);
}

void tst_EBookSlideImage::places()
{
    QFETCH(int, buttons);
    QFETCH(int, side);
    QFETCH(int, align);
    QFETCH(int, width);
    Described described;
    described.show.buttons = buttons;
    described.show.side = side;
    described.show.align = align;
    described.show.buttonSize = {width, 10};
    described.show.titleHeight = 30; // without a text
    const PicturePage page(std::move(described.form));
    const plat::Button *second = page.all<plat::Button>()[1];
    QTEST(second->frame().translated(second->parentView()->frame().topLeft()), "second");
    QTEST(page.all<SlideStrip>().first()->frame(), "area");
}

void tst_EBookSlideImage::transitions_data()
{
    QTest::addColumn<int>("transition");
    QTest::addColumn<QPointF>("back");
    QTest::addColumn<QString>("chosen");
    QTest::newRow("fade") << 0 << QPointF(130, 0) << "32";
    QTest::newRow("slide") << 1 << QPointF(180, 0) << "32";
    QTest::newRow("cube") << 2 << QPointF(100, 0) << "32";
    QTest::newRow("covers") << 3 << QPointF(180, 0) << "32";
    QTest::newRow("upright ring") << 5 << QPointF(0, 180) << "32";
}

void tst_EBookSlideImage::transitions()
{
    QFETCH(int, transition);
    QFETCH(QPointF, back);
    PicturePage page(Described(transition).form);
    QCOMPARE(shownSlide(page), 1);
    const QList<plat::Button *> buttons = page.all<plat::Button>();
    page.bench.tap(buttons[2]);
    QCOMPARE(shownSlide(page), 3);
    page.bench.drag(page.view(), back, 0.15);
    QCOMPARE(shownSlide(page), 2);
    QVERIFY(buttons[1]->isSelected() && !buttons[2]->isSelected());
    QCOMPARE(page.raisedCount(53), 0);
    page.bench.tap(page.view());
    QCOMPARE(page.raisedCount(53), 1);
    QTEST(page.log(), "chosen");
}

void tst_EBookSlideImage::largePhotosWait()
{
    PicturePage page(Described().form);
    QCOMPARE(page.all<ImageEntryView>().size(), 1);
    page.bench.step(1);
    QCOMPARE(page.all<ImageEntryView>().size(), 2); // the first slide and its neighbour
    page.bench.tap(page.all<plat::Button>()[3]);
    QCOMPARE(shownSlide(page), 4);
}

void tst_EBookSlideImage::viewGoesBeforeTheWidget()
{
    PicturePage page(Described().form);
    page.bench.tap(page.all<plat::Button>()[2]);
    page.view()->remove();
    page.bench.step(1.5); // the neighbours of the slide were still to come
}

void tst_EBookSlideImage::halfTransparent()
{
    for (const int transition : {int(Show::Fade), int(Show::Slide)}) {
        Described described(transition);
        described.show.opacity = 50;
        PicturePage page(std::move(described.form));
        const int before = page.colour().green(); // of a red slide on a white page
        page.bench.tap(page.all<plat::Button>()[2]);
        page.bench.step(1.5);
        const int after = page.colour().green(); // of a blue one
        QVERIFY2(qAbs(before - 128) < 3 && qAbs(after - 128) < 3, qPrintable(QString("%1 %2").arg(before).arg(after)));
    }
}

void tst_EBookSlideImage::timer()
{
    for (const bool isBook : {true, false}) {
        Described described;
        described.show.cycle = 2;
        PicturePage page(std::move(described.form), isBook);
        page.bench.step(9.5);
        page.bench.tap(page.all<plat::Button>()[2]);
        page.bench.step(1.5); // the period has begun anew
        page.widget().closeAtom();
        page.bench.step(5);
        QCOMPARE(page.log(), isBook ? "3" : "23413");
    }
}

void tst_EBookSlideImage::arrows()
{
    Described described(Show::Fade);
    described.show.buttons = Show::Arrows;
    for (const QString name : {"1", "2", "3", "4"})
        described.show.voices.append(sample::VoiceInfo::recording(sample::wav(1), name));
    PicturePage page(std::move(described.form));
    const QList<plat::Button *> arrows = page.all<plat::Button>().last(2);
    page.bench.tap(arrows[1]);
    QCOMPARE(shownSlide(page), 2);
    page.bench.drag(page.view(), {-100, 0}, 0.15);
    QCOMPARE(shownSlide(page), 3);
    page.bench.tap(arrows[1]);
    QCOMPARE(shownSlide(page), 4);
    QVERIFY(!arrows[0]->isHidden() && arrows[1]->isHidden());
    QCOMPARE(page.find<EBookImage>("W")->soundManager().loadedVoice().m_strVoiceMediaFile, "4");
    QCOMPARE(page.log(), "3");
}

void tst_EBookSlideImage::scriptJumps()
{
    PicturePage page(Described(Show::Fade).form);
    page.bench.tap(page.all<plat::Button>()[1]); // the slides now lie on top of each other
    page.widget().setProperty(486, {}, 3);
    QCOMPARE(page.log(), "2");
    page.widget().setProperty(486, {}, 4); // there is no fifth slide
    QCOMPARE(shownSlide(page), 4);
    QCOMPARE(page.log(), "24");
    VariantX number;
    page.widget().getProperty(483, {}, number);
    QCOMPARE(number.toInt(), 4);
    page.bench.tap(page.all<plat::Button>()[0]);
    QCOMPARE(shownSlide(page), 1);
}

void tst_EBookSlideImage::lastWordDuringATurn_data()
{
    QTest::addColumn<int>("transition");
    QTest::newRow("slide") << 1;
    QTest::newRow("covers") << 3;
}

void tst_EBookSlideImage::lastWordDuringATurn()
{
    QFETCH(int, transition);
    PicturePage page(Described(transition).form);
    const auto number = [&page] {
        VariantX value;
        page.widget().getProperty(483, {}, value);
        return value.toInt();
    };
    page.bench.drag(page.view(), {-180, 0}, 0.15);
    page.bench.step(0.1);
    page.widget().setProperty(486, {}, 3);
    QCOMPARE(shownSlide(page), 4);
    QCOMPARE(number(), 4);
    QCOMPARE(page.log(), "4");

    page.bench.tap(page.all<plat::Button>()[0]);
    page.bench.step(0.2);
    page.bench.tap(page.view()); // the slide that passes by
    QCOMPARE(shownSlide(page), number());
}

void tst_EBookSlideImage::scriptShowsWhatACourseHid()
{
    PicturePage page(Described().form);
    page.widget().courseStudyVisible(true);
    QCOMPARE(shownSlide(page), 0);
    page.widget().setProperty(286, {}, false);
    QCOMPARE(shownSlide(page), 1);
}

void tst_EBookSlideImage::slidesFromTheServer()
{
    TestServer server;
    FileServer files(server);
    files.put("a&b.png", plainPicture(Qt::yellow));
    PicturePage page(Described().form);
    page.appSetting->setServerUri(server.url());
    page.bench.tap(page.all<plat::Button>()[3]);
    page.widget().setProperty(265, CVarArrayX::arguments({1084}), QString("missing.png"));
    QCOMPARE(shownSlide(page), 4);
    VariantX names;
    names.makeVarArray().add(QString("a&b.png$Holiday.png"));
    names.makeVarArray().add(QString("missing.png"));
    page.widget().setProperty(265, CVarArrayX::arguments({1084}), names);
    QCOMPARE(shownSlide(page), 4);
    QCOMPARE(page.all<plat::Button>().size(), 2);
    VariantX number;
    page.widget().getProperty(6, {}, number);
    QCOMPARE(number.toInt(), 1);
}

void tst_EBookSlideImage::gifOfTheSlidePlaysOnce()
{
    Described described;
    described.show.entries[1] = PicturePage::entry(described.form, sample::gif({20, 20, 20}));
    PicturePage page(std::move(described.form));
    const int before = page.raisedCount(1519);
    page.bench.tap(page.all<plat::Button>()[1]);
    QCOMPARE(shownSlide(page), 3);                // the last frame of the GIF
    QCOMPARE(page.raisedCount(1519) - before, 2); // for the slide that was left, and for this one
}

void tst_EBookSlideImage::arrowsAndJumpsTurnToo_data()
{
    QTest::addColumn<int>("transition");
    QTest::newRow("cube") << 2;
    QTest::newRow("covers") << 3;
    QTest::newRow("ring") << 4;
}

void tst_EBookSlideImage::arrowsAndJumpsTurnToo()
{
    QFETCH(int, transition);
    Described described(transition);
    described.show.buttons = Show::Arrows;
    described.show.side = 3; // buttons would stand below, and here they take no width
    described.show.buttonSize = {40, 10};
    PicturePage page(std::move(described.form));
    const QPointF besideArrow = page.view()->map({60, 100}, nullptr);
    QCOMPARE(page.bench.pixel(besideArrow.x(), besideArrow.y()), Qt::red);
    const QList<plat::Button *> arrows = page.all<plat::Button>().last(2);
    page.bench.tap(arrows[1]);
    QCOMPARE(shownSlide(page), 2);
    page.widget().setProperty(486, {}, 3);
    QCOMPARE(shownSlide(page), 4);
    QVERIFY(arrows[1]->isHidden());
    page.bench.tap(arrows[0]);
    QCOMPARE(shownSlide(page), 3);
    QCOMPARE(page.log(), "4");
}

void tst_EBookSlideImage::cubeTurnsOneByOne()
{
    plat::Bench bench;
    auto *cube = bench.screen().add<EBookAnimationView>(QRectF(0, 100, 300, 200), QList<QImage>(4), 0.8);
    QList<int> turns;
    cube->onChangeIndex = [&](int index) { turns.append(index); };
    bench.drag(cube, {-61, 0});
    bench.drag(cube, {-61, 0}); // refused, since it turns
    for (const int index : {-1, 4, 3})
        cube->movePage(index); // 3 waits
    bench.step(1.5);
    bench.drag(cube, {59, 0});
    bench.drag(cube, {61, 0});
    QCOMPARE(turns, QList({1, 2}));
}

void tst_EBookSlideImage::cubeShrinksSmoothly()
{
    plat::Bench bench;
    QImage red(300, 200, QImage::Format_RGB32);
    red.fill(Qt::red);
    auto *cube = bench.screen().add<EBookAnimationView>(QRectF(0, 100, 300, 200), QList<QImage>(2, red), 0.8);
    cube->movePage(1);
    bench.step(0.05);
    QCOMPARE(bench.pixel(280, 290), Qt::red); // near its corner
}

static const TestCase s_case = testCase<tst_EBookSlideImage>();
#include "tst_EBookSlideImage.moc"
