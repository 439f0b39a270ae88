#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Label.h"
#include "platform/services/Speech.h"
#include "samples/widgets/EBookTexts.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Wav.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/ebook/EBookClasses.h"
#include "widgets/ebook/rich/RichTextView.h"
#include "widgets/ebook/text/EBookText.h"
#include "widgets/ebook/text/EBookTextAttrib.h"

#include <QTest>

namespace {

// A text in lines that are 24 high, and a second one below it.
struct Page
{
    explicit Page(const QString &words = "Busy bees hum")
    {
        form.versions["__CEBookAttrib"] = 115;
        text.rtf = sample::rtf(words, 20);
        form.add<sample::EBookText>("BELOW", {20, 300, 300, 40}).attrib.rtf = sample::rtf("Below");
    }

    sample::Form form;
    sample::EBookTextAttrib &text = form.add<sample::EBookText>("TEXT", {20, 100, 300, 101}).attrib;
};

struct Shown : TestForm
{
    explicit Shown(Page &page) : TestForm(std::move(page.form))
    {
        open();
        bench.step();
    }

    void act(int id)
    {
        VariantX answer;
        text->action(id, {}, answer);
    }
    plat::View *box() const { return text->getAtomView()->views().front(); }
    int pixelsOf(const QColor &colour) const
    {
        const QImage picture = plat::Screen::picture(text->getAtomView());
        int count = 0;
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x)
                count += picture.pixel(x, y) == colour.rgb();
        }
        return count;
    }

    EBookText *text = find<EBookText>("TEXT");
};

} // namespace

class tst_EBookText : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void versions_data();
    void versions();
    void placement_data();
    void placement();
    void highlightStaysInItsLine();
    void boundWidgetsFollowOnce();
    void readAlong();
    void lateWordsStartEarlier();
    void typing();
    void wave();
    void spokenByAnAnimation();
    void inMultiMediaField();
};

void tst_EBookText::versions_data()
{
    QTest::addColumn<int>("attribVersion");
    QTest::addColumn<int>("bookVersion");
    QTest::newRow("before RTF") << 136 << 100;
    for (const int version : {100, 101, 103, 104, 108, 109})
        QTest::addRow("%d", version) << 137 << version;
}

void tst_EBookText::versions()
{
    QFETCH(int, attribVersion);
    QFETCH(int, bookVersion);
    Page page;
    page.form.versions["__CAttrib"] = attribVersion;
    page.form.versions["__CEBookAttrib"] = bookVersion;
    page.text.timeWords("Busy bees hum", 1);
    page.text.boundStyle = 1;
    const Shown shown(page);
    QVERIFY(shown.text && shown.find<EBookText>("BELOW"));
    QCOMPARE(shown.text->ttsString(), attribVersion > 136 ? "Busy bees hum" : "");
    const auto *attrib = shown.text->getAttrib<EBookTextAttrib>();
    QCOMPARE(attrib->m_MaskingInfo.m_listMaskingWord.size(), bookVersion >= 104 ? 3 : 0);
    QCOMPARE(attrib->m_ParagraphInfo.movesBoundWidgets(), bookVersion >= 109);
}

void tst_EBookText::placement_data()
{
    QTest::addColumn<QString>("words");
    QTest::addColumn<int>("align");
    QTest::addColumn<bool>("autoHeight");
    QTest::addColumn<QRectF>("frame");
    QTest::addColumn<double>("widgetHeight");
    const QString two = "Bee\nBee", five = "1\n2\n3\n4\n5";
    QTest::newRow("centred") << two << 1 << false << QRectF(0, 26.5, 300, 49) << 101.0;
    QTest::newRow("at the bottom, without shrinking") << two << 2 << true << QRectF(0, 52, 300, 49) << 101.0;
    QTest::newRow("the last line's end is no line") << two + '\n' << 2 << true << QRectF(0, 52, 300, 49) << 101.0;
    QTest::newRow("a long text scrolls") << five << 1 << false << QRectF(0, 0, 300, 101) << 101.0;
    QTest::newRow("or grows") << five << 1 << true << QRectF(0, 0, 300, 121) << 121.0;
}

void tst_EBookText::placement()
{
    QFETCH(QString, words);
    QFETCH(int, align);
    QFETCH(bool, autoHeight);
    Page page(words);
    page.text.verticalAlign = align;
    page.text.autoHeight = autoHeight;
    const Shown shown(page);
    QTEST(shown.box()->views().front()->frame(), "frame");
    QTEST(shown.text->getAtomView()->frame().height(), "widgetHeight");
}

void tst_EBookText::highlightStaysInItsLine()
{
    Page page;
    page.text.rtf = R"({\rtf1{\colortbl;\red255\green255\blue0;}\fs40 Bee\par\highlight1 Bee})";
    const Shown shown(page);
    QCOMPARE(shown.bench.pixel(23.5, 124), Qt::white);
    QCOMPARE(shown.bench.pixel(23.5, 126), Qt::yellow);
}

void tst_EBookText::boundWidgetsFollowOnce()
{
    Page page("1\n2\n3\n4\n5");
    page.text.autoHeight = true;
    page.text.boundStyle = 1;
    page.text.boundsStatus = {std::make_shared<sample::BoundsStatus>("BELOW", sample::BoundsStatus::MoveDown)};
    Shown shown(page);
    const auto gap = [&] {
        shown.text->refresh();
        shown.bench.step();
        return shown.find<EBookText>("BELOW")->getAtomView()->frame().top() -
               shown.text->getAtomView()->frame().bottom();
    };
    QCOMPARE(gap(), 99);
    QCOMPARE(shown.text->setProperty(203, {}, QString("Short")), ScriptResult::Done);
    QCOMPARE(gap(), 99);
    QCOMPARE(shown.text->getAtomView()->frame().height(), 25);
    QCOMPARE(shown.text->getAtomView()->views().size(), 1U);
}

