/*
 * Writes small form files in memory with the sample writer, reads them back as VudirERer documents
 * and checks what the reader made of them. The local read() does the loading for nearly every
 * test: it sets up app setting and file name, lets the archive take in its version map, and then
 * has the document serialize itself. Radio and GridTableAtom stand in for real widgets and record
 * what the form does to them. They are created only because initTestCase() registers them under 58
 * and 713, the same numbers that RadioButton and GridTable write.
 */
#include "engine/document/VudirERer.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationManager.h"
#include "engine/animation/motion/FlyAnimationAttrib.h"
#include "engine/document/FormDocument.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/RadioMember.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/archive/CArchiveX.h"
#include "samples/writer/Animation.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QDir>
#include <QTest>

// How a form reads itself from its file, and finds its pages and widgets.
class tst_VudirERer : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this slot once before the others, so both widget classes are known when the
    // first form is read.
    void initTestCase();
    void versions_data();
    void versions();
    void cutOff();
    void damaged();
    void unknownAnimation();
    void oldProcessing();
    void radioGroups();
    void gridTables();
    void widgetsInTablesStartWithTheForm();
    void sounds();
    void lookups();
    void oneBasedRows();
};

namespace {

// Widgets of upper libraries, as far as a form deals with them while it reads. Their names and numbers are the real ones.

class Radio : public Touch, public RadioMember
{
    STORED_CLASS(Radio, Touch)
public:
    RadioMember *asRadioMember() override { return this; }
    // A radio opens a new group when its reference holds "start"; radioGroups() writes that word
    // through attrib.refName.
    bool isGroup() const override { return getRefProperVar() == "start"; }
    // No radio claims a value of its own here, so which ones end up checked is left to the form.
    bool isNotDefaultValue() const override { return false; }
    void setIsCheckedStatus(bool checked) override { isChecked = checked; }
    void setGroupName(const QString &name) override { groupName = name; }
    const QList<CAtom *> &getGroupList() const override { return group; }
    void setGroupList(const QList<CAtom *> &radios) override { group = radios; }

    bool isChecked = false;
    QString groupName;
    QList<CAtom *> group;
};

class GridTableAtom : public Land, public GridCells
{
    STORED_CLASS(GridTableAtom, Land)
public:
    GridCells *asGridCells() override { return this; }
    QStringList getEmbeddedAtomProperVar() const override { return {"INSIDE"}; }
    // The cell is given by its edges, left, top, right and bottom, not by width and height: 10,
    // 20, 110, 60 is a cell of 100 by 40. gridTables() relies on this.
    QList<HostCell> getHostCells() const override { return {{"INSIDE", 10, 20, 110, 60}}; }
    QList<CAtom *> embeddedAtoms() const override
    {
        // The list holds bare pointers; the table stays the owner through embedded, so they are
        // good only while the widgets stay in it.
        QList<CAtom *> atoms;
        for (const auto &atom : embedded)
            atoms.append(atom.get());
        return atoms;
    }
    // The table takes over the widgets that the form moves into its cells, and drops those it held
    // before.
    void setEmbeddedAtoms(std::vector<std::shared_ptr<CAtom>> atoms) override { embedded = std::move(atoms); }

    std::vector<std::shared_ptr<CAtom>> embedded;
};

// Counts how often it is started. The result is true from the first call on, so a start always
// counts as done. It is not registered under a number, so it can't come from a file; the test puts
// it into a table by hand.
class Starter : public Land
{
public:
    bool directExecute() override { return ++starts > 0; }

