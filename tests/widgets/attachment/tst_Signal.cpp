/*
 * Tests how the Signal widget attaches documents to a record: adding, listing, saving, refusing
 * and opening them. Papers fills a server's database, puts a picture on the device, opens the form
 * and loads delivery 2. The tests then act as a user would, through the widget's sheet and its
 * questions, and move records with DBIO. They compare what the sheet lists, which includes
 * documents not yet saved, with the rows that reached the DOCUMENT table. The widget classes have
 * to be registered before the first form is built.
 */
#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Keys.h"
#include "samples/deliveries/Papers.h"
#include "samples/writer/Files.h"
#include "support/DeviceFiles.h"
#include "support/FormDatabase.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/attachment/AttachmentClasses.h"
#include "widgets/attachment/DocumentViewer.h"
#include "widgets/attachment/Signal.h"
#include "widgets/attachment/StoredDocument.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QDir>
#include <QTest>

namespace {

using namespace RecordOperation;

// The form of the sample app, on a server, with the delivery 2.
struct Papers : TestForm
{
    explicit Papers(AppServer::Protocol protocol = AppServer::Json) : TestForm(sample::papersForm())
    {
        // Each line of the file is run by itself, so a statement there must not span lines.
        for (const QByteArray &sql : sample::readFile("deliveries/deliveries.sql").split('\n')) {
            if (!sql.isEmpty())
                server.run(QString::fromUtf8(sql));
        }
        QImage photo(8, 8, QImage::Format_RGB32);
        photo.fill(Qt::red);
        feedDevice("pictures/a.png", plat::png(photo));
        server.serve(*appSetting, protocol);
        document->initDbIndexToKeyArray();
        open();
        clip = find<Signal>("DOCS");
        load("2");
    }
    void load(const QString &number)
    {
        find<CAtom>("NO")->setContentString(number, true);
        document->DBIO(true, Load, nullptr, nullptr);
    }
    // The tests expect 1 for a saved record and -1 when the server dies on the way.
    int save(int operation) { return document->DBIO(false, operation, nullptr, nullptr); }
    void answer(int button, const QString &text = {})
    {
        plat::answer(button, text);
        // Lets the form go on, so that a question that follows is up before the next answer.
        bench.step(1);
    }
    QStringList openSheet()
    {
        bench.step(1);
        // Alerts left from earlier steps are dismissed first, or they would be taken for the
        // sheet. An empty list means that the tap opened none.
        while (plat::shownAlert())
            answer(0);
        bench.tap(clip->getAtomView());
        return plat::shownAlert() ? plat::shownAlert()->buttons : QStringList();
    }
    QString titles()
    {
        const QStringList buttons = openSheet();
        answer(0);
        // The first button closes the sheet and the last one adds a document; the titles stand
        // between. With "A" and "B" there are four buttons, and mid(1, 2) gives "A|B".
        return buttons.mid(1, buttons.size() - 2).join('|');
    }
    void add(const QString &title)
    {
        // Three answers in a row: the sheet's last button, the source of the picture, and its
        // title.
        answer(int(openSheet().size()) - 1);
        answer(1); // from the library
        answer(1, title);
    }
    QString rows()
    {
        // Gives code, serial and title, as in "2:1:Note". The order is that of text, so "2:10:"
        // would come before "2:9:".
        return server.column("SELECT S_CODE || ':' || S_DATA_SERI || ':' || S_SUBJECT FROM DOCUMENT ORDER BY 1")
            .join('|');
    }

    AppServer server;
    Signal *clip;
};

} // namespace

class tst_Signal : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void savesWithTheRecord_data();
    void savesWithTheRecord();
    void flag_data();
    void flag();
    void refusals();
    void documentsStayWithTheirRecord();
    void newRecordGetsAnotherNumber();
    void nextNumberHasItsOwnDocuments();
    void unwrittenDocumentWaits();
    void refusedByAFile();
    void saveThatIsTakenBack();
    void opening_data();
    void opening();
};