void tst_EBookText::readAlong()
{
    Page page;
    page.text.voice = sample::VoiceInfo::recording(sample::wav(page.text.timeWords("Busy bees hum", 1)));
    page.text.palette = 2;
    Shown shown(page);
    const int black = shown.pixelsOf(Qt::black);
    shown.bench.tap(shown.text->getAtomView());
    QCOMPARE(shown.raisedCount(53), 1);
    shown.bench.step(1.5);
    shown.act(195); // pause
    const int blue = shown.pixelsOf(Qt::blue);
    QVERIFY(blue > black / 3 && blue < black * 2 / 3);
    shown.bench.step(10);
    QCOMPARE(shown.pixelsOf(Qt::blue), blue);

    shown.act(231); // play
    shown.bench.step(1.2);
    QVERIFY(shown.pixelsOf(Qt::blue) > blue);
    QCOMPARE(shown.raisedCount(1516), 0);
    shown.bench.step(1);
    QCOMPARE(shown.raisedCount(1516), 1);
    QCOMPARE(shown.pixelsOf(Qt::black), black);

    shown.act(231);
    shown.bench.step(1.5);
    shown.act(231); // a second time stops it
    QCOMPARE(shown.pixelsOf(Qt::black), black);
    shown.bench.step(5);
    QCOMPARE(shown.raisedCount(1516), 1);
}

void tst_EBookText::lateWordsStartEarlier()
{
    Page page;
    page.text.words = {{"Busy", 4.5, 4.5}, {"bees", 9, 10}};
    Shown shown(page);
    shown.text->playSounds();
    shown.bench.step(2.4);
    QCOMPARE(shown.pixelsOf(Qt::red), 0);
    shown.bench.step(0.2);
    QVERIFY(shown.pixelsOf(Qt::red) > 0);
}

void tst_EBookText::typing()
{
    Page page("llll");
    sample::Animation typing = sample::textTyping();
    typing.target = typing.triggerWidget = "TEXT";
    typing.speed = 5000; // a letter a second
    page.form.versions["_Animation"] = 113;
    page.form.animations.push_back(typing);
    Shown shown(page);
    const int black = shown.pixelsOf(Qt::black);
    shown.bench.tap(shown.text->getAtomView());
    shown.bench.step(0.5);
    QCOMPARE(shown.pixelsOf(Qt::black), 0);
    shown.bench.step(2);
    QVERIFY(shown.pixelsOf(Qt::black) > 0 && shown.pixelsOf(Qt::black) < black);
    shown.bench.step(2);
    QCOMPARE(shown.pixelsOf(Qt::black), black);
}

void tst_EBookText::wave()
{
    Page page("ab\nc");
    page.text.voice = sample::VoiceInfo::recording(sample::wav(1));
    page.text.verticalAlign = 2;
    Shown shown(page);
    int ends = 0;
    shown.text->playWaveAnimation({.speed = 0.2, .animationWillStop = [&] { ++ends; }}, 10, false);
    shown.bench.step(0.2);
    const plat::View *container = shown.box()->views().back()->views().front();
    QCOMPARE(container->frame(), QRectF(0, 43, 300, 58));
    const auto &letters = container->views();
    QCOMPARE(letters.size(), 3U);
    QCOMPARE(letters[2]->frame().topLeft(), QPointF(9, 29));
    QVERIFY(letters[0]->shown().frame().top() < -10);
    shown.bench.step(1);
    QCOMPARE(ends, 1);

    shown.text->playTypingAnimation({.speed = 1});
    shown.bench.step(0.5);
    QVERIFY(!letters[0]->isHidden() && letters[1]->isHidden());

    shown.bench.tap(shown.text->getAtomView(), {15, 60});
    QVERIFY(shown.text->soundManager().isPlaying());
    QCOMPARE(shown.raisedCount(53), 1);
}

void tst_EBookText::spokenByAnAnimation()
{
    Page page;
    page.form.versions["_Animation"] = 99;
    page.form.animations.push_back([](sample::Archive &archive) {
        archive.int32(100).int32(1001).int32(6).text("TEXT").int32(0).int32(100).text("BELOW").int32(0);
        archive.int32(1000).int32(0).int32(1).boolean(false).boolean(false).int32(-1).int32(4);
    });
    Shown shown(page);
    shown.bench.tap(shown.find<EBookText>("BELOW")->getAtomView());
    shown.bench.step(1);
    QVERIFY(plat::service<plat::Speech>().isSpeaking());
    shown.bench.step(5);
    QVERIFY(!plat::service<plat::Speech>().isSpeaking());
    QCOMPARE(shown.raisedCount(1519), 1);
}

void tst_EBookText::inMultiMediaField()
{
    plat::Bench bench;
    const auto text = std::make_shared<EBookText>();
    const auto attrib = std::make_shared<EBookTextAttrib>();
    text->setAttrib(attrib);
    plat::View *view = bench.screen().add(QRectF(20, 100, 200, 80));
    text->setWithIsRunTime(view);
    QCOMPARE(text->getProperVar(), "Runtime_EBookText");
    QStringList edited;
    text->setMultiMediaEditor([&](const QString &shown) { edited << shown; });
    for (const QByteArray &data : {QByteArray("입력화면"), sample::rtf("Rich")}) {
        attrib->setRtfData(data);
        text->initDrawItem();
        text->drawItem();
        bench.tap(view);
        bench.step(1);
    }
    QCOMPARE(edited, QStringList({"입력화면", "Rich"}));
    QCOMPARE(view->views().size(), 1U);
}

static const TestCase s_case = testCase<tst_EBookText>();
#include "tst_EBookText.moc"
