/*
 * Checks through Card what widgets have in common: reading a stored record, copying, living on
 * after the form is gone, and the properties that scripts reach by number. The record test reads
 * bytes directly from an archive, while the others place cards on a TestForm. Copies for a row
 * share the attributes of the original, whole copies get their own, and both join and leave the
 * order list of the document.
 */
#include "TestWidgets.h"
#include "engine/document/DocumentClasses.h"
#include "platform/core/Turn.h"
#include "support/TestCase.h"

#include <QTest>

// The record of a widget, its copies and what scripts do to every widget.
class tst_CAtom : public QObject
{
    Q_OBJECT

private slots:
    void record_data();
    void record();
    void copies();
    void outlivesItsForm();
    void members_data();
    void members();
    void font();
    void move();
};

void tst_CAtom::record_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("hasProcessing");
    // -1 leaves the version out of the file; 102 and 103 stand on both sides of the version that
    // brings the processing table.
    QTest::newRow("of unknown version") << -1 << false;
    QTest::newRow("the last without processing table") << 102 << false;
    QTest::newRow("the first with one") << 103 << true;
}

void tst_CAtom::record()
{
    QFETCH(int, version);
    QFETCH(bool, hasProcessing);
    sample::Versions versions = sample::newestVersions();
    // Only the entry for this class varies; the other classes keep their newest versions, so a
    // difference can come only from here.
    versions.remove("__CAtom");
    if (version >= 0)
        versions["__CAtom"] = version;

    // The left edge is negative, so its sign has to survive the reading.
    CardDescription written("CARD", {-5535, 10, 100, 50});
    written.order = 7;
    // Holds two numbers in one: the upper 16 bits, 3, come back as the table index.
    written.fieldIndex = 0x00030007;
    written.sqlIndex = 10004;
    written.scriptIndex = 12;
    written.processing.before(53).goesOn = false;
    sample::Archive bytes(versions);
    written.write(bytes);
    // The extra number behind the record is a marker. If the card read too few or too many bytes,
    // the next number would not be 4711. The version table comes first in the archive and must be
    // read before the card.
    CArchiveX archive(bytes.int32(4711).file());
    archive.serializeVersionMap();

    registerDocumentClasses();
    registerWidgetClasses();
    Card card;
    card.serialize(archive);
    QCOMPARE(archive.toInt(), 4711);
    QCOMPARE(card.getOriginalRectangle().getRect(), QRectF(-5535, 10, 100, 50));
    QCOMPARE(card.getProperVar(), "CARD");
    QCOMPARE(card.getAttrib()->getTargetAtom(), &card);
    QCOMPARE(card.getOrder(), 7);
    QCOMPARE(card.getTableIndex(), 3);
    QCOMPARE(card.getSqlIndex(), 4);
    QCOMPARE(card.getScriptIndex(), 12);
    QCOMPARE(card.getCurrentInfo(0, 53) != nullptr, hasProcessing);
}

void tst_CAtom::copies()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    const int known = form.document->getOrderAtom()->getCount();

    auto working = std::make_shared<Card>();
    // A copy from nothing is refused and leaves the object usable for the copy that follows.
    QVERIFY(!working->copy(nullptr, CopyOption::ForRow));
    QVERIFY(working->copy(card, CopyOption::ForRow));
    // A row copy shares the attributes, but their target stays the original card, which remains
    // the one they belong to.
    QCOMPARE(working->sharedAttrib(), card->sharedAttrib());
    QCOMPARE(card->getAttrib()->getTargetAtom(), card);
    QCOMPARE(working->getOrder(), card->getOrder());
    QCOMPARE(form.document->getOrderAtom()->getCount(), known + 1);
    working->joinOrder();
    QCOMPARE(form.document->getOrderAtom()->getCount(), known + 1); // only once

    auto own = std::make_shared<Card>();
    // A whole copy has its own attributes, so the new title must not show up on the card.
    own->copy(card, CopyOption::Whole);
    own->getAttrib<LabelAttrib>()->setTitle("other");
    QCOMPARE(own->getProperVar(), "CARD");
    QCOMPARE(card->getAttrib<LabelAttrib>()->getTitle(), "CARD");

    working.reset();
    own.reset();
    // Destroyed copies have to leave the order list, and the shared attributes must still point to
    // the card.
    QCOMPARE(form.document->getOrderAtom()->getCount(), known);
    QCOMPARE(card->getAttrib()->getTargetAtom(), card);
}

void tst_CAtom::outlivesItsForm()
{
    TestForm form;
    // Holding a share keeps the card alive when its document goes.
    const auto card = shared(form.add<Card>(CardDescription("CARD")));
    {
        const plat::Turn turn;
        form.document.reset();
    }
    QVERIFY(!card->getDocument());
    QVERIFY(!card->getInformation());
    QVERIFY(!card->getGDIManager());
    // These calls have no document to work with and must simply return; getting past them is the
    // check.
    card->raiseEvent(53);
    card->playAnimation(100);
    card->refresh();
}