void tst_Signal::initTestCase()
{
    // A form can create widgets only of classes that have been registered.
    registerAttachmentClasses();
    registerInputClasses();
    registerShapeClasses();
}

void tst_Signal::savesWithTheRecord_data()
{
    QTest::addColumn<int>("protocol");
    QTest::newRow("JSON") << int(AppServer::Json);
    QTest::newRow("XML") << int(AppServer::Xml);
}

void tst_Signal::savesWithTheRecord()
{
    QFETCH(int, protocol);
    Papers form{AppServer::Protocol(protocol)};
    // Holds characters with a meaning of their own in SQL, JSON, XML or QString::arg(), which must
    // come back unchanged.
    const QString odd = R"(It's \ 100 %1 [<x>])";
    form.server.run("INSERT INTO DOCUMENT (S_CODE, S_SUBJECT, S_DATA_SERI) VALUES ('2', 'Old', 5), ('3', 'Other', 9)");
    form.load("2");
    QCOMPARE(form.titles(), ""); // the record's flag says that there are none
    form.add(odd);
    form.add("Two");
    QCOMPARE(form.titles(), odd + "|Two");
    QCOMPARE(form.save(SaveAndKeep), 1);
    QCOMPARE(form.titles(), odd + "|Two"); // or they would be attached twice
    form.add("Three");
    form.save(SaveAndKeep);
    // New serials go on from the highest of the same record: 5 is followed by 6, 7 and 8, while
    // the 9 of record 3 plays no part.
    QCOMPARE(form.rows(), "2:5:Old|2:6:" + odd + "|2:7:Two|2:8:Three|3:9:Other");
    form.load("2");
    // "Old" is listed now, since saving the new documents has set the record's flag.
    QCOMPARE(form.titles(), "Old|" + odd + "|Two|Three");

    // Read as hex, so that the bytes pass through a text value unharmed.
    const QString hex = form.server.value("SELECT hex(S_DATA) FROM DOCUMENT WHERE S_DATA_SERI = 7");
    const auto info = StoredDocument::deserializeDocInfo(QByteArray::fromHex(hex.toLatin1()));
    QVERIFY(info);
    // The head names the record (2), its table (DELIVERY), the key field (NO) and the format,
    // which is jpg although the device's picture was a PNG.
    QCOMPARE(info->docNum() + info->table() + info->field() + info->fileFormat(), "2DELIVERYNOjpg");
    QCOMPARE(plat::decoded(info->londData()).size(), QSize(8, 8));
}

void tst_Signal::flag_data()
{
    // The first letter becomes "S" and the value eight letters long: "ABC" gets five spaces, and
    // nine letters lose the last. Ten letters are refused and stay as they were.
    QTest::addColumn<QString>("before");
    QTest::addColumn<QString>("after");
    QTest::newRow("empty") << ""
                           << "S       ";
    QTest::newRow("the other letters stay") << "ABC"
                                            << "SBC     ";
    QTest::newRow("nine letters") << "ABCDEFGHI"
                                  << "SBCDEFGH";
    QTest::newRow("too long: nothing is added") << "ABCDEFGHIJ"
                                                << "ABCDEFGHIJ";
}

void tst_Signal::flag()
{
    QFETCH(QString, before);
    QFETCH(QString, after);
    Papers form;
    // Leaves room for the longest value here, which has ten letters.
    form.clip->getAttrib<InputScndAttrib>()->setFieldLen(20);
    form.clip->setContentString(before, false);
    form.add("Note");
    QCOMPARE(form.clip->getContentString(false), after);
    // An unchanged flag means that the document was refused, so the sheet must not list it either.
    QCOMPARE(form.titles(), before == after ? "" : "Note");
}

void tst_Signal::refusals()
{
    Papers form;
    // An empty title is not accepted.
    form.add("");
    form.answer(1, "1"); // the picture is still there, and its title is asked for again
    for (const QChar title : QString("234567"))
        form.add(title);
    // Seven were offered; a record takes six.
    QCOMPARE(form.titles(), "1|2|3|4|5|6");
    form.save(Save); // the form is empty then, without a code
    form.answer(int(form.openSheet().size()) - 1);
    // Without a code there is no record to attach to, so no question follows.
    QVERIFY(!plat::shownAlert());
    form.clip->getAttrib()->setDisabled(true);
    QCOMPARE(form.openSheet(), QStringList());
}

