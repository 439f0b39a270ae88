#include "PlayingForm.h"
#include "engine/animation/sound/SoundEffectFile.h"
#include "engine/app/AppManager.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/PageTurner.h"
#include "foundation/io/FileLib.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

// What all kinds of animation share: name, sound effect, targets, and what follows the end.
class tst_AnimationBase : public QObject
{
    Q_OBJECT

private slots:
    void names_data();
    void names();
    void soundFile_data();
    void soundFile();
    void soundEffect_data();
    void soundEffect();
    void waitingForTheSound();
    void endEvents();
    void cancelledEndEvent();
    void pageMove_data();
    void pageMove();
    void noPageMoveOnceThePageIsLeft();
    void helper();
    void targets();
    void circleWithoutDuration();
    void scriptStartsByName();
    void handlerClosesTheForm();
    void closingWithValuesStopsAll();
    void triggers_data();
    void triggers();
};

namespace {

void putFile(const QString &name, const QByteArray &bytes)
{
    const QString path = AppManager::getAppsPath() + "/Show/assets/model_archive/" + name;
    if (!QDir().mkpath(path.section('/', 0, -2)) || !FileLib::makeFile(path, bytes))
        qFatal("Cannot write %s", qPrintable(name));
}

// A book of four pages
class Book : public TestScreen, public PageTurner
{
public:
    PageTurner *pPageManager() const override { return const_cast<Book *>(this); }
    int nTotalPages() const override { return 4; }
    bool moveToPage(int page) override { return note(QString::number(page)); }
    bool moveNextPage() override { return note("next"); }
    bool movePrevPage() override { return note("previous"); }

    QString moves = "";

private:
    bool note(const QString &move)
    {
        moves += move;
        return true;
    }
};

} // namespace

void tst_AnimationBase::names_data()
{
    QTest::addColumn<int>("majorType");
    QTest::addColumn<int>("subType");
    QTest::addColumn<QString>("name");
    QTest::newRow("appearing") << 0 << 9 << "Spread5";
    QTest::newRow("the same kind, disappearing") << 2 << 9 << "Fold5";
    QTest::newRow("a word that the store translates") << 1 << 4 << "Size5";
    QTest::newRow("a pair without a word has the number alone") << 1 << 2 << "5";
}

void tst_AnimationBase::names()
{
    QFETCH(int, majorType);
    QFETCH(int, subType);
    plat::Bench bench;
    plat::Device::current().language = "ko";
    Plain animation;
    animation.attrib().animationMajorType = majorType;
    animation.attrib().animationSubType = subType;
    animation.attrib().nAnimationIndex = 4;
    QTEST(animation.toString(), "name");
}

void tst_AnimationBase::soundFile_data()
{
    QTest::addColumn<QStringList>("files");
    QTest::addColumn<QString>("book");
    QTest::addColumn<QString>("found");
    QTest::newRow("its own number before one that holds the digit")
        << QStringList{"Media/12_a.wav", "Media/1_b.wav"} << ""
        << "Media/1_b.wav";
    QTest::newRow("else the digit anywhere") << QStringList{"Media/a.wav", "Media/s1.wav"} << ""
                                             << "Media/s1.wav";
    QTest::newRow("the form's own first") << QStringList{"Media/1_a.wav", "Media/F1.QPM/1_b.wav"} << ""
                                          << "Media/F1.QPM/1_b.wav";
    QTest::newRow("not the folder of another form") << QStringList{"Media/1_G.QPM/1_a.wav"} << ""
                                                    << "";
    QTest::newRow("a book inside the app") << QStringList{"Media/1_a.wav", "Tale/Media/1_b.wav"} << "Tale"
                                           << "Tale/Media/1_b.wav";
    QTest::newRow("no folder") << QStringList{"1_a.wav"} << ""
                               << "";
}

void tst_AnimationBase::soundFile()
{
    QFETCH(QStringList, files);
    QFETCH(QString, book);
    PlayingForm form;
    form.document->setFileName("F1.QPM");
    form.appSetting->setAppName(book);
    form.appSetting->setParentappName(book.isEmpty() ? "" : "QPM");
    for (const QString &name : files)
        putFile(name, name.toUtf8());
    QTEST(QString::fromUtf8(readSoundEffect(*form.document, 1)), "found");
}

void tst_AnimationBase::soundEffect_data()
{
    QTest::addColumn<int>("number");
    QTest::addColumn<int>("runs");
    QTest::addColumn<bool>("endsWithAnimation");
    QTest::addColumn<int>("seconds");
    QTest::newRow("once") << 10 << 1 << false << 1;
    QTest::newRow("outlasts the animation") << 10 << 3 << false << 3;
    QTest::newRow("without end") << 10 << 0 << false << 5;
    QTest::newRow("ends with the animation") << 10 << 0 << true << 2;
    QTest::newRow("0 is no sound, though a name holds it") << 0 << 1 << false << 0;
    QTest::newRow("a file without sound") << 7 << 1 << false << 0;
}