    int starts = 0;
};

struct RadioButton : sample::WidgetOf<sample::InputScndAttrib>
{
    // 58 has to match the number under which initTestCase() registers Radio; otherwise the file
    // names a class that the reader doesn't map to it.
    RadioButton() : WidgetOf(58) { attrib.id = 87; }
};

struct GridTable : sample::WidgetOf<sample::ActionAttrib>
{
    GridTable() : WidgetOf(713) {}
};

// Returns the document even when reading failed, so callers ask isReadable() themselves. Setting
// and file name go in before serialize(), because the reading depends on them: a book page is read
// differently, and the sound folder follows from the file name. isReadToEnd is written only if the
// caller passes it.
std::shared_ptr<VudirERer> read(const QByteArray &content, bool isBookPage = false, const QString &fileName = {},
                                bool *isReadToEnd = nullptr)
{
    const auto document = std::make_shared<VudirERer>();
    const auto setting = std::make_shared<AppSetting>();
    setting->setAppId("Sample");
    setting->setIsFolbry(isBookPage);
    document->setAppSetting(setting);
    document->setFileName(fileName);
    CArchiveX archive(content);
    // The version map stands at the front of the file and has to be taken off before the document
    // reads its own part.
    archive.serializeVersionMap();
    document->serialize(archive);
    // Bytes left over mean that the reader skipped a field which this version has, even if
    // everything it did read looks right.
    if (isReadToEnd)
        *isReadToEnd = archive.atEnd();
    return document;
}

// A form that uses every part of the file.
sample::Form fullForm()
{
    sample::Form form("Orders");
    form.add<sample::Action>("SAVE");
    form.addPage();
    form.add<sample::Action>("MORE", {20, 20, 200, 60}, 1);
    // versions() finds this step again as getCurrentInfo(0, 35); 0 stands for what before() put
    // in.
    form.processing.before(35).step<sample::ScriptStep>("leave");
    form.script.text = "var opened = 0; on open() { opened = opened + 1; }";
    form.identity.title = "Order form";
    form.dataSources = {"KEY_A", "KEY_B"};
    form.styleSheets = {"plain.css"};
    // The sound lands on disk as 1_bell.wav: its number, an underscore and the last part of the
    // path.
    form.sounds = {{1, "sounds\\bell.wav", "ding"}};
    return form;
}

// Target and trigger are the same widget and are stored by name. The reader has to turn the name
// into a widget, which gridTables() checks for one that has moved.
sample::Animation flyIn(const QString &target)
{
    sample::Animation flight = sample::fly(sample::Animation::Appear, sample::Way::Left, sample::OutsideThePage, true);
    flight.number = 7;
    flight.target = flight.triggerWidget = target;
    flight.triggerType = 3;
    flight.trigger = sample::Animation::FormOpens;
    flight.speed = 1500;
    flight.beginTime = 2;
    return flight;
}

} // namespace

void tst_VudirERer::initTestCase()
{
    TestForm::registerClasses();
    RuntimeClasses::add<Radio>(58);
    RuntimeClasses::add<GridTableAtom>(713);
}

void tst_VudirERer::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("isBookPage");
    // -1 stands for a file without a version entry. The others lie on both sides of the versions
    // where the test expects something new, such as 100 and 101 or 110 and 111. With both kinds of
    // page this makes 30 rows.
    for (const int version : {-1, 0, 1, 100, 101, 102, 103, 105, 106, 107, 108, 109, 110, 111, 112}) {
        QTest::addRow("form %d", version) << version << false;
        QTest::addRow("book page %d", version) << version << true;
    }
}

void tst_VudirERer::versions()
{
    QFETCH(int, version);
    QFETCH(bool, isBookPage);
    const plat::Bench bench;
    sample::Form form = fullForm();
    form.versions["__LJDoc"] = version;
    // The line above has written -1 as a version; the entry must go altogether, since a missing
    // version is the case to test.
    if (version < 0)
        form.versions.remove("__LJDoc");
    // Writer and reader must agree on this: read() gets the same flag for the setting, and a
    // mismatch would shift every field that only one kind has.
    form.isBookPage = isBookPage;
    form.animations = {flyIn("SAVE")};

    bool isReadToEnd = false;
    const auto document = read(form.content(), isBookPage, "Orders.QPM", &isReadToEnd);
    QVERIFY(document->isReadable() && isReadToEnd);
    QCOMPARE(document->getFormTitle(), isBookPage ? "" : "Orders");
    // The expected values show from which version a part is in the file: data sources from 101,
    // processing from 103, animations from 110, sounds from 111. Older files must still be read to
    // their end without them.
    QCOMPARE(document->getDbIndexToKeyArray().size(), version >= 101 ? 2 : 0);
    QCOMPARE(document->getViewList().size(), 2u);
    // Tab numbers run one behind the view index: the first view has -1, the second 0.
    QCOMPARE(document->getFirstView()->getTabNo(), -1);
    QCOMPARE(document->getView(1)->getTabNo(), 0);
    QVERIFY(document->getAtomFromName("SAVE"));
    QVERIFY(document->getAtomFromName("MORE"));
    QCOMPARE(document->getCurrentInfo(0, 35) != nullptr, version >= 103);
    QCOMPARE(document->animationManager()->aniList().size(), version >= 110 ? 1u : 0u);
    const bool hasSounds = version >= 111 && !isBookPage;
    QCOMPARE(QFile::exists(document->getSoundResourceDirectory() + "/1_bell.wav"), hasSounds);

    // What stands behind all of these
    QVERIFY(document->initScript());
    document->executeScript();
}

