/*
 * Tests the single picture widget, from reading its record to playing, tapping and replacing the
 * picture. addPicture puts one entry into a form, a test sets the fields it needs, and only then
 * is the form moved into a PicturePage, which holds the finished widgets. From there the tests
 * step the clock and look at the page's colour, the raised events and the script's log. Event 1519
 * goes with playing a GIF or setting a picture, 53 with a tap and 50 with a long press; property
 * 286 hides and shows the widget.
 */
#include "../PicturePage.h"
#include "platform/scroll/ScrollView.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Rtf.h"
#include "support/TestCase.h"
#include "widgets/ebook/picture/EBookImageAttrib.h"
#include "widgets/ebook/picture/EBookSingleImage.h"
#include "widgets/ebook/picture/ImageEntryView.h"

#include <QTest>

namespace {

// The result refers to the record inside the form, so callers finish their changes before they
// move the form away.
sample::EBookSingleImageAttrib &addPicture(sample::Form &form, const QByteArray &bytes = plainPicture(Qt::red))
{
    auto &attrib = form.add<sample::EBookSingleImage>("W", {20, 100, 200, 200}).attrib;
    attrib.entries = {PicturePage::entry(form, bytes)};
    return attrib;
}

QByteArray redGreenBlue()
{
    // Frames of 0.2, 0.4 and 0.6 s make a round of 1.2 s: red until 0.2 s, green until 0.6 s, then
    // blue. The unequal lengths let a test tell from the colour how far the GIF has come.
    return sample::gif({20, 40, 60});
}

QChar letterOf(const QColor &colour)
{
    // Red is asked first, so white and yellow also read as R, and whatever has little red and
    // green, even black, reads as B.
    return colour.red() > 100 ? u'R' : colour.green() > 100 ? u'G' : u'B';
}

} // namespace

class tst_EBookSingleImage : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void versions_data();
    void versions();
    void gif_data();
    void gif();
    void gifPlaysOnBesideAVoiceButNotOnALeftPage();
    void gifKeepsItsFrameWhenShownAgain();
    void click_data();
    void click();
    void longPress();
    void fadesOnce_data();
    void fadesOnce();
    void scriptChangesThePicture();
    void endOfGifMaySetTheNextPicture();
    void fliesInUnseen();
    void voiceEndsACourseStep();
};

void tst_EBookSingleImage::versions_data()
{
    // The rows go up through the record versions, and the last two columns tell what a version can
    // carry: the GIF count is kept from 102 on, the voices from 104 on. Below that the reader has
    // to fall back to 0 and to no voice, although the test sets both fields in every row.
    QTest::addColumn<int>("attribVersion");
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("gifCount");
    QTest::addColumn<bool>("hasVoice");
    QTest::newRow("texts as trees") << 136 << -1 << 0 << false;
    QTest::newRow("bare RTF") << 137 << 100 << 0 << false;
    QTest::newRow("RTF behind a flag") << 137 << 101 << 0 << false;
    QTest::newRow("GIF rule") << 137 << 102 << 3 << false;
    QTest::newRow("rollover and voices") << 137 << 104 << 3 << true;
    QTest::newRow("picture size") << 137 << 112 << 3 << true;
    QTest::newRow("transition") << 137 << 113 << 3 << true;
    QTest::newRow("links") << 137 << 115 << 3 << true;
}

