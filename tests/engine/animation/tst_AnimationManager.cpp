/*
 * Reads animation records written in the format of a chosen version, and checks which animations
 * the manager starts or stops together. For the records, readOne() writes one animation and a
 * marker, lets the manager read them back and returns the attributes, or null if the bytes did not
 * come out even. For the order of playing, Played stands in for real animations and notes its
 * number in a shared list, so the tests compare plain lists of numbers. No time passes in either
 * part.
 */
#include "engine/animation/AnimationManager.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/motion/CustomPathAnimationAttrib.h"
#include "engine/animation/motion/FlyAnimationAttrib.h"
#include "engine/animation/motion/StraightPathAnimationAttrib.h"
#include "engine/widget/action/Action.h"
#include "foundation/archive/CArchiveX.h"
#include "samples/writer/Animation.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QTest>

// The list of a form's animations: its records, and which of them start and end together.
class tst_AnimationManager : public QObject
{
    Q_OBJECT

private slots:
    void versions_data();
    void versions();
    void kinds_data();
    void kinds();
    void flyPosition_data();
    void flyPosition();
    void paths();
    void delayedTarget();
    void triggers();
    void endList();
    void circle();
};

namespace {

constexpr int Behind = 4711; // written behind the list, to see that it was read to its end

// An animation with values in the fields that later versions added.
sample::Animation fullRecord(int subType = 1)
{
    // The values differ from what an old record yields, so that versions() can tell a field that
    // was read from one that was left out.
    sample::Animation record = sample::plainAnimation(sample::Animation::Appear, subType);
    record.speed = 1500;
    record.movePage = -2;
    record.movePageDelay = 5;
    record.soundPlayCount = 2;
    record.soundBeginTime = 6;
    record.globalValues = {{-9000, "#PITCH#"}};
    record.endsOthers = {8, 9};
    record.avatarName = "cat.gif";
    record.speechText = "Hello";
    return record;
}

// Reads one animation and checks that nothing of it is left.
const AnimationBaseAttrib *readOne(AnimationManager &manager, int version, const sample::Animation &record)
{
    sample::Versions versions = sample::newestVersions();
    // A negative version leaves the table as newestVersions() gives it. versions() expects such a
    // record to read like one of version 99, without the later fields.
    if (version >= 0)
        versions["_Animation"] = version;
    sample::Archive bytes(versions);
    // The length of the list comes before its records.
    bytes.int32(1);
    record(bytes);
    CArchiveX archive(bytes.int32(Behind).file());
    // The version table stands at the front of the file and must be read first, since it decides
    // which fields the manager expects.
    archive.serializeVersionMap();
    // The order of the three parts matters, as each reads on from the one before. A field too many
    // or too few shifts the position, and the marker then no longer matches or bytes remain.
    const bool isComplete = manager.serialize(archive) && archive.toInt() == Behind && archive.atEnd();
    // The pointer leads into the manager's list and is valid while that animation stays there.
    return isComplete ? &manager.aniList().back()->attrib() : nullptr;
}

// An animation that tells when it is played.
class Played : public AnimationBase
{
public:
    // In these tests detail 1 means "along with the previous animation" and 0 "after its end";
    // previous is the number of that animation. With detail 10 it is 0, for none. The log is held
    // by reference and shared by the animations of one test.
    Played(int number, int detail, int previous, QList<int> &log)
        : AnimationBase(std::make_shared<AnimationBaseAttrib>()), m_log(log)
    {
        attrib().nAnimationIndex = number;
        attrib().triggerDetailType = detail;
        attrib().nTriggerAnimationIndex = previous;
    }
    void play() override { m_log.append(attrib().nAnimationIndex); }
    void playTTS() override {}
    // A stop is noted as the negative number, which sets it apart from a start in the same log.
    void stop() override { m_log.append(-attrib().nAnimationIndex); }

private:
    QList<int> &m_log;
};

} // namespace

void tst_AnimationManager::versions_data()
{
    QTest::addColumn<int>("version");
    // Versions such as 103 or 112 change none of the values compared below. They still have to be
    // read exactly to the marker.
    for (const int version : {-1, 99, 100, 101, 103, 104, 105, 106, 107, 108, 109, 110, 111, 112, 113})
        QTest::addRow("%d", version) << version;
}

void tst_AnimationManager::versions()
{
    QFETCH(int, version);
    TestForm form;
    AnimationManager manager(form.document.get());
    const auto *attrib = readOne(manager, version, fullRecord());
    QVERIFY(attrib);
    QCOMPARE(attrib->nAnimationSpeed, 1500.);
    QCOMPARE(attrib->nMovePage, version >= 100 ? -2 : 0);
    QCOMPARE(attrib->nSoundPlayCount, version >= 101 ? 2 : 1); // not without end
    QCOMPARE(attrib->nMovePageDelayTime, version >= 104 ? 5 : 0);
    QCOMPARE(attrib->listWithEndAnimation, version >= 107 ? QList<int>({8, 9}) : QList<int>());
    QCOMPARE(attrib->sTTSText, version >= 111 ? "Hello" : "");
    QCOMPARE(attrib->nSoundBeginTime, version >= 113 ? 6 : 0);
    QCOMPARE(attrib->globalVarDic.value(-9000), version >= 106 ? "#PITCH#" : QString());
}

