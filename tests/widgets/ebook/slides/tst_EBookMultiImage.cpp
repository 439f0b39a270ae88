#include "../PicturePage.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/screen/Alert.h"
#include "samples/writer/Animation.h"
#include "support/TestCase.h"
#include "widgets/ebook/picture/EBookImage.h"
#include "widgets/ebook/picture/ImageEntryView.h"

#include <QTest>

namespace {

sample::EBookMultiImageAttrib &addGrid(sample::Form &form)
{
    auto &attrib = form.add<sample::EBookMultiImage>("W", {0, 100, 360, 300}).attrib;
    attrib.rows = 2;
    attrib.columns = 3;
    attrib.entries.fill({.cell = {90, 80}}, 6);
    return attrib;
}

} // namespace

class tst_EBookMultiImage : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void places_data();
    void places();
    void quiz();
    void touchedPictureSounds();
    void allGifsPlay();
};

void tst_EBookMultiImage::places_data()
{
    QTest::addColumn<bool>("isQuiz");
    QTest::addColumn<int>("columns");
    QTest::addColumn<QPointF>("fifth");
    QTest::addColumn<int>("buttons");
    QTest::newRow("plain") << false << 3 << QPointF(135, 20 + 3 * 20 + 80) << 0;
    QTest::newRow("a quiz keeps the caption's height twice") << true << 3 << QPointF(135, 20 + 3 * 10 + 80) << 7;
    QTest::newRow("no columns, no pictures") << true << 0 << QPointF() << 1;
}

void tst_EBookMultiImage::places()
{
    QFETCH(bool, isQuiz);
    QFETCH(int, columns);
    sample::Form form = PicturePage::described();
    auto &grid = addGrid(form);
    grid.isQuiz = isQuiz;
    grid.columns = columns;
    grid.titleHeight = 20;
    grid.captionHeight = 40;
    const PicturePage page(std::move(form));
    const ImageEntryView *fifth = page.all<ImageEntryView>().value(4);
    QTEST(fifth ? fifth->frame().topLeft() : QPointF(), "fifth");
    QTEST(int(page.all<plat::Button>().size()), "buttons");
}

void tst_EBookMultiImage::quiz()
{
    sample::Form form = PicturePage::described(R"(
        on W.28(isRight) { if (isRight) { log = log & "right "; } else { log = log & "wrong "; } }
        on 36(name) { log = log & "joy "; })");
    auto &grid = addGrid(form);
    grid.isQuiz = true;
    grid.rightAnswer = 3;
    grid.rightComment = "Yes";
    grid.wrongComment = "No";
    grid.captionHeight = 50;
    sample::Animation joy = sample::rotate(360);
    joy.target = "W";
    joy.trigger = 2600;
    form.animations.push_back(joy);
    PicturePage page(std::move(form));
    const QList<plat::Button *> buttons = page.all<plat::Button>();
    const QRectF first = page.all<ImageEntryView>()[0]->frame();
    QCOMPARE(buttons[0]->frame(), QRectF(first.left(), first.bottom() - 40, 40, 40));
    const auto check = [&](const QList<int> &picks) {
        for (const int number : picks)
            page.bench.tap(buttons[number - 1]);
        page.bench.tap(buttons.last());
        page.bench.step(2);
        const QList<plat::Label *> labels = page.all<plat::Label>().last(2);
        return labels[0]->text() + labels[1]->text();
    };
    QCOMPARE(check({3, 1}), "XNo");
    QVERIFY(!buttons[2]->isSelected());
    QCOMPARE(check({3}), "OYes");
    QVERIFY(!plat::shownAlert());
    check({3});
    QVERIFY(plat::shownAlert());
    QCOMPARE(page.log(), "wrong right joy");
}

void tst_EBookMultiImage::touchedPictureSounds()
{
    sample::Form form = PicturePage::described();
    addGrid(form).voices = {sample::VoiceInfo::recording(sample::wav(1), "one"),
                            sample::VoiceInfo::recording(sample::wav(1), "two")};
    PicturePage page(std::move(form));
    page.bench.tap(page.all<ImageEntryView>()[1]);
    const EBookSoundManager &player = page.find<EBookImage>("W")->soundManager();
    QVERIFY(player.isPlaying());
    QCOMPARE(player.loadedVoice().m_strVoiceMediaFile, "two");
    page.bench.step(2);
    page.bench.tap(page.all<ImageEntryView>()[2]); // the third picture has no voice
    QVERIFY(!player.isPlaying());
    QCOMPARE(page.raisedCount(53), 2);
}

void tst_EBookMultiImage::allGifsPlay()
{
    sample::Form form = PicturePage::described();
    auto &grid = addGrid(form);
    for (const int index : {0, 2}) {
        grid.entries[index] = PicturePage::entry(form, sample::gif({20, 20, 20}));
        grid.entries[index].cell = {90, 80};
    }
    grid.gifPlayCount = 1;
    PicturePage page(std::move(form));
    const auto colours = [&page] {
        QSet<QRgb> seen;
        for (const int index : {0, 2}) {
            const ImageEntryView *picture = page.all<ImageEntryView>()[index];
            const QPointF middle = picture->map(picture->bounds().center(), nullptr);
            seen << page.bench.pixel(middle.x(), middle.y()).rgb();
        }
        return seen;
    };
    const QSet<QRgb> first = colours();
    page.bench.step(0.25);
    QCOMPARE(colours().size(), 1);
    QVERIFY(colours() != first);
    page.bench.step(2);
    QCOMPARE(page.raisedCount(1519), 1);
}

static const TestCase s_case = testCase<tst_EBookMultiImage>();
#include "tst_EBookMultiImage.moc"