void tst_Signal::documentsStayWithTheirRecord()
{
    Papers form;
    form.add("Deleted");
    form.save(Delete);
    // Deleting the record also drops a document that was still waiting to be saved.
    QCOMPARE(form.titles(), "");
    form.load("2"); // a new record with that number
    QCOMPARE(form.titles(), "");

    form.load("1");
    form.add("Emptied");
    form.clip->clearContent(true, false);
    QCOMPARE(form.titles(), "");

    form.answer(int(form.openSheet().size()) - 1);
    form.answer(1);
    form.load("3"); // while the title is asked for
    // The question was asked for record 1, so the answer must not attach the picture to record 3.
    form.answer(1, "Late");
    form.save(SaveAndKeep);
    QCOMPARE(form.rows(), "");

    form.find<CAtom>("NO")->getAttrib<InputScndAttrib>()->setAutoInc(true);
    form.save(Save); // a new record gets the next number
    form.add("Never saved");
    // A number given by the form serves as well as one that was typed.
    QCOMPARE(form.titles(), "Never saved");
    form.save(Delete);
    QCOMPARE(form.rows(), "");
}

void tst_Signal::newRecordGetsAnotherNumber()
{
    Papers form;
    form.load("7");
    form.add("Note");
    auto *number = form.find<CAtom>("NO");
    number->setContentString("8", true);
    // The note was added under 7, and the number changes before anything is saved. The note has to
    // move along and is stored as the first of record 8.
    form.document->DBIO(true, Load, number, nullptr);
    QCOMPARE(form.titles(), "Note");
    QCOMPARE(form.save(SaveAndKeep), 1);
    QCOMPARE(form.rows(), "8:1:Note");
}

// All values of the record stay for the next one.
void tst_Signal::nextNumberHasItsOwnDocuments()
{
    Papers form;
    form.find<CAtom>("NO")->getAttrib<InputScndAttrib>()->setAutoInc(true);
    form.add("Note");
    // Saves and moves on to the next number while the values stay, the flag among them. The widget
    // must not take that flag as a sign of documents for the new number.
    QCOMPARE(form.save(SaveAndNumber), 1);
    QVERIFY(form.find<CAtom>("NO")->getContentString(false) != "2");
    form.bench.step();
    const auto *icon = viewIn<plat::ImageView>(form.clip->getAtomView());
    QCOMPARE(icon->picture().image, plat::Bundle::image("SignalEmpty"));
    QCOMPARE(form.titles(), "");
    form.add("Next");
    QCOMPARE(form.save(SaveAndKeep), 1);
    QCOMPARE(form.titles(), "Next");
    // Both notes are stored, each under its own number.
    QCOMPARE(form.server.value("SELECT COUNT(DISTINCT S_CODE) FROM DOCUMENT"), "2");
}

void tst_Signal::unwrittenDocumentWaits()
{
    Papers form(AppServer::Xml);
    // A document's row is inserted first and its bytes follow in an update. The trigger lets the
    // first through and stops the second.
    form.server.run("CREATE TRIGGER FULL BEFORE UPDATE ON DOCUMENT BEGIN SELECT RAISE(ABORT, 'full'); END");
    form.add("Note");
    form.save(Save);
    QCOMPARE(form.rows(), ""); // no row without its bytes
    form.server.run("DROP TRIGGER FULL");
    // The note still waits for record 2, so saving record 1 must not store it there.
    form.load("1");
    form.save(Save);
    QCOMPARE(form.rows(), "");
    // The second round shows that a document that has been written no longer waits, or it would be
    // stored twice.
    for (int i = 0; i < 2; ++i) {
        form.load("2");
        QCOMPARE(form.titles(), "Note");
        form.save(Save);
        QCOMPARE(form.rows(), "2:1:Note");
    }
}