void tst_AnimationManager::kinds_data()
{
    using Archive = sample::Archive;
    using More = std::function<void(Archive &)>;
    // The bytes that a kind adds behind the common fields. They are written by a function, since
    // their number and types differ from kind to kind.
    QTest::addColumn<int>("subType");
    QTest::addColumn<int>("version");
    QTest::addColumn<More>("more");
    // Writes 0, 1, 2 and so on. The values do not matter here, as kinds() checks how much is read
    // and not what becomes of it.
    const auto numbers = [](int count) {
        return More([count](Archive &archive) {
            for (int i = 0; i < count; ++i)
                archive.int32(i);
        });
    };
    const More none = numbers(0);
    const More fly = [](Archive &archive) { archive.int32(1).int32(-2).boolean(true); };
    const More execute = [](Archive &archive) { archive.text("A,B"); };
    QTest::newRow("diamond") << 0 << 113 << none;
    QTest::newRow("flicker") << 1 << 113 << none;
    QTest::newRow("fly") << 2 << 113 << fly;
    // The direction came with version 111. A reader that asked for it in 110 would take the marker
    // for it.
    QTest::newRow("rectangle before its direction") << 3 << 110 << none;
    QTest::newRow("rectangle") << 3 << 111 << numbers(1);
    QTest::newRow("size") << 4 << 113 << numbers(2);
    QTest::newRow("rotate") << 5 << 113 << numbers(1);
    QTest::newRow("text wave") << 6 << 113 << numbers(1);
    QTest::newRow("text rotate") << 7 << 113 << none;
    QTest::newRow("text typing") << 8 << 113 << none;
    QTest::newRow("spread") << 9 << 113 << numbers(1);
    QTest::newRow("flip") << 10 << 113 << numbers(1);
    QTest::newRow("appear") << 11 << 113 << numbers(1);
    QTest::newRow("disappear") << 12 << 113 << numbers(1);
    QTest::newRow("metronome") << 15 << 113 << numbers(4);
    QTest::newRow("widgets execute") << 16 << 113 << execute;
    QTest::newRow("sound") << 1000 << 113 << none;
    // The speech record grew twice: one number at 102, two from 103 on, and four texts behind them
    // at 105.
    QTest::newRow("speech, oldest") << 1001 << 102 << numbers(1);
    QTest::newRow("speech with a voice") << 1001 << 103 << numbers(2);
    QTest::newRow("speech with an engine")
        << 1001 << 105
        << More([](Archive &archive) { archive.int32(0).int32(0).text("a").text("b").text("c").text("d"); });
}

void tst_AnimationManager::kinds()
{
    QFETCH(int, subType);
    QFETCH(int, version);
    QFETCH(std::function<void(sample::Archive &)>, more);
    TestForm form;
    AnimationManager manager(form.document.get());
    sample::Animation record = fullRecord(subType);
    record.more = more;
    // A pointer that is not null means that the tail was read to its last byte.
    QVERIFY(readOne(manager, version, record));
}

void tst_AnimationManager::flyPosition_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("stored");
    QTest::addColumn<int>("position");
    // Up to version 107 the number was a choice, and it is translated: 0 becomes -2, 1 becomes -3,
    // and from 2 on it stands for points.
    QTest::newRow("old: outside") << 107 << 0 << -2;
    QTest::newRow("old: half way") << 107 << 1 << -3;
    QTest::newRow("old: points") << 107 << 2 << 2;
    // From 108 on the stored number is taken as it is, so 0 really means no distance.
    QTest::newRow("new: no distance") << 108 << 0 << 0;
}

void tst_AnimationManager::flyPosition()
{
    QFETCH(int, version);
    QFETCH(int, stored);
    TestForm form;
    AnimationManager manager(form.document.get());
    sample::Animation record = fullRecord(2);
    record.more = [stored](sample::Archive &archive) { archive.int32(1).int32(stored).boolean(false); };
    // The cast of null gives null, so a failed read and a wrong kind both end at the check below.
    const auto *attrib = dynamic_cast<const FlyAnimationAttrib *>(readOne(manager, version, record));
    QVERIFY(attrib);
    QTEST(attrib->nFlyPosition, "position");
}