void tst_VudirERer::cutOff()
{
    const plat::Bench bench;
    sample::Form form = fullForm();
    form.animations = {flyIn("SAVE")};
    const QByteArray content = form.content();
    int refused = 0;
    // Starts with an empty file and grows it by 7 bytes a time, so the cuts fall into the middle
    // of fields as well as between them.
    for (int length = 0; length < content.size(); length += 7) {
        const auto document = read(content.left(length));
        refused += !document->isReadable();
        // A form that calls itself readable must have at least one view, since callers use
        // getFirstView() without asking.
        QVERIFY(!document->isReadable() || document->getFirstView());
        // Both are called on refused forms too; they have to cope with a document that was only
        // half read.
        document->initDocQueryMgr();
        document->initScript();
    }
    QVERIFY(refused > 0); // nothing to show
    // At least one cut form must still be readable. With 700 bytes there are 100 lengths, and at
    // most 99 of them may be refused.
    QVERIFY(refused < content.size() / 7);
}

void tst_VudirERer::damaged()
{
    const plat::Bench bench;
    sample::Form form = fullForm();
    form.animations = {flyIn("SAVE")};
    const QByteArray content = form.content();
    // Steps of 3 touch every run of four bytes at least once, so no 32-bit number in the file is
    // left out.
    for (int place = 0; place < content.size(); place += 3) {
        // A fresh copy each time, so that exactly one byte is wrong.
        QByteArray bytes = content;
        bytes[place] = 0x7f; // makes counts and class numbers very high
        // Nothing is compared: the test passes if reading and script setup come back at all. A
        // count of 1 whose highest byte turns into 0x7f asks for 2130706433 items, which must not
        // be allocated or looped over blindly.
        read(bytes)->initScript();
    }
}

void tst_VudirERer::unknownAnimation()
{
    const plat::Bench bench;
    sample::Form form("New");
    // The writer also takes a function in place of an animation, so four bare numbers can stand
    // where an animation is expected. The reader can't tell how long an unknown one is, and the
    // whole form counts as unreadable.
    form.animations = {[](sample::Archive &archive) { archive.int32(0).int32(99).int32(1).int32(2); }};
    QVERIFY(!read(form.content())->isReadable());
}

void tst_VudirERer::oldProcessing()
{
    // Forms before version 109 hold bare actions in place of entries. Both kinds of table get entries.
    const plat::Bench bench;
    sample::Form form("Old");
    form.versions["__LJDoc"] = 105;
    form.versions["__PMInfo"] = 99;
    form.processing.before(35).step<sample::ScriptStep>("refuse");
    form.add<sample::Action>("GO").processing.before(53).step<sample::ScriptStep>("refuse");
    // The table claims this widget by name for its cell, so its old actions have to be converted
    // although it leaves the page.
    form.add<sample::Action>("INSIDE").processing.before(53).step<sample::ScriptStep>("refuse");
    form.add<GridTable>("TABLE");
    form.script.text = "function refuse() { return -1; }";

    const auto document = read(form.content());
    QVERIFY(document->initScript());
    // refuse() returns -1, and that must come through as the result of the event; it proves that
    // the converted step really ran.
    QCOMPARE(document->processEvent(0, 35), -1);
    QCOMPARE(document->getAtomFromName("GO")->processEvent(0, 53), -1);
    QCOMPARE(document->getAtomByVaName("INSIDE")->processEvent(0, 53), -1); // in a cell of the table
    // The form has steps only for 0. An event without steps answers 1, so that it doesn't stop
    // anything.
    QCOMPARE(document->processEvent(1, 35), 1);
}