// The form says what a file has refused. Servers say so themselves.
void tst_Signal::refusedByAFile()
{
    Papers form;
    FormDatabase file(*form.appSetting, FormDatabase::File); // has no table for documents
    file.run("CREATE TABLE DELIVERY (NO TEXT, SUPPLIER TEXT, DOCS TEXT)");
    file.run("INSERT INTO DELIVERY VALUES ('2', 'Kim', '')");
    form.load("2");
    form.add("Note");
    // The record itself is saved, hence 1; the alert reports the document, which stays in the
    // list.
    QCOMPARE(form.save(SaveAndKeep), 1);
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, plat::Bundle::text("Change not saved"));
    QCOMPARE(form.titles(), "Note");
}

void tst_Signal::saveThatIsTakenBack()
{
    Papers form;
    form.add("One");
    form.add("Two");
    form.server.dieNext(5); // the record, the highest serial, row and bytes of the first, the row of the second
    QCOMPARE(form.save(Save), -1);
    // The second insert did reach the server, so the failure falls between the two documents.
    QCOMPARE(form.server.statements().filter("INSERT INTO shop.dbo.DOCUMENT").size(), 2);
    form.server.revive();
    // The first document was complete, yet it is taken back together with the record.
    QCOMPARE(form.rows(), "");
    QCOMPARE(form.save(Save), 1);
    // Both documents still waited, and their serials start at 1 again.
    QCOMPARE(form.rows(), "2:1:One|2:2:Two");
}

void tst_Signal::opening_data()
{
    QTest::addColumn<QByteArray>("stored");
    QTest::addColumn<QString>("file"); // in Documents; "": nothing is shown
    const auto inFormat = [](const QString &format) {
        CDocInfo2 info;
        info.setFileFormat(format);
        return StoredDocument::serializeFormat("text", info);
    };
    // These bytes have no head from StoredDocument and are expected to open as a jpg.
    QTest::newRow("a plain picture") << QByteArray("\xff\xd8\xff\xe0") << "_signaltempfile.jpg";
    // Just "txt" may remain of such a format, so that the file keeps its fixed name and stays in
    // Documents.
    QTest::newRow("a path as format") << inFormat("/../..\\../txt") << "_signaltempfile.txt";
    QTest::newRow("an older head") << QByteArray(20, '\0') << "";
}

void tst_Signal::opening()
{
    QFETCH(QByteArray, stored);
    QFETCH(QString, file);
    Papers form;
    // Without the flag the sheet would not list the stored document.
    form.server.run("UPDATE DELIVERY SET DOCS = 'S'");
    form.server.run("INSERT INTO DOCUMENT VALUES ('2', 'Note', 1, 0, 1, X'" + stored.toHex() + "')");
    form.load("2");
    form.openSheet();
    form.answer(1);
    QCOMPARE(QDir(FileLib::getDocumentsDirectory()).entryList({"_signal*"}).join(' '), file);
    // The view in front. The guarded pointer turns null when the viewer is deleted, which the
    // checks below rely on.
    const QPointer viewer = dynamic_cast<DocumentViewer *>(form.bench.screen().views().back());
    QCOMPARE(viewer.isNull(), file.isEmpty());
    if (viewer) {
        form.bench.tap(viewer->views().back());
        form.bench.step();
        QVERIFY(!viewer);
        QVERIFY(QDir(FileLib::getDocumentsDirectory()).entryList({"_signal*"}).isEmpty()); // other apps could show it
        // Opened once more, to show that the back key closes the viewer too.
        form.openSheet();
        form.answer(1);
        plat::pressBackKey();
        form.bench.step();
        QVERIFY(!dynamic_cast<DocumentViewer *>(form.bench.screen().views().back()));
    }
}

// Puts the class on the list that main() runs; without this object its tests would be built but
// not run.
static const TestCase s_case = testCase<tst_Signal>();
#include "tst_Signal.moc"