void tst_EBookSingleImage::versions()
{
    QFETCH(int, attribVersion);
    QFETCH(int, version);
    sample::Form form;
    form.versions["__CAttrib"] = attribVersion;
    form.versions["__CEBookAttrib"] = version;
    const QByteArray text = sample::rtf("Text");
    auto &record = addPicture(form);
    record.entries = {{.angle = -30, .title = text, .caption = text, .cell = {-5, 7}}};
    record.gifPlayType = 2;
    record.gifPlayCount = 3;
    record.voices = {sample::VoiceInfo::recording("")};
    record.linkedForms = {"Next"};
    // These records are only there to be read past. If the reader took too much or too little of
    // one, the action behind them would not be found.
    form.add<sample::EBookMultiImage>("GRID").attrib.caption = text;
    form.add<sample::EBookSlideImage>("SLIDES").attrib.title = text;
    form.add<sample::EBookAvatar>("AVATAR");
    form.add<sample::Action>("LAST");

    const PicturePage page(std::move(form));
    QVERIFY(page.find<CAtom>("LAST"));
    const auto &attrib = *page.widget().getAttrib<EBookImageAttrib>();
    // Entries count from 1. The angle is brought into the full circle, -30 + 360 = 330, and a
    // negative cell width becomes 0 while the height of 7 stays.
    QCOMPARE(attrib.entry(1).nImageAngle, 330);
    QCOMPARE(QSize(attrib.entry(1).nWidth, attrib.entry(1).nHeight), QSize(0, 7));
    QCOMPARE(attrib.entry(1).rtfContentData, attribVersion > 136 ? text : "");
    QTEST(attrib.gifPlay.count, "gifCount");
    QTEST(attrib.hasRecording(1), "hasVoice");
}

// The frame at 0.1 s, 0.3 s and so on, with a "." for each end event before it.
void tst_EBookSingleImage::gif_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("count");
    QTest::addColumn<QString>("seen");
    // Type 0 counts rounds, with 0 for endless, and type 1 counts seconds; types 2 and 3 do the
    // same but wait for a tap. Two rounds end at 2.4 s, between the 12th look at 2.3 s and the
    // 13th at 2.5 s, so the dot follows twelve letters. Two seconds end after the 10th look at 1.9
    // s.
    QTest::newRow("two rounds end on the last frame") << 0 << 2 << "RGGBBBRGGBBB.BB";
    QTest::newRow("endless") << 0 << 0 << "RGGBBBRGGBBBRG";
    QTest::newRow("two seconds") << 1 << 2 << "RGGBBBRGGB.BBBB";
    // The dot in front is the event raised by the tap. Counted rounds raise none at their end,
    // while the counted second in the next row raises another after the fifth look, at 0.9 s.
    QTest::newRow("a round after a tap tells only of its start") << 2 << 1 << ".RGGBBBBBBBBBBB";
    QTest::newRow("a second after a tap") << 3 << 1 << ".RGGBB.BBBBBBBBB";
    // This type is tapped too, but stays on its first frame and raises nothing.
    QTest::newRow("an unknown type") << 4 << 1 << "RRRRRRRRRRRRRR";
}

void tst_EBookSingleImage::gif()
{
    QFETCH(int, type);
    QFETCH(int, count);
    sample::Form form = PicturePage::described();
    auto &record = addPicture(form, redGreenBlue());
    record.gifPlayType = type;
    record.gifPlayCount = count;
    PicturePage page(std::move(form));
    if (type >= 2)
        page.bench.tap(page.view());
    QString seen;
    for (int i = 0; i < 14; ++i) {
        // The first step is shorter, so that the looks fall between the changes of frame at 0.2,
        // 0.6 and 1.2 s and not on them.
        page.bench.step(i == 0 ? 0.1 : 0.2);
        // Adds one dot for each event raised since the last look; the dots already in the string
        // are the events counted so far.
        seen += QString(page.raisedCount(1519) - seen.count(u'.'), u'.') + letterOf(page.colour());
    }
    QTEST(seen, "seen");
}

void tst_EBookSingleImage::gifPlaysOnBesideAVoiceButNotOnALeftPage()
{
    sample::Form form = PicturePage::described();
    addPicture(form, redGreenBlue()).gifPlayCount = 2;
    form.add<sample::EBookSingleImage>("OTHER");
    PicturePage page(std::move(form));
    VariantX none;
    page.find<CAtom>("OTHER")->action(231, {}, none);
    page.widget().action(184, {}, none);
    // At 0.3 s the GIF has gone on to green, so neither action has held it back.
    page.bench.step(0.3);
    QCOMPARE(letterOf(page.colour()), u'G');

    // Stopping the sounds stops the GIF as well: playing on, it would be blue at 0.3 + 0.5 = 0.8
    // s.
    page.widget().stopSounds();
    page.bench.step(0.5);
    QCOMPARE(letterOf(page.colour()), u'G');
    page.widget().closeAtom();
    // The two rounds would have been over after 2.4 s. A closed widget must not raise their end
    // later.
    page.bench.step(3);
    QCOMPARE(page.raisedCount(1519), 0);
}