void tst_VudirERer::radioGroups()
{
    const plat::Bench bench;
    sample::Form form("Choices");
    const auto add = [&](const QString &name, bool starts) {
        // Only a radio with "start" opens a group; the others join one by their place in the form.
        form.add<RadioButton>(name).attrib.refName = starts ? "start" : "";
    };
    add("EARLY", false);
    add("A1", true);
    add("A2", false);
    add("B1", true);
    const auto document = read(form.content());
    const auto radio = [&](const QString &name) { return dynamic_cast<Radio *>(document->getAtomFromName(name)); };
    QCOMPARE(radio("A2")->groupName, "Group1");
    QCOMPARE(radio("A2")->group, (QList<CAtom *>{radio("A1"), radio("A2")}));
    // EARLY comes before any start, so it wraps round to the last group, behind B1. The order
    // EARLY, A1, A2, B1 thus gives Group1 = A1, A2 and Group2 = B1, EARLY.
    QCOMPARE(radio("EARLY")->groupName, "Group2");
    QCOMPARE(radio("B1")->group, (QList<CAtom *>{radio("B1"), radio("EARLY")}));
    QVERIFY(radio("A1")->isChecked && radio("B1")->isChecked && !radio("A2")->isChecked && !radio("EARLY")->isChecked);

    // Without any start there is no group to wrap round to, and the group name stays empty.
    sample::Form loose("Loose");
    loose.add<RadioButton>("ALONE");
    const auto other = read(loose.content());
    QCOMPARE(dynamic_cast<Radio *>(other->getAtomFromName("ALONE"))->groupName, "");
}

void tst_VudirERer::gridTables()
{
    const plat::Bench bench;
    sample::Form form("Grid");
    // Placed well away from the cell, so that the rectangle checked below can only come from the
    // cell.
    form.add<sample::Action>("INSIDE", {300, 300, 20, 20});
    form.add<GridTable>("TABLE", {0, 0, 200, 200});
    form.addPage();
    form.add<sample::Action>("INSIDE", {300, 300, 20, 20}, 1);
    form.animations.push_back(flyIn("INSIDE"));
    const auto document = read(form.content());

    const auto *table = dynamic_cast<GridTableAtom *>(document->getAtomFromName("TABLE"));
    QVERIFY(table);
    // Two widgets are named INSIDE, but the table takes only the one on its own page.
    QCOMPARE(table->embedded.size(), 1u);
    CAtom *inside = table->embedded.front().get();
    QVERIFY(!document->getOrderAtom()->contains(inside));
    QVERIFY(!document->getFirstView()->getAtomList()->contains(inside));
    // Cell edges 10, 20, 110, 60 become a position of 10, 20 and a size of 110 - 10 = 100 by 60 -
    // 20 = 40.
    QCOMPARE(inside->getOriginalRectangle().getRect(), QRectF(10, 20, 100, 40));
    QCOMPARE(document->getView(1)->getAtomList()->getCount(), 1); // stays where it is
    // The animation must follow the widget into the table and not pick its namesake on the second
    // page.
    QCOMPARE(document->animationManager()->aniList().front()->attrib().pTargetAtom, inside);
}

void tst_VudirERer::widgetsInTablesStartWithTheForm()
{
    sample::Form design("Grid");
    design.add<GridTable>("TABLE");
    TestForm form(std::move(design));
    const auto starter = std::make_shared<Starter>();
    // Has to happen before open(), since opening is what starts the widgets. The count must then
    // be exactly 1: neither forgotten nor started once by the page and again by the table.
    form.find<GridTableAtom>("TABLE")->setEmbeddedAtoms({starter});
    form.open();
    QCOMPARE(starter->starts, 1);
}