void tst_AnimationManager::paths()
{
    TestForm form;
    AnimationManager manager(form.document.get());
    sample::Animation straight = fullRecord(101);
    straight.more = [](sample::Archive &archive) {
        // Four signed 16 bit numbers in one 64 bit value, the highest first: 100 and 200 are the
        // start, 300 and 65436 the end. 65436 - 65536 = -100, which tests the sign.
        archive.int32(0).int64(qint64(100) << 48 | qint64(200) << 32 | 300 << 16 | 65436);
        for (int i = 0; i < 6; ++i)
            archive.float64(i);
        // The second number holds both opacities: 20 in the upper half for the start, 80 in the
        // lower half for the end.
        archive.int32(50).int32(20 << 16 | 80);
    };
    const auto *line = dynamic_cast<const StraightPathAnimationAttrib *>(readOne(manager, 108, straight));
    QVERIFY(line);
    QCOMPARE(line->startPoint, QPointF(100, 200));
    QCOMPARE(line->endPoint, QPointF(300, -100));
    QCOMPARE(line->nStartOpacity, 20);
    QCOMPARE(line->nEndOpacity, 80);

    sample::Animation drawn = fullRecord(102);
    // After the flags comes the number of points, 2, and then x and y of each. In version 101 the
    // record ends there.
    drawn.more = [](sample::Archive &archive) {
        archive.int32(0).boolean(true).boolean(false).int32(2).int32(1).int32(2).int32(3).int32(4);
    };
    const auto *path = dynamic_cast<const CustomPathAnimationAttrib *>(readOne(manager, 101, drawn));
    QVERIFY(path);
    QCOMPARE(path->pointCollection, QList<QPoint>({{1, 2}, {3, 4}}));
    // Values that the old record does not hold get defaults: 0 here, and full opacity at the
    // start.
    QCOMPARE(path->nPerception, 0);
    QCOMPARE(path->nStartOpacity, 100);
}

void tst_AnimationManager::delayedTarget()
{
    TestForm form;
    auto *early = form.add<Action>("EARLY");
    auto *late = form.add<Action>("LATE");
    AnimationManager manager(form.document.get());
    sample::Animation record;
    record.target = "EARLY";
    record.triggerType = 3;
    QVERIFY(readOne(manager, 113, record));
    record.target = "LATE";
    // The same record with another target and a delay. The widget that has to wait is hidden right
    // after reading, the other one stays visible.
    record.beginTime = 2;
    QVERIFY(readOne(manager, 113, record));
    QVERIFY(!early->getAttrib()->isHidden());
    QVERIFY(late->getAttrib()->isHidden());
    QVERIFY(manager.isExistAnimationWithTriggerDetailType(100, late));
    QVERIFY(!manager.isExistAnimation(2, late));

    // Afterwards no animation may be found for the widget, though the form still has it.
    manager.forgetAtom(late);
    QVERIFY(!manager.isExistAnimation(late));
}

void tst_AnimationManager::triggers()
{
    TestForm form;
    AnimationManager manager(form.document.get());
    QList<int> log;
    const auto add = [&](int number, int detail, int previous) {
        return std::make_shared<Played>(number, detail, previous, log);
    };
    // 2 runs with 1, and 3 with 2; 4 comes after 1, and 5 runs with 4; 6 stands alone with the
    // same trigger as 1.
    manager.setAniList({add(1, 10, 0), add(2, 1, 1), add(3, 1, 2), add(4, 0, 1), add(5, 1, 4), add(6, 10, 0)});
    manager.playWithTriggerDetailType(10);
    QCOMPARE(log, QList<int>({1, 2, 3, 6})); // each with what runs along
    log.clear();
    // Reports the end of 1. That starts 4, which takes 5 along; 2 runs with 1 and is not started
    // again.
    manager.playWithTriggerAnimationIndex(1);
    QCOMPARE(log, QList<int>({4, 5}));
    log.clear();
    // 1 and 6 have detail 10 and no target, but a null widget must not match them.
    manager.playWithTriggerAtom(nullptr, 10);
    QVERIFY(log.isEmpty());
    // Leaving stops the six animations whether or not they were played, and marks them as left.
    manager.exitWithStopAllAnimations();
    QCOMPARE(log.size(), 6);
    QVERIFY(manager.aniList().front()->isAnimationExit());
}

void tst_AnimationManager::endList()
{
    TestForm form;
    AnimationManager manager(form.document.get());
    QList<int> log;
    const auto first = std::make_shared<Played>(1, 10, 0, log);
    // The end of 1 is to stop 2. No animation has the number 77, and the entry must do no harm.
    first->attrib().listWithEndAnimation = {2, 77};
    manager.setAniList({first, std::make_shared<Played>(2, 10, 0, log), std::make_shared<Played>(3, 0, 2, log)});
    manager.playWithTriggerAnimationIndex(1);
    // 3 is set to come after 2, but a stop does not count as an end, so 3 is missing from the log.
    QCOMPARE(log, QList<int>{-2}); // nothing follows the stopped animation
}

void tst_AnimationManager::circle()
{
    TestForm form;
    AnimationManager manager(form.document.get());
    QList<int> log;
    // 1 and 2 each run along with the other, which would go on without end if the manager did not
    // notice.
    manager.setAniList({std::make_shared<Played>(1, 1, 2, log), std::make_shared<Played>(2, 1, 1, log),
                        std::make_shared<Played>(3, 10, 0, log), std::make_shared<Played>(4, 1, 3, log)});
    manager.playWithTriggerDetailType(1);
    // 1 takes 2 along, and the circle ends there. 4 is played because its own detail is 1,
    // although 3, which it belongs to, does not run.
    QCOMPARE(log, QList<int>({1, 2, 4}));
}

static const TestCase s_case = testCase<tst_AnimationManager>();
#include "tst_AnimationManager.moc"