void tst_EBookSingleImage::gifKeepsItsFrameWhenShownAgain()
{
    sample::Form form = PicturePage::described();
    addPicture(form, redGreenBlue()).gifPlayCount = 1;
    PicturePage page(std::move(form));
    for (const QChar frame : {u'G', u'B'}) { // on its way, and at its end
        // The first pass stops at 0.3 s, within green. The second goes 2 s further, more than a
        // whole round, so the GIF has ended on blue.
        page.bench.step(frame == u'G' ? 0.3 : 2);
        for (const bool isHidden : {true, false})
            page.widget().setProperty(286, {}, isHidden);
        QCOMPARE(letterOf(page.colour()), frame);
    }
}

void tst_EBookSingleImage::click_data()
{
    QTest::addColumn<int>("fit");
    QTest::addColumn<bool>("isBook");
    QTest::addColumn<int>("clicks");
    QTest::addColumn<bool>("sounds");
    // With fit 2 both the click and the sound depend on the page being a book. Fit 4 makes the
    // picture zoomable: it sounds in a form too, but still raises a click in a book alone, and
    // only one for a tap.
    QTest::newRow("in a book") << 2 << true << 1 << true;
    QTest::newRow("in a form") << 2 << false << 0 << false;
    QTest::newRow("one that zooms counts once") << 4 << true << 1 << true;
    QTest::newRow("and sounds in a form too") << 4 << false << 0 << true;
}

void tst_EBookSingleImage::click()
{
    QFETCH(int, fit);
    QFETCH(bool, isBook);
    sample::Form form = PicturePage::described();
    auto &record = addPicture(form);
    record.entries[0].fit = fit;
    record.voices = {sample::VoiceInfo::recording(sample::wav(1))};
    PicturePage page(std::move(form), isBook);
    page.bench.tap(page.view());
    QTEST(page.raisedCount(53), "clicks");
    QTEST(page.find<EBookImage>("W")->soundManager().isPlaying(), "sounds");
    // Does nothing for a page without a scroll view. A zoom of 9 is held at 4, so the picture ends
    // up four times as wide as the view.
    for (plat::ScrollView *scroll : page.all<plat::ScrollView>()) {
        scroll->setZoom(9);
        QCOMPARE(page.all<ImageEntryView>().first()->frame().width(), 4 * page.view()->bounds().width());
    }
}

void tst_EBookSingleImage::longPress()
{
    sample::Form form = PicturePage::described();
    addPicture(form);
    PicturePage page(std::move(form));
    page.bench.hold(page.view(), 1);
    QCOMPARE(page.raisedCount(50), 1);
    // The long press takes the place of the click; letting go must not raise 53 as well.
    QCOMPARE(page.raisedCount(53), 0);
}

void tst_EBookSingleImage::fadesOnce_data()
{
    QTest::addColumn<int>("fit");
    QTest::newRow("in its place") << int(sample::ImageInfo::Stretched);
    QTest::newRow("can be zoomed") << int(sample::ImageInfo::Natural);
}

void tst_EBookSingleImage::fadesOnce()
{
    QFETCH(int, fit);
    sample::Form form = PicturePage::described();
    auto &record = addPicture(form, plainPicture(Qt::black, {200, 200}));
    record.entries[0].fit = fit;
    record.opacity = 50;
    // Black at half opacity on white gives about 255 / 2 = 127. If the opacity were applied twice,
    // to the picture and to its view, a quarter of the black would be left and the value would be
    // near 191.
    const int grey = PicturePage(std::move(form)).colour().red(); // on a white page
    QVERIFY2(grey >= 126 && grey <= 129, qPrintable(QString::number(grey)));
}