void tst_AnimationBase::soundEffect()
{
    QFETCH(int, number);
    QFETCH(int, runs);
    QFETCH(bool, endsWithAnimation);
    PlayingForm form;
    putFile("Media/10_bell.wav", sample::wav(1));
    putFile("Media/7_bad.wav", "no sound");
    Plain &animation = form.animate(2);
    animation.attrib().nSoundIndex = number;
    animation.attrib().nSoundPlayCount = runs;
    animation.attrib().bSoundEndWithAnimation = endsWithAnimation;
    animation.start();
    form.bench.step(0.5);
    int heard = 0;
    for (int second = 0; second < 5; ++second, form.bench.step(1))
        heard += animation.playingSound();
    QTEST(heard, "seconds");
    QCOMPARE(form.log(), "1");
    animation.stop();
    QVERIFY(!animation.playingSound());
}

void tst_AnimationBase::waitingForTheSound()
{
    PlayingForm form;
    putFile("Media/1_bell.wav", sample::wav(1));
    Plain &animation = form.animate();
    animation.attrib().nSoundIndex = 1;
    int calls = 0;
    const auto playAndWait = [&](int runs) {
        animation.attrib().nSoundPlayCount = runs;
        animation.start();
        animation.afterSound([&] { ++calls; });
    };
    playAndWait(2);
    form.bench.step(1.9);
    QCOMPARE(calls, 0);
    form.bench.step(0.2);
    QCOMPARE(calls, 1);
    playAndWait(1);
    animation.stop();
    form.bench.step(2);
    QCOMPARE(calls, 1);
    playAndWait(0); // would never end
    QCOMPARE(calls, 2);
}

void tst_AnimationBase::endEvents()
{
    sample::Form described = PlayingForm::described(R"(on B.1519() { log = log & "trigger "; }
        function after() { log = log & "after "; })");
    described.processing.after(36).step<sample::ScriptStep>("after");
    PlayingForm form(std::move(described));
    Plain &first = form.animate(1);
    first.attrib().pTriggerAtom = &form.b();
    first.attrib().animationSubType = 2;
    PlayingForm::follow(form.animate(), first);
    first.start();
    form.bench.step(1.1);
    QCOMPARE(form.log(), "trigger Fly1 after 2 after");
}

void tst_AnimationBase::cancelledEndEvent()
{
    sample::Form described = PlayingForm::described();
    described.processing.before(36).goesOn = false;
    PlayingForm form(std::move(described));
    Plain &first = form.animate();
    Plain &second = form.animate();
    second.attrib().pTriggerAtom = &form.b();
    PlayingForm::follow(second, first);
    first.start();
    QCOMPARE(form.log(), "");
    QCOMPARE(form.raisedCount(1519), 1); // the next one runs all the same
}

void tst_AnimationBase::pageMove_data()
{
    QTest::addColumn<int>("page");
    QTest::addColumn<QString>("moves");
    QTest::newRow("none") << 0 << "";
    QTest::newRow("back") << -2 << "previous";
    QTest::newRow("on") << -1 << "next";
    QTest::newRow("the last page") << 4 << "4";
    QTest::newRow("behind the last page") << 5 << "";
}

void tst_AnimationBase::pageMove()
{
    QFETCH(int, page);
    Book book;
    PlayingForm form;
    Plain &animation = form.animate();
    animation.attrib().nMovePage = page;
    animation.attrib().nMovePageDelayTime = 2;
    animation.start(); // in a form that is no page of a book
    form.document->setUIViewController(&book);
    animation.start();
    form.bench.step(1.9);
    QCOMPARE(book.moves, "");
    form.bench.step(0.2);
    QTEST(book.moves, "moves");
}

void tst_AnimationBase::noPageMoveOnceThePageIsLeft()
{
    Book book;
    PlayingForm form;
    form.document->setUIViewController(&book);
    Plain &animation = form.animate();
    animation.attrib().nMovePage = -1;
    animation.start();
    form.manager().exitWithStopAllAnimations();
    form.bench.step(1);
    QCOMPARE(book.moves, "");
}

void tst_AnimationBase::helper()
{
    PlayingForm form;
    Plain &owner = form.animate();
    const auto helper = std::make_shared<Plain>();
    helper->attrib().sTTSText = "Hello";
    owner.adoptHelper(helper);
    QCOMPARE(helper->attrib().pTargetAtom, &form.a());
    helper->start();
    form.bench.step(1);
    QCOMPARE(form.log(), "");
    QVERIFY(form.speech->spoken.isEmpty());

    form.manager().forgetAtom(&form.a());
    QVERIFY(!helper->attrib().pTargetAtom);
    form.manager().exitWithStopAllAnimations();
    QVERIFY(helper->isAnimationExit());
}