void tst_VudirERer::sounds()
{
    const plat::Bench bench;
    const QString parentSounds = read(fullForm().content(), false, "Orders.QPM")->getSoundResourceDirectory();
    sample::Form child("Child");
    // Only the last part of the path counts, so the file stays in the form's own folder as
    // 2_horn.wav instead of climbing two levels up.
    child.sounds = {{2, "..\\..\\horn.wav", "toot"}};
    const QString childSounds = read(child.content(), false, "Child.QPM")->getSoundResourceDirectory();
    QCOMPARE(QDir(parentSounds).entryList(QDir::Files), QStringList("1_bell.wav")); // the child leaves them alone
    QCOMPARE(QDir(childSounds).entryList(QDir::Files), QStringList("2_horn.wav"));

    child.sounds.clear();
    // Reading the same form again replaces its sounds: horn.wav from the earlier reading must not
    // stay behind.
    read(child.content(), false, "Child.QPM");
    QVERIFY(QDir(childSounds).entryList(QDir::Files).isEmpty());
    const QString escaped = read(fullForm().content(), false, "A%2BB.QPM")->getSoundResourceDirectory();
    QCOMPARE(QDir(escaped).entryList(QDir::Files), QStringList("1_bell.wav"));
    // A file name of ".." would lead out of the folder for sounds, so such a form gets no folder
    // at all.
    QVERIFY(read(fullForm().content(), false, "..")->getSoundResourceDirectory().isEmpty());
}

void tst_VudirERer::lookups()
{
    const plat::Bench bench;
    sample::Form form("Names");
    form.add<sample::Action>("TWIN");
    form.add<sample::Action>("ONE");
    form.add<sample::Action>("");
    form.addPage();
    form.add<sample::Action>("TWIN", {20, 20, 200, 60}, 1);
    const auto document = read(form.content());

    CAtom *later = document->getView(1)->getAtomList()->getAt(0);
    // Across the whole form the later of two widgets with one name wins, while the map of a single
    // view finds the one on that view.
    QCOMPARE(document->getAtomFromName("TWIN"), later);
    QCOMPARE(document->getAtomByVaName("TWIN"), later);
    QCOMPARE(document->getProperVarMap(document->getFirstView())->lookup("TWIN"),
             document->getFirstView()->getAtomList()->getAt(0));
    // The third widget has an empty name, yet an empty name finds nothing.
    QCOMPARE(document->getAtomFromName(""), nullptr);
    QCOMPARE(document->getAtomByVaName(""), nullptr);
    // Script indexes count from 1 in the order of the file: TWIN 1, ONE 2, the nameless one 3 and
    // the second TWIN 4. So 5 is past the end, and -1 means that there is no such widget.
    QCOMPARE(document->getAtomScriptIndex("ONE"), 2);
    QCOMPARE(document->getAtomScriptIndex("NOBODY"), -1);
    QCOMPARE(document->getAtomFromScriptId(2), document->getAtomFromName("ONE"));
    QCOMPARE(document->getAtomFromScriptId(-1), nullptr);
    QCOMPARE(document->getAtomFromScriptId(5), nullptr);
    QCOMPARE(document->getCategoryList()->getCount(), 4);
    QCOMPARE(document->getAllChildren().getCount(), 3);

    // A widget that goes leaves every list, and the other one of its name comes forward.
    document->getView(1)->getAtomList()->removeAll();
    QCOMPARE(document->getAtomFromName("TWIN"), document->getFirstView()->getAtomList()->getAt(0));
    QCOMPARE(document->getCategoryList()->getCount(), 3);
    QCOMPARE(document->getOrderAtom()->getCount(), 3);
}

void tst_VudirERer::oneBasedRows()
{
    const plat::Bench bench;
    sample::Form form("Rows");
    QCOMPARE(read(form.content())->getRealIndex(1), 1);
    form.script.oneBased = true;
    const auto document = read(form.content());
    // Scripts that count rows from 1 get 1 - 1 = 0, but 0 stays 0 and doesn't become -1.
    QCOMPARE(document->getRealIndex(1), 0);
    QCOMPARE(document->getRealIndex(0), 0);
}

static const TestCase s_case = testCase<tst_VudirERer>();
#include "tst_VudirERer.moc"