void tst_EBookSingleImage::scriptChangesThePicture()
{
    sample::Form form = PicturePage::described();
    addPicture(form);
    PicturePage page(std::move(form));
    page.install("blue.png", plainPicture(Qt::blue));
    // A missing file, an empty name and a web address are answered with Done but leave the picture
    // as it is. So does the 2 for property 486, as there is only one entry.
    for (const QString missing : {"none.png", "", "http://127.0.0.1/blue.png"})
        QCOMPARE(page.widget().setProperty(265, {}, missing), ScriptResult::Done);
    QCOMPARE(page.widget().setProperty(486, {}, 2), ScriptResult::Done);
    QCOMPARE(page.colour(), QColor(Qt::red));

    page.widget().setProperty(203, {}, QString("@DOCUMENT:/blue.png"));
    QCOMPARE(page.colour(), QColor(Qt::blue));
    // A still picture raises 1519 when it is set. The count of 1 also shows that the failed tries
    // above raised nothing.
    QCOMPARE(page.raisedCount(1519), 1);
    QCOMPARE(page.widget().getAttrib<EBookImageAttrib>()->entry(1).nImageStretch, 1);
    VariantX value;
    page.widget().getProperty(7, {}, value);
    QVERIFY(value.toStringX().endsWith("/blue.png"));
    // Once a script has set a picture of its own, the number of the entry can no longer be asked
    // for.
    QCOMPARE(page.widget().getProperty(486, {}, value), ScriptResult::NotServed);

    page.widget().setProperty(286, {}, true);
    QVERIFY(page.colour() != QColor(Qt::blue));
    page.widget().setProperty(286, {}, false);
    // Showing the widget again must not leave a second picture view beside the first.
    QCOMPARE(page.all<ImageEntryView>().size(), 1);
}

void tst_EBookSingleImage::endOfGifMaySetTheNextPicture()
{
    // The handler replaces the picture while the end of the GIF is still being told. That must not
    // run the handler again, or the log would hold more than one "end".
    sample::Form form =
        PicturePage::described(R"(on W.1519() { log = log & "end "; W.value = "@DOCUMENT:/still.png"; })");
    addPicture(form, redGreenBlue()).gifPlayCount = 1;
    PicturePage page(std::move(form));
    page.install("still.png", plainPicture(Qt::yellow));
    page.bench.step(3);
    QCOMPARE(page.log(), "end");
    QCOMPARE(page.colour(), QColor(Qt::yellow));
}

void tst_EBookSingleImage::fliesInUnseen()
{
    sample::Form form = PicturePage::described();
    addPicture(form);
    sample::Animation flight = sample::fly(sample::Animation::Appear, sample::Way::Left);
    flight.target = "W";
    flight.trigger = sample::Animation::FormOpens;
    form.animations.push_back(flight);
    PicturePage page(std::move(form));
    // A widget that is to appear by an animation is hidden from the start, so it does not flash up
    // in its place before the flight begins.
    QVERIFY(page.view()->isHidden());
    page.document->playAnimation();
    page.bench.step(2);
    QCOMPARE(page.colour(), QColor(Qt::red));
}

void tst_EBookSingleImage::voiceEndsACourseStep()
{
    sample::Form form = PicturePage::described(R"(on STEP.1521() { log = "done"; })");
    auto &record = addPicture(form);
    // The picture starts hidden, so seeing red later proves that the step has shown it.
    record.flags = sample::Attrib::Hidden;
    record.voices = {sample::VoiceInfo::recording(sample::wav(1))};
    sample::makeStep(form.add<sample::Action>("STEP"), {.execute = "W", .starts = true, .ends = true});
    PicturePage page(std::move(form));
    page.bench.tap(page.find<CAtom>("STEP")->getAtomView());
    // Half a second in, the 1 s voice is still playing beside the shown picture. After another
    // second it is over, and only then does the step raise 1521, which writes "done".
    page.bench.step(0.5);
    QCOMPARE(page.colour(), QColor(Qt::red));
    QVERIFY(page.find<EBookImage>("W")->soundManager().isPlaying());
    page.bench.step(1);
    QCOMPARE(page.log(), "done");
}

static const TestCase s_case = testCase<tst_EBookSingleImage>();
#include "tst_EBookSingleImage.moc"