void tst_AnimationBase::targets()
{
    struct Group : CAtom, AnimationGroup
    {
        const QStringList &groupAtomNameListForSerialize() const override { return names; }
        bool isToggleGroup() const override { return false; }
        void executeToggleButton(Action *, bool) override {}
        QStringList names{"B", "GONE", "A"};
    };
    PlayingForm form;
    Group group;
    group.setDocument(form.document.get());
    QCOMPARE(Plain::getAnimationTargets(&group), QList<CAtom *>({&form.b(), &form.a()}));
    QCOMPARE(Plain::getAnimationTargets(&form.a()), QList<CAtom *>{&form.a()});
    QVERIFY(Plain::getAnimationTargets(nullptr).isEmpty());

    Plain &animation = form.animate();
    animation.attrib().sAvatarName = "cat.gif";
    animation.start();
    form.animate().start(); // has no picture, and leaves the one that shows
    QCOMPARE(form.a().avatar, "cat.gif");
}

void tst_AnimationBase::circleWithoutDuration()
{
    PlayingForm form;
    Plain &first = form.animate();
    Plain &second = form.animate();
    PlayingForm::follow(second, first);
    PlayingForm::follow(first, second);
    first.start();
    QCOMPARE(form.log(), "1 2");

    second.attrib().nAnimationSpeed = 1000; // now it goes round
    first.start();
    form.bench.step(2.5);
    QCOMPARE(form.log(), "1 2 1 2 1 2 1");
}

void tst_AnimationBase::scriptStartsByName()
{
    PlayingForm form(PlayingForm::described(R"(on A.click() { form.564("fly1"); form.564("2"); form.565("2"); })"));
    form.animate(1).attrib().animationSubType = 2;
    form.animate(AnimationKind::SoundTTS);
    form.open();
    form.a().raiseEvent(53);
    form.bench.step(2);
    QCOMPARE(form.log(), "Fly1");
    QVERIFY(form.speech->spoken.isEmpty());
}

void tst_AnimationBase::handlerClosesTheForm()
{
    struct Closer : Actor
    {
        int onCallMsgHandler(int, const CVarArrayX &) override
        {
            job();
            return 0;
        }
    };
    PlayingForm form;
    Closer trigger;
    trigger.job = [&] {
        form.document->closeModel();
        form.document.reset();
    };
    Plain &first = form.animate(1);
    first.attrib().pTriggerAtom = &trigger;
    Plain &second = form.animate();
    second.attrib().sTTSText = "Too late";
    PlayingForm::follow(second, first);
    first.start();
    form.bench.step(2);
    QVERIFY(!form.document);
    QVERIFY(form.speech->spoken.isEmpty());
}

void tst_AnimationBase::closingWithValuesStopsAll()
{
    PlayingForm form;
    form.animate(1).start();
    form.document->closeModel({});
    form.bench.step(2);
    QCOMPARE(form.log(), "");
}

void tst_AnimationBase::triggers_data()
{
    QTest::addColumn<bool>("isBook");
    QTest::addColumn<QString>("opened");
    QTest::newRow("a form starts at once, but not what a hidden widget triggers") << false << "1";
    QTest::newRow("a book page starts all, a moment later") << true << "1 2";
}

void tst_AnimationBase::triggers()
{
    QFETCH(bool, isBook);
    QFETCH(QString, opened);
    PlayingForm form;
    form.appSetting->setIsFolbry(isBook);
    const std::pair<Actor *, int> triggers[] = {
        {nullptr, 10}, {&form.b(), 10}, {&form.a(), 100}, {&form.a(), 102}, {&form.b(), 100}};
    for (const auto &[atom, detail] : triggers) {
        AnimationBaseAttrib &record = form.animate(0.01).attrib();
        record.pTriggerAtom = atom;
        record.triggerDetailType = detail;
    }
    form.b().refreshControlHidden(true);
    form.b().refresh();
    form.open();
    form.bench.step(0.29);
    QCOMPARE(form.log(), isBook ? "" : opened);
    form.bench.step(0.03);
    QCOMPARE(form.log(), opened);
    form.bench.tap(form.a().getAtomView());
    form.bench.step();
    QCOMPARE(form.log(), opened + " 3");
    form.bench.hold(form.a().getAtomView());
    QCOMPARE(form.log(), opened + " 3 4");
}

static const TestCase s_case = testCase<tst_AnimationBase>();
#include "tst_AnimationBase.moc"