void tst_CAtom::members_data()
{
    QTest::addColumn<int>("id");
    QTest::addColumn<int>("argument");
    QTest::addColumn<int>("value");
    QTest::addColumn<QRect>("place");
    QTest::newRow("width") << 300 << 0 << 50 << QRect(20, 30, 50, 60);
    QTest::newRow("height") << 301 << 0 << 50 << QRect(20, 30, 200, 50);
    // Left and top take a new position and keep the size. Right and bottom take an amount to add:
    // 200 + 20 gives a width of 220.
    QTest::newRow("left edge moves it") << 251 << 1089 << 100 << QRect(100, 30, 200, 60);
    QTest::newRow("right edge adds to the width") << 251 << 1090 << 20 << QRect(20, 30, 220, 60);
    QTest::newRow("top edge moves it") << 251 << 1095 << 100 << QRect(20, 100, 200, 60);
    QTest::newRow("bottom edge adds to the height") << 251 << 1096 << 20 << QRect(20, 30, 200, 80);
    // A huge value is cut to 100,000,000, which leaves room to add the width without overflow.
    QTest::newRow("beyond all screens") << 251 << 1089 << INT_MAX << QRect(100'000'000, 30, 200, 60);
    QTest::newRow("unknown edge") << 251 << 1 << 20 << QRect(20, 30, 200, 60);
}

void tst_CAtom::members()
{
    QFETCH(int, id);
    QFETCH(int, argument);
    QFETCH(int, value);
    QFETCH(QRect, place);
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD", {20, 30, 200, 60}));
    QCOMPARE(card->set_AtomProperty(id, CVarArrayX::arguments({argument}), VariantX(value)), ScriptResult::Done);
    QCOMPARE(card->getAtomView()->frame(), QRectF(place));
    // The control lies inside the view of the widget, so it follows the size but stays at the
    // origin.
    QCOMPARE(card->control()->frame(), QRectF(QPoint(), place.size()));
    // Property 251 has to be told which edge is meant; without an argument it is refused.
    QCOMPARE(card->set_AtomProperty(251, {}, VariantX(value)), ScriptResult::BadArguments);
}

void tst_CAtom::font()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD"));
    auto *other = form.add<Card>(CardDescription("OTHER"));
    const auto get = [](Card *from, int member) {
        // Starts from a value that no member returns here, so -7 afterwards means that the call
        // wrote nothing.
        VariantX value = -7;
        from->get_GdiProperty(288, CVarArrayX::arguments({member}), value);
        return value;
    };
    // The calls below switch 1130 on and off again, so that clearing a style is tried as well as
    // setting it.
    const auto set = [&](int member, const VariantX &value) {
        card->set_GdiProperty(288, CVarArrayX::arguments({member}), value);
    };
    set(1128, true);
    set(1129, true);
    set(1130, true);
    set(1130, false);
    set(1127, 31);
    set(1132, QString("Serif"));
    set(1133, 0x7f112233);
    QCOMPARE(get(card, 1128).toInt(), 1); // bold
    QCOMPARE(get(card, 1129).toInt(), 1); // italic
    QCOMPARE(get(card, 1130).toInt(), 0); // underline
    QCOMPARE(get(card, 1127).toInt(), 31);
    QCOMPARE(get(card, 1132).toStringX(), "Serif");
    QCOMPARE(get(card, 1133).toInt(), 0x7f112233);
    // The colour set as a font member lands in the attributes too, with its alpha part intact.
    QCOMPARE(card->getAttrib<LandAttrib>()->getColorFore().toArgb(), 0x7f112233);
    QCOMPARE(get(card, 5).toInt(), -7);    // no such member
    QCOMPARE(get(other, 1128).toInt(), 0); // although it began with the same font

    VariantX hidden;
    // -1 switches to the opposite state: the first call hides the card and the second shows it
    // again.
    card->set_GdiProperty(286, {}, VariantX(-1));
    card->get_GdiProperty(286, {}, hidden);
    QCOMPARE(hidden.toInt(), 1);
    QVERIFY(card->getAtomView()->isHidden());
    card->set_GdiProperty(286, {}, VariantX(-1));
    QVERIFY(!card->getAtomView()->isHidden());

    QCOMPARE(card->get_GdiProperty(272, {}, hidden), ScriptResult::BadArguments);
    // Without attributes a property call has to report NoRecord instead of reading through a null
    // pointer.
    card->setAttrib(nullptr);
    QCOMPARE(card->get_GdiProperty(286, {}, hidden), ScriptResult::NoRecord);
}

void tst_CAtom::move()
{
    TestForm form;
    auto *card = form.add<Card>(CardDescription("CARD", {20, 30, 200, 60}));
    VariantX unused;
    QCOMPARE(card->raw_MoveAtom(CVarArrayX::arguments({5}), unused), ScriptResult::BadArguments);
    // The numbers are distances, not a position: 20 + 5 is 25 and 30 - 3 is 27. The refused call
    // before it must not have moved the card.
    QCOMPARE(card->raw_MoveAtom(CVarArrayX::arguments({5, -3}), unused), ScriptResult::Done);
    QCOMPARE(card->getAtomView()->frame(), QRectF(25, 27, 200, 60));
}

static const TestCase s_case = testCase<tst_CAtom>();
#include "tst_CAtom.moc"
