#include "Finger.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Gif.h"
#include "support/AppServer.h"
#include "support/FileServer.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/picture/field/Picture.h"
#include "widgets/picture/field/Scan.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"
#include "widgets/picture/layer/ScanLayerView.h"
#include "widgets/picture/signature/UISignatureView.h"
#include "widgets/picture/viewer/ScanImageView.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowLayout.h"

#include <QDir>
#include <QImageReader>
#include <QPainter>
#include <QTest>

namespace {

using Record = sample::InputScndAttrib;
enum Database { File, Xml, Json };

// Table CAR with a key and the widget PHOTO; or with the list ROWS, whose rows have PHOTO and REMARK.
template <class Field, class Rows = sample::ExtensionScroll>
sample::Form carForm(int type, bool hasRows, const std::function<void(Field &)> &adjust = {}, int length = 100,
                     unsigned remarkFlags = 0)
{
    sample::Form form("Cars");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {10, 400, 100, 42});
    form.data.tie(number, {"CAR", "NO", Record::Int, 3, Record::LoadField});
    auto &photo = form.add<Field>("PHOTO", {10, 10, 100, 50});
    if (adjust)
        adjust(photo);
    if (!hasRows) {
        form.data.tie(photo, {"CAR", "PHOTO", Record::Type(type), length});
        return form;
    }
    auto &rows = form.add<Rows>("ROWS", {0, 5, 370, photo.rect.bottom() + 1});
    rows.attrib.visibleRows = 2;
    form.data.tieRows(rows, {"LINE", "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(rows, number);
    form.data.tie(photo, {"LINE", "PHOTO", Record::Type(type)});
    auto &remark = form.add<sample::Input>("REMARK", {120, 10, 100, 50});
    form.data.tie(remark, {"LINE", "REMARK", Record::Char, 20, remarkFlags});
    rows.bind(photo);
    rows.bind(remark);
    return form;
}

// Makes a field one to sign or to draw on.
auto canvas(int inputType, int width = 300)
{
    return [inputType, width](sample::Scan &scan) {
        scan.rect = {10, 10, width, 200};
        scan.attrib.inputType = inputType;
    };
}

Scan &addCanvas(TestForm &form, int inputType)
{
    sample::Scan description;
    canvas(inputType)(description);
    return *form.add<Scan>(description);
}

void addLine(Scan &drawing) // as a script does
{
    drawing.setProperty(564, CVarArrayX::arguments({0, true, true, QString("선"), 5, 5, 50, 30, 3}), {});
    drawing.setProperty(564, CVarArrayX::arguments({QString("완료")}), {});
}

struct CarForm : TestForm
{
    CarForm(sample::Form description, int database) : TestForm(std::move(description)), isLocal(database == File)
    {
        server.serve(*appSetting, database == Json ? AppServer::Json : AppServer::Xml);
        if (isLocal) {
            const auto source =
                std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
            source->setDbFullPath(folder.filePath("shop.db"));
            appSetting->setDataSourceInfo(0, source);
            if (!file.open(folder.filePath("shop.db")))
                qFatal("There is no file for the cars");
        }
        run("CREATE TABLE CAR (NO INTEGER PRIMARY KEY, PHOTO BLOB)");
        run("CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, PHOTO BLOB, REMARK TEXT)");
        open();
        load(1);
    }
    void run(const QString &sql)
    {
        if (!isLocal)
            server.run(sql);
        else if (!file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString scalar(const QString &sql) { return isLocal ? file.openScalar(sql) : server.value(sql); }
    void load(int number)
    {
        find<CAtom>("NO")->setContentString(QString::number(number), true);
        document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
        show();
    }
    void show()
    {
        bench.step();
        bench.settle();
        bench.step();
    }
    bool save() { return document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1; }
    RowScroll &rows() const { return *find<CAtom>("ROWS")->asRowScroll(); }
    template <class Field> Field &cell(int row) const { return *dynamic_cast<Field *>(rows().findAtom("PHOTO", row)); }

    bool isLocal;
    AppServer server;
    FileServer files{server};
    QTemporaryDir folder;
    SqliteLib file;
};

void addDatabases()
{
    QTest::addColumn<int>("database");
    QTest::newRow("local file") << int(File);
    QTest::newRow("XML server") << int(Xml);
    QTest::newRow("JSON server") << int(Json);
}

void refuseFiles(CarForm &form)
{
    for (const char *service : {"/Upload.do", "/ups/UploadSimple.do"})
        form.server.on(service, TestServer::Reply::failure(500));
}

VariantX call(CAtom &atom, std::initializer_list<VariantX> args)
{
    VariantX value;
    atom.action(245, CVarArrayX::arguments(args), value);
    return value;
}

QImage redImage()
{
    return QImage::fromData(plainPicture(Qt::red));
}

} // namespace

class tst_PictureFields : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerPictureClasses();
        registerScrollClasses();
    }
    void savedWithTheRecord_data();
    void savedWithTheRecord();
    void neverUsed_data() { addDatabases(); }
    void neverUsed();
    void unchanged_data();
    void unchanged();
    void withoutFieldIndex();
    void savedInAnOldForm_data();
    void savedInAnOldForm();
    void keyEnteredLast_data() { savedWithTheRecord_data(); }
    void keyEnteredLast();
    void furtherKeyEnteredLast_data() { savedWithTheRecord_data(); }
    void furtherKeyEnteredLast();
    void keyEnteredAfterRows_data() { savedWithTheRecord_data(); }
    void keyEnteredAfterRows();
    void drawingIsSaved_data() { savedWithTheRecord_data(); }
    void drawingIsSaved();
    void photoOutlivesItsLayer();
    void signatureIsSaved_data() { addDatabases(); }
    void signatureIsSaved();
    void signatureStaysWithItsRecord_data() { addDatabases(); }
    void signatureStaysWithItsRecord();
    void signatureInRowIsSaved_data() { addDatabases(); }
    void signatureInRowIsSaved();
    void drawingInPlainList_data() { savedWithTheRecord_data(); }
    void drawingInPlainList();
    void signatureStaysInItsRow_data();
    void signatureStaysInItsRow();
    void savedInRows_data() { addDatabases(); }
    void savedInRows();
    void latePictureFindsItsRow();
    void rowsWithEqualKeys();
    void emptyKeyFailsTheSave_data();
    void emptyKeyFailsTheSave();
    void emptyPartOfAKey();
    void recordWithPictureIsDeleted();
    void shortFieldKeepsItsText();
    void givenPictureNeedsRoom_data();
    void givenPictureNeedsRoom();
    void addressStaysWithItsRecord();
    void unseenRowsAreCopied_data();
    void unseenRowsAreCopied();
    void unseenRowsStayForTheNextNumber_data() { addDatabases(); }
    void unseenRowsStayForTheNextNumber();
    void thumbnailLeavesTheLargePicture_data();
    void thumbnailLeavesTheLargePicture();
    void pictureReplacesThatOfItsRecord();
    void cellsThatNobodyTouched_data();
    void cellsThatNobodyTouched();
    void queryFillsTheForm_data();
    void queryFillsTheForm();
    void addressStaysText();
    void slowAddress_data();
    void slowAddress();
    void savedWithASlowAddress_data();
    void savedWithASlowAddress();
    void failedDownloadKeepsThePicture_data();
    void failedDownloadKeepsThePicture();
    void pageReplacesNoDrawing();
    void manyImagesLoadLater();
    void fitWidth();
    void naturalSize();
    void zoom();
    void gifPlays();
    void watermark();
    void marksSurviveANewSize();
    void hiddenPadStops();
    void signatureOutlivesItsPad_data();
    void signatureOutlivesItsPad();
    void readOnlyFieldHasNoPad();
    void lockedLayerHasNoToolbar();
    void emptyDrawingIsMissing();
    void pictureOfTheOpenerStays();
    void eventsOfRowsBelow();
    void swipesToRowsBelow_data() { addDatabases(); }
    void swipesToRowsBelow();
    void deletesTheShownPicture();
    void handlerDeletesItsRow();
    void resizeAndCrop();
    void fileServer_data() { addDatabases(); }
    void fileServer();
    void refusedUpload_data() { addDatabases(); }
    void refusedUpload();
    void appWithoutFileServer();
    void fileServerBeforeTheKey_data();
    void fileServerBeforeTheKey();
    void fileServerInRows_data() { addDatabases(); }
    void fileServerInRows();
    void fileServerInPlainRows_data() { addDatabases(); }
    void fileServerInPlainRows();
    void slowFileServer_data();
    void slowFileServer();
};

void tst_PictureFields::savedWithTheRecord_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<int>("type");
    QTest::newRow("local file") << int(File) << int(Record::Image);
    QTest::newRow("XML server") << int(Xml) << int(Record::Image);
    QTest::newRow("JSON server") << int(Json) << int(Record::Image);
    QTest::newRow("character field") << int(File) << int(Record::Char);
    QTest::newRow("character field on a JSON server") << int(Json) << int(Record::Char);
}

void tst_PictureFields::savedWithTheRecord()
{
    QFETCH(int, database);
    QFETCH(int, type);
    CarForm form(carForm<sample::Scan>(type, false, {}, database == Json ? 100 : 4000), database); // 100: of an address
    Scan &scan = *form.find<Scan>("PHOTO");
    QVERIFY(scan.isMissingInput());
    scan.setImageDataWithUIImage(redImage());
    const QByteArray bytes = scan.getImageData();
    QVERIFY(form.save());
    form.run("INSERT INTO CAR (NO) VALUES (2)");
    form.load(2);
    QVERIFY(scan.getImageData().isEmpty());
    form.load(1);
    QVERIFY(form.save()); // unchanged
    form.load(1);
    QCOMPARE(scan.getImageData(), bytes);
    QVERIFY(form.bench.pixel(60, 35).green() < 40);

    form.bench.tap(scan.getAtomView());
    shown<ScanImageView>(*form.screen.screen()->view()).at(0)->deleteImage(0, 0);
    QVERIFY(form.save());
    form.load(1);
    QVERIFY(scan.getImageData().isEmpty());
}

void tst_PictureFields::neverUsed()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, false), database);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT PHOTO IS NULL FROM CAR"), "1");
    QVERIFY(form.server.requests("/ups/Upload.do").isEmpty());
}

void tst_PictureFields::unchanged_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<int>("inputType");
    for (const auto &[name, type] : {std::pair("photo", 0), {"photo in a field for drawings", 8}}) {
        QTest::addRow("%s, local file", name) << int(File) << type;
        QTest::addRow("%s, XML server", name) << int(Xml) << type;
        QTest::addRow("%s, JSON server", name) << int(Json) << type;
    }
}

void tst_PictureFields::unchanged()
{
    QFETCH(int, database);
    QFETCH(int, inputType);
    CarForm form(carForm<sample::Scan>(Record::Image, false, canvas(inputType)), database);
    const QString photo = plainPicture(Qt::blue).toHex().toUpper();
    form.run("INSERT INTO CAR VALUES (2, x'" + photo + "')");
    form.load(2);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR"), photo);
    QVERIFY(form.server.requests("/ups/Upload.do").isEmpty());
    QVERIFY(form.isLocal || form.server.statements().last().contains("PHOTO = PHOTO"));

    Scan &scan = *form.find<Scan>("PHOTO");
    if (scan.getImageData().isEmpty()) // on files a field for drawings does not show the photo
        return;
    scan.openCamera();
    shown<ScanImageView>(*form.screen.screen()->view()).at(0)->deleteImage(0, 0);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM CAR WHERE length(PHOTO) > 0"), "0");
}

// The field itself names its table and column.
void tst_PictureFields::withoutFieldIndex()
{
    sample::Form cars = carForm<sample::Scan>(Record::Image, false);
    cars.page().widgets[1]->fieldIndex = CAtom::Unbound;
    CarForm form(std::move(cars), File);
    form.find<Scan>("PHOTO")->setImageDataWithUIImage(redImage());
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM CAR WHERE length(PHOTO) > 9"), "1");
}

void tst_PictureFields::savedInAnOldForm_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("hasRows");
    for (const auto &[name, hasRows] : {std::pair("a record", false), {"a row below the screen", true}}) {
        QTest::addRow("%s, local file", name) << int(File) << hasRows;
        QTest::addRow("%s, XML server", name) << int(Xml) << hasRows;
        QTest::addRow("%s, JSON server", name) << int(Json) << hasRows;
    }
}

// Something else has changed. The UPDATE does not list its fields: its columns name their widgets.
void tst_PictureFields::savedInAnOldForm()
{
    QFETCH(int, database);
    QFETCH(bool, hasRows);
    sample::Form cars = carForm<sample::Scan>(Record::Image, hasRows);
    if (!hasRows)
        cars.data.tie(cars.add<sample::Input>("REMARK", {10, 500, 100, 42}), {"CAR", "REMARK"});
    cars.data.listsWrittenFields = false;
    CarForm form(std::move(cars), database);
    form.run("ALTER TABLE CAR ADD REMARK TEXT");
    const QString photo = plainPicture(Qt::red).toHex().toUpper();
    form.run("INSERT INTO CAR VALUES (2, x'" + photo + "', 'a')");
    for (int serial = 1; serial < 9; ++serial)
        form.run(QString("INSERT INTO LINE VALUES (2, %1, x'%2', 'a')").arg(serial).arg(photo));
    form.load(2);
    const auto stored = [&] {
        return form.scalar("SELECT hex(PHOTO) || REMARK FROM " + QString(hasRows ? "LINE WHERE SERIAL = 8" : "CAR"));
    };
    const auto remark = [&](const QString &text) {
        if (hasRows)
            form.rows().setContentString(text, "REMARK", 7);
        else
            form.find<CAtom>("REMARK")->setContentString(text, true);
    };
    remark("b");
    QVERIFY(form.save());
    QCOMPARE(stored(), photo + 'b');
    (hasRows ? form.cell<Scan>(7) : *form.find<Scan>("PHOTO")).setImageData(plainPicture(Qt::blue));
    remark("c");
    QVERIFY(form.save());
    QCOMPARE(stored(), plainPicture(Qt::blue).toHex().toUpper() + 'c');
}

void tst_PictureFields::keyEnteredLast()
{
    QFETCH(int, database);
    QFETCH(int, type);
    CarForm form(carForm<sample::Scan>(type, false, {}, database == Json ? 100 : 4000), database);
    Scan &scan = *form.find<Scan>("PHOTO");
    scan.setImageDataWithUIImage(redImage());
    const QByteArray bytes = scan.getImageData();
    auto *number = form.find<CAtom>("NO");
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    QVERIFY(form.save());
    form.load(2);
    form.load(7);
    QCOMPARE(scan.getImageData(), bytes);
}

void tst_PictureFields::keyEnteredAfterRows()
{
    QFETCH(int, database);
    QFETCH(int, type);
    CarForm form(carForm<sample::Scan>(type, true), database);
    form.cell<Scan>(1).setImageDataWithUIImage(redImage());
    const QByteArray bytes = form.cell<Scan>(1).getImageData();
    auto *number = form.find<CAtom>("NO");
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    form.show();
    QCOMPARE(form.cell<Scan>(1).getImageData(), bytes);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE NO = 7 AND PHOTO <> ''"), "1");
}

// The key is that of the driver, whose record stands beside that of the car.
void tst_PictureFields::furtherKeyEnteredLast()
{
    QFETCH(int, database);
    QFETCH(int, type);
    const int length = database == Json ? 100 : 4000;
    sample::Form cars = carForm<sample::Scan>(type, false, {}, length);
    cars.data.tie(cars.add<sample::Input>("DRIVER", {10, 500, 100, 42}),
                  {"DRIVER", "NO", Record::Int, 3, Record::LoadField});
    cars.data.tie(cars.add<sample::Scan>("FACE", {150, 10, 100, 50}), {"DRIVER", "FACE", Record::Type(type), length});
    CarForm form(std::move(cars), database);
    form.run("CREATE TABLE DRIVER (NO INTEGER PRIMARY KEY, FACE BLOB)");
    Scan &scan = *form.find<Scan>("FACE");
    scan.setImageDataWithUIImage(redImage());
    auto *number = form.find<CAtom>("DRIVER");
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    QVERIFY(!scan.getImageData().isEmpty());
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM DRIVER WHERE length(FACE) > 9"), "1");
}

void tst_PictureFields::drawingIsSaved()
{
    QFETCH(int, database);
    QFETCH(int, type);
    const auto layer = [](sample::Scan &scan) { scan.attrib.inputType = sample::ScanAttrib::Layer; };
    CarForm form(carForm<sample::Scan>(type, false, layer, database == Json ? 100 : 4000), database);
    Scan &scan = *form.find<Scan>("PHOTO");
    addLine(scan);
    ScanLayerDrawView &canvas = shown<ScanLayerView>(*scan.getAtomView()).at(0)->drawView();
    canvas.setEditMode(true);
    canvas.setDrawType(DrawType::Line);
    form.bench.drag(scan.getAtomView(), {30, 0});
    canvas.setEditMode(false);                // to zoom, perhaps
    scan.setImageData(plainPicture(Qt::red)); // the photo below is not saved
    QVERIFY(form.save());
    const QByteArray blob = scan.layerData();
    QCOMPARE(blob.size(), 4 + 2 * 65);
    scan.setLayerData("\xff\xff\xff\x7f damaged");
    QVERIFY(form.save());
    scan.setImageData({});
    scan.clearContent(true, false);
    QVERIFY(scan.isMissingInput());
    form.load(1);
    QCOMPARE(scan.layerData(), blob);

    // A script may save the form at each change.
    canvas.setEditMode(true);
    form.bench.step(1);
    const int changes = form.raisedCount(98);
    QVERIFY(form.save());
    form.bench.step(1);
    QCOMPARE(form.raisedCount(98), changes);
}

// A script may turn a layer into a field for photos.
void tst_PictureFields::photoOutlivesItsLayer()
{
    CarForm form(carForm<sample::Scan>(Record::Image, false, canvas(sample::ScanAttrib::Layer)), File);
    Scan &scan = *form.find<Scan>("PHOTO");
    addLine(scan);
    scan.setImageData(plainPicture(Qt::red));
    constexpr int camera = 1360;
    scan.setProperty(PictureInputType::MemberId, {}, camera);
    QCOMPARE(scan.getImageData(), plainPicture(Qt::red));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR"), plainPicture(Qt::red).toHex().toUpper());
}

void tst_PictureFields::signatureIsSaved()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, false, canvas(sample::ScanAttrib::SignaturePad)), database);
    const Scan &scan = *form.find<Scan>("PHOTO");
    const auto pads = [&scan] { return shown<UISignatureView>(*scan.getAtomView()); };
    form.bench.tap(buttonTitled("서명하기"));
    form.bench.drag(pads().at(0), {80, 0});
    form.bench.tap(pads().at(0), {75, 25}); // takes it over
    form.show();
    QVERIFY(pads().isEmpty());
    QVERIFY(form.save());
    form.run("INSERT INTO CAR (NO) VALUES (2)");
    form.load(2);
    QCOMPARE(pads().size(), 1);
    form.load(1);
    QVERIFY(pads().isEmpty());
    QVERIFY(form.bench.pixel(200, 110).lightness() < 100); // the stroke
}

// Nobody has taken the signature over with the pad's own button.
void tst_PictureFields::signatureStaysWithItsRecord()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, false, canvas(sample::ScanAttrib::SignaturePad)), database);
    form.run("INSERT INTO CAR VALUES (1, NULL), (2, NULL)");
    form.load(1);
    form.bench.tap(buttonTitled("서명하기"));
    form.bench.drag(form.find<CAtom>("PHOTO")->getAtomView(), {80, 0});
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr);
    form.show();
    QCOMPARE(form.find<CAtom>("NO")->getContentString(false), "2");
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT count(*) FROM CAR WHERE length(PHOTO) > 0"), "0");
}

void tst_PictureFields::signatureInRowIsSaved()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, true, canvas(sample::ScanAttrib::SignaturePad, 100)), database);
    form.bench.tap(buttonTitled("서명하기"));
    form.bench.drag(shown<UISignatureView>(plat::Screen::root()).at(0), {40, 0});
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE length(PHOTO) > 0"), "1");
}

void tst_PictureFields::drawingInPlainList()
{
    QFETCH(int, database);
    QFETCH(int, type);
    const auto layer = [](sample::Scan &scan) { scan.attrib.inputType = sample::ScanAttrib::Layer; };
    CarForm form(carForm<sample::Scan, sample::Scrollable>(type, true, layer), database);
    form.rows().setContentString("a", "REMARK", 0);
    form.show();
    QVERIFY(!plat::shownAlert()); // a row that is not stored yet has no drawing to ask for
    addLine(form.cell<Scan>(0));
    const QString photo = plainPicture(Qt::red, {100, 50}).toBase64();
    form.cell<Scan>(0).setProperty(564, CVarArrayX::arguments({QString("배경"), photo}), {});
    form.cell<Scan>(0).setProperty(564, CVarArrayX::arguments({QString("완료")}), {});
    form.show();
    QCOMPARE(form.bench.pixel(80, 50), QColor(Qt::red));
    QVERIFY(form.save());
    form.load(1);
    QCOMPARE(form.cell<Scan>(0).layerData().size(), 4 + 65);

    // A photo that a script writes as the value goes behind the drawing, and can be replaced.
    form.cell<Scan>(0).setProperty(MemberId::Value, {}, QString(plainPicture(Qt::blue, {100, 50}).toBase64()));
    form.show();
    QCOMPARE(form.bench.pixel(80, 50), QColor(Qt::blue));
    form.cell<Scan>(0).setProperty(MemberId::Value, {}, form.server.url("/missing.png"));
    QCOMPARE(form.cell<Scan>(0).layerData().size(), 4 + 65);
    form.cell<Scan>(0).setProperty(564, CVarArrayX::arguments({QString("배경"), photo}), {});
    form.show();
    QCOMPARE(form.bench.pixel(80, 50), QColor(Qt::red));

    // A photo that a server has sent is in a row before it has a drawing.
    form.rows().setContentString("b", "REMARK", 1);
    form.find<Scrollable>("ROWS")->setImageDataForScanCharType(plainPicture(Qt::red), "PHOTO", 1);
    QVERIFY(!form.cell<Scan>(1).isMissingInput());
    form.cell<Scan>(1).setProperty(MemberId::Value, {}, QString());
    QVERIFY(form.cell<Scan>(1).isMissingInput());
}

void tst_PictureFields::signatureStaysInItsRow_data()
{
    QTest::addColumn<int>("inputType");
    QTest::newRow("on the pad") << int(sample::ScanAttrib::SignaturePad);
    QTest::newRow("on the layer") << int(sample::ScanAttrib::Layer);
}

// The signature's widget shows another row by the time of the save, or another record.
void tst_PictureFields::signatureStaysInItsRow()
{
    QFETCH(int, inputType);
    CarForm form(carForm<sample::Scan>(Record::Image, true, canvas(inputType, 100)), File);
    form.run("INSERT INTO CAR VALUES (2, NULL)");
    for (int serial = 1; serial < 9; ++serial)
        form.run(QString("INSERT INTO LINE VALUES (1, %1, NULL, 'a'), (2, %1, NULL, 'a')").arg(serial));
    const auto sign = [&form] {
        form.load(1);
        if (plat::Button *start = buttonTitled("서명하기")) {
            form.bench.tap(start);
        } else {
            ScanLayerDrawView &layer = shown<ScanLayerView>(plat::Screen::root()).last()->drawView();
            layer.setEditMode(true);
            layer.setDrawType(DrawType::Line);
        }
        form.bench.drag(form.cell<Scan>(0).getOwnView(), {40, 0});
    };
    const QString signedRows = "SELECT group_concat(NO || ':' || SERIAL) FROM LINE WHERE length(PHOTO) > 4";
    sign();
    const int changes = form.raisedCount(98);
    form.load(2);
    form.bench.step(1);
    QCOMPARE(form.raisedCount(98), changes + 1); // that of the key: the signature is none of this record's
    form.rows().setContentString("b", "REMARK", 0);
    QVERIFY(form.save());
    QCOMPARE(form.scalar(signedRows), "");

    sign();
    dynamic_cast<Scrollable &>(form.rows()).layout()->showRow(6);
    form.show();
    QVERIFY(form.save());
    QCOMPARE(form.scalar(signedRows), "1:1");
}

void tst_PictureFields::savedInRows()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, true), database);
    const auto picture = [](int row) { return plainPicture(QColor(row * 20, 0, 0)); };
    for (int row = 0; row < 8; ++row) {
        form.rows().setContentString("a", "REMARK", row);
        form.cell<Scan>(row).setImageData(picture(row));
    }
    QVERIFY(form.save());
    form.load(1);
    QCOMPARE(form.cell<Scan>(1).getImageData(), picture(1));

    form.cell<Scan>(0).setImageData({});
    form.cell<Scan>(1).setProperty(MemberId::Value, {}, QString());
    form.show();
    for (int row : {0, 1})
        QVERIFY(form.cell<Scan>(row).getImageData().isEmpty()); // the picture is not read again
    form.rows().setContentString("b", "REMARK", 7);             // which has never shown its picture
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE SERIAL < 3 AND length(PHOTO) > 0"), "0");
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM LINE WHERE SERIAL = 8"), picture(7).toHex().toUpper());
}

void tst_PictureFields::latePictureFindsItsRow()
{
    CarForm form(carForm<sample::Scan>(Record::Image, true), File);
    for (int row = 0; row < 2; ++row)
        form.rows().setContentString("a", "REMARK", row);
    form.show();
    const auto taken = form.cell<Scan>(1).later<Scan>([](Scan &scan) { scan.setImageData("photo"); });
    form.find<Scrollable>("ROWS")->deleteRowWithIndex(0);
    taken();
    QCOMPARE(form.cell<Scan>(0).getImageData(), "photo");
    QCOMPARE(form.cell<Scan>(1).getImageData(), "");
    form.load(2);
    taken();
    QCOMPARE(form.cell<Scan>(0).getImageData(), "");
}

// A column of the list is a key beside the number of the row.
void tst_PictureFields::rowsWithEqualKeys()
{
    CarForm form(carForm<sample::Scan>(Record::Image, true, {}, 100, Record::LoadField), File);
    const QList<QByteArray> pictures{plainPicture(Qt::red), plainPicture(Qt::blue)};
    for (int row = 0; row < 2; ++row)
        form.run(QStringLiteral("INSERT INTO LINE VALUES (1, %1, x'%2', 'a')")
                     .arg(row + 1)
                     .arg(QString(pictures[row].toHex())));
    form.load(1);
    QCOMPARE(form.cell<Scan>(0).getImageData(), pictures[0]);
    QCOMPARE(form.cell<Scan>(1).getImageData(), pictures[1]);
}

void tst_PictureFields::emptyKeyFailsTheSave_data()
{
    QTest::addColumn<int>("database");
    QTest::newRow("local file") << int(File);
    QTest::newRow("XML server") << int(Xml);
}

void tst_PictureFields::emptyKeyFailsTheSave()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, false), database);
    form.find<CAtom>("NO")->setContentString("", true);
    form.find<Scan>("PHOTO")->setImageData(plainPicture(Qt::red));
    QVERIFY(!form.save());
    QVERIFY(plat::shownAlert());
    if (database == Xml) // where the record is stored by now
        return;

    form.find<CAtom>("NO")->setContentString("7", true);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR WHERE NO = 7"), plainPicture(Qt::red).toHex().toUpper());
}

// Lines are numbered within their group, whose name may be empty.
void tst_PictureFields::emptyPartOfAKey()
{
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    lines.data.tie(lines.add<sample::Input>("REMARK", {10, 300, 100, 42}),
                   {"LINE", "REMARK", Record::Char, 20, Record::LoadField});
    lines.data.tie(lines.add<sample::Input>("NO", {10, 400, 100, 42}),
                   {"LINE", "NO", Record::Int, 3, Record::LoadField});
    lines.data.tie(lines.add<sample::Scan>("PHOTO", {10, 10, 100, 50}), {"LINE", "PHOTO", Record::Image, 100});
    CarForm form(std::move(lines), Xml);
    form.run("INSERT INTO LINE VALUES (1, 1, NULL, '')");
    form.load(1);
    form.find<Scan>("PHOTO")->setImageData(plainPicture(Qt::red));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM LINE"), plainPicture(Qt::red).toHex().toUpper());

    form.find<CAtom>("REMARK")->setContentString("north", true);
    form.load(2);
    form.find<CAtom>("NO")->setContentString("", true); // the server numbers the line
    form.find<Scan>("PHOTO")->setImageData(plainPicture(Qt::blue));
    QVERIFY(!form.save());
}

void tst_PictureFields::recordWithPictureIsDeleted()
{
    CarForm form(carForm<sample::Scan>(Record::Image, false), File);
    form.find<Scan>("PHOTO")->setImageData(plainPicture(Qt::red));
    QVERIFY(form.save());
    form.load(1);
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM CAR"), "0");
}

void tst_PictureFields::shortFieldKeepsItsText()
{
    CarForm form(carForm<sample::Scan>(Record::Char, false), File);
    form.run("INSERT INTO CAR VALUES (2, 'cars/van.png')");
    form.load(2);
    Scan &scan = *form.find<Scan>("PHOTO");
    scan.setImageDataWithUIImage(redImage());
    form.show();
    QVERIFY(!form.save());
    QVERIFY(plat::shownAlert());
    QCOMPARE(form.scalar("SELECT PHOTO FROM CAR"), "cars/van.png");

    QVERIFY(!scan.getImageData().isEmpty()); // a script may send it somewhere, and give its address to the field
    form.files.put("a.png", plainPicture(Qt::red));
    const QString address = JsonServerImage::getFileDownLoadUrl(form.server.url(), "a.png");
    scan.setProperty(203, {}, address);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT PHOTO FROM CAR"), address);
}

void tst_PictureFields::givenPictureNeedsRoom_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<int>("images"); // on the page
    QTest::addColumn<QString>("stored");
    const QString before = "cars/van.png", picture = plainPicture(Qt::red).toBase64();
    QTest::newRow("local file") << int(File) << 1 << before;
    QTest::newRow("many images, which load one after the other") << int(File) << 6 << before;
    QTest::newRow("a JSON server stores it as a file") << int(Json) << 1 << picture;
}

// The script gives Base64 to a field that is too short for that.
void tst_PictureFields::givenPictureNeedsRoom()
{
    QFETCH(int, database);
    QFETCH(int, images);
    sample::Form description = carForm<sample::Scan>(Record::Char, false);
    for (int other = 1; other < images; ++other)
        description.add<sample::Scan>(QStringLiteral("OTHER%1").arg(other), {0, 400, 10, 10});
    CarForm form(std::move(description), database);
    form.run("INSERT INTO CAR VALUES (2, 'cars/van.png')");
    form.load(2);
    form.find<Scan>("PHOTO")->setProperty(MemberId::Value, {}, QString(plainPicture(Qt::red).toBase64()));
    form.show();
    QCOMPARE(form.find<Scan>("PHOTO")->getImageData(), plainPicture(Qt::red));
    QCOMPARE(form.save(), database == Json);
    QTEST(database == Json
              ? QString(QByteArray::fromHex(form.scalar("SELECT hex(PHOTO) FROM CAR").toLatin1()).toBase64())
              : form.scalar("SELECT PHOTO FROM CAR"),
          "stored");
}

// The user goes on before the picture has come.
void tst_PictureFields::addressStaysWithItsRecord()
{
    CarForm form(carForm<sample::Scan>(Record::Char, false, {}, 4000), File);
    const QString red = plainPicture(Qt::red).toBase64(), blue = plainPicture(Qt::blue).toBase64();
    form.run("INSERT INTO CAR VALUES (1, '" + red + "'), (2, '" + blue + "')");
    form.load(1);
    form.server.on("/slow.png", TestServer::Reply::stream({}, "image/png"));
    Scan &scan = *form.find<Scan>("PHOTO");
    scan.setProperty(MemberId::Value, {}, form.server.url("/slow.png"));
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr);
    form.show();
    QCOMPARE(scan.getImageData(), plainPicture(Qt::blue));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT PHOTO FROM CAR WHERE NO = 2"), blue);
}

void tst_PictureFields::unseenRowsAreCopied_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("stored");
    const QString photo = "x'" + plainPicture(Qt::red).toHex() + "'";
    QTest::newRow("local file") << int(File) << int(Record::Image) << photo;
    QTest::newRow("XML server") << int(Xml) << int(Record::Image) << photo;
    QTest::newRow("JSON server") << int(Json) << int(Record::Image) << photo;
    QTest::newRow("an address that does not answer")
        << int(File) << int(Record::Char) << "'http://127.0.0.1:1/van.png'";
}

// A script takes a photo over from a row that has never been on the screen.
void tst_PictureFields::unseenRowsAreCopied()
{
    QFETCH(int, database);
    QFETCH(int, type);
    QFETCH(QString, stored);
    CarForm form(carForm<sample::Scan>(type, true), database);
    for (int serial = 1; serial < 9; ++serial)
        form.run(QString("INSERT INTO LINE VALUES (1, %1, %2, 'a')").arg(serial).arg(serial == 8 ? stored : "''"));
    form.load(1);
    VariantX value;
    form.rows().getCellProperty("PHOTO", 7, MemberId::Value, value);
    form.rows().cellPropertyChange("PHOTO", 0, MemberId::Value, value);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE hex(PHOTO) = hex(" + stored + ")"), "2");
}

void tst_PictureFields::unseenRowsStayForTheNextNumber()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, true), database);
    const QString photo = plainPicture(Qt::red).toHex();
    form.run("INSERT INTO CAR VALUES (1, NULL)");
    for (int serial = 1; serial < 9; ++serial)
        form.run(QString("INSERT INTO LINE VALUES (1, %1, x'%2', 'a')").arg(serial).arg(photo));
    form.load(1);
    auto *number = form.find<CAtom>("NO")->getAttrib<InputScndAttrib>();
    number->setAutoLoad(true);
    number->setAutoInc(true);
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);
    QCOMPARE(form.find<CAtom>("NO")->getContentString(false), "2");
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE NO = 2 AND hex(PHOTO) = '" + photo.toUpper() + "'"), "8");
}

void tst_PictureFields::thumbnailLeavesTheLargePicture_data()
{
    QTest::addColumn<bool>("hasRows");
    QTest::newRow("a record") << false;
    QTest::newRow("a row") << true;
}

void tst_PictureFields::thumbnailLeavesTheLargePicture()
{
    QFETCH(bool, hasRows);
    const auto small = [](sample::Scan &scan) {
        scan.attrib.createThumbnail = true;
        scan.attrib.thumbnailFieldName = "ADDRESS";
    };
    sample::Form description = carForm<sample::Scan>(Record::Image, hasRows, small);
    auto &address = description.add<sample::Input>("ADDRESS", {240, 10, 100, 50});
    description.data.tie(address, {hasRows ? "LINE" : "CAR", "ADDRESS", Record::Char, 200});
    if (hasRows)
        dynamic_cast<sample::ExtensionScroll &>(*description.page().widgets[2]).bind(address);
    CarForm form(std::move(description), Json);
    form.run("ALTER TABLE CAR ADD ADDRESS TEXT");
    form.run("ALTER TABLE LINE ADD ADDRESS TEXT");
    const QByteArray large = plainPicture(Qt::red, {400, 400});
    form.files.put("large.png", large);
    const QString url = JsonServerImage::getFileDownLoadUrl(form.server.url(), "large.png");
    const QString picture = "x'" + plainPicture(Qt::red).toHex() + "'";
    form.run("INSERT INTO CAR (NO, PHOTO, ADDRESS) VALUES (2, " + picture + ", '" + url + "')");
    form.run("INSERT INTO LINE (NO, SERIAL, PHOTO, ADDRESS) VALUES (2, 1, " + picture + ", '" + url + "')");
    form.load(2);
    Scan &scan = hasRows ? form.cell<Scan>(0) : *form.find<Scan>("PHOTO");
    QCOMPARE(scan.getImageData(), plainPicture(Qt::red));
    const auto replaces = [&form] { // whether a save takes the large picture away
        form.server.forget();
        if (!form.save())
            return QString("failed");
        const auto requests = form.server.requests();
        const bool isReplaced = std::ranges::any_of(
            requests, [](const TestServer::Request &request) { return request.body.contains("OldFile"); });
        return QString(isReplaced ? "yes" : "no");
    };
    if (hasRows)
        form.rows().setContentString("b", "REMARK", 0);
    scan.setProperty(203, {}, form.server.url("/missing.png")); // which changes nothing
    QCOMPARE(replaces(), "no");
    QCOMPARE(form.scalar(hasRows ? "SELECT hex(PHOTO) || ADDRESS FROM LINE" : "SELECT hex(PHOTO) || ADDRESS FROM CAR"),
             plainPicture(Qt::red).toHex().toUpper() + url);

    if (!hasRows) { // the values go on as a new record
        form.find<CAtom>("NO")->setContentString("3", true);
        form.find<CAtom>("NO")->setInsertMode(SqlKind::Insert);
        QCOMPARE(replaces(), "no");
        QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR WHERE NO = 3"), large.toHex().toUpper());
        form.load(2);
    }
    scan.setImageData(plainPicture(Qt::blue));
    QCOMPARE(replaces(), "yes");
}

// One record has a picture with a thumbnail, the next one the address of a picture.
void tst_PictureFields::pictureReplacesThatOfItsRecord()
{
    sample::Form cars = carForm<sample::Scan>(Record::Char, false, [](sample::Scan &scan) {
        scan.attrib.createThumbnail = true;
        scan.attrib.thumbnailFieldName = "ADDRESS";
    });
    cars.data.tie(cars.add<sample::Input>("ADDRESS"), {"CAR", "ADDRESS", Record::Char, 200});
    CarForm form(std::move(cars), Json);
    form.files.put("a.png", plainPicture(Qt::red));
    const QString address = JsonServerImage::getFileDownLoadUrl(form.server.url(), "a.png");
    form.run("ALTER TABLE CAR ADD ADDRESS TEXT");
    form.run("INSERT INTO CAR VALUES (2, '" + plainPicture(Qt::red).toBase64() + "', '/large.png')");
    form.run("INSERT INTO CAR VALUES (3, '" + address + "', NULL)");
    form.load(2);
    Scan &scan = *form.find<Scan>("PHOTO");
    QCOMPARE(scan.recordFile().replaces, "/large.png");
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr);
    form.show();
    QCOMPARE(form.find<CAtom>("NO")->getContentString(false), "3");
    scan.setImageDataWithUIImage(redImage());
    QCOMPARE(scan.recordFile().replaces, "");
}

void tst_PictureFields::cellsThatNobodyTouched_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("text");
    QTest::newRow("a word that could be Base64") << int(Record::Char) << "none";
    QTest::newRow("an address that does not answer") << int(Record::Image) << "http://127.0.0.1:1/van.png";
    QTest::newRow("the name of a file of this device") << int(Record::Image) << "contract.pdf";
}

// Another cell of the row has changed.
void tst_PictureFields::cellsThatNobodyTouched()
{
    QFETCH(int, type);
    QFETCH(QString, text);
    CarForm form(carForm<sample::Scan>(type, true), Json);
    form.appSetting->setAppId("cars");
    QVERIFY(QDir().mkpath(AppManager::getAppsPath() + "/cars/res/raw"));
    QVERIFY(FileLib::makeFile(AppManager::getAppsPath() + "/cars/res/raw/contract.pdf", "secret"));
    form.run("INSERT INTO LINE VALUES (1, 1, '" + text + "', 'a')");
    form.load(1);
    form.rows().setContentString("b", "REMARK", 0);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT PHOTO || REMARK FROM LINE"), text + "b");
}

void tst_PictureFields::queryFillsTheForm_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("hasLayer");
    QTest::addColumn<bool>("isDrawing");
    for (const auto &[name, database] : {std::pair("local file", File), {"XML server", Xml}, {"JSON server", Json}}) {
        QTest::addRow("photo, %s", name) << int(database) << false << false;
        QTest::addRow("drawing, %s", name) << int(database) << true << true;
        QTest::addRow("photo in a field for drawings, %s", name) << int(database) << true << false;
    }
}

void tst_PictureFields::queryFillsTheForm()
{
    QFETCH(int, database);
    QFETCH(bool, hasLayer);
    QFETCH(bool, isDrawing);
    sample::Form description =
        carForm<sample::Scan>(Record::Image, false, canvas(hasLayer ? sample::ScanAttrib::Layer : 0));
    for (const char *number : {"2", "3"}) {
        auto table = std::make_shared<sample::SqlTable>("CAR");
        table->fields = {std::make_shared<sample::SqlField>("NO"), std::make_shared<sample::SqlField>("PHOTO")};
        auto query = std::make_shared<sample::Query>(number);
        query->statement.tables = {table};
        query->statement.where = {
            std::make_shared<sample::SqlCondition>("ⓐNO", sample::SqlCondition::Equal, QString(number))};
        query->fieldIndexes = {1 << 16, 1 << 16 | 1};
        description.data.add(query);
    }
    CarForm form(std::move(description), database);
    Scan &scan = *form.find<Scan>("PHOTO");
    if (hasLayer)
        addLine(scan);
    const QByteArray picture = isDrawing ? scan.layerData() : plainPicture(Qt::blue);
    form.run("INSERT INTO CAR VALUES (2, x'" + picture.toHex() + "'), (3, NULL)");
    form.load(3);
    if (hasLayer)
        addLine(scan); // another one
    else
        scan.setImageData(plainPicture(Qt::red));
    DBMaster &master = *form.document->getDBMaster();
    for (const auto &[number, expected] : {std::pair(0, picture), {1, QByteArray()}}) {
        std::shared_ptr<VxDataTable> rows;
        master.runUserQuery(number, rows);
        master.fillQueryDataAtAtom(*rows, *master.getSqlManager(SqlKind::List, number), false);
        form.show();
        QCOMPARE(hasLayer ? scan.layerData() : scan.getImageData(), isDrawing || !hasLayer ? expected : QByteArray());
        QVERIFY(number > 0 || form.save());
        QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR WHERE NO = 2"), picture.toHex().toUpper());
    }
}

void tst_PictureFields::addressStaysText()
{
    CarForm form(carForm<sample::Scan>(Record::Char, false), Json);
    form.files.put("a.png", plainPicture(Qt::red));
    const QString address = JsonServerImage::getFileDownLoadUrl(form.server.url(), "a.png");
    form.run("INSERT INTO CAR VALUES (2, '" + address + "')");
    form.find<Scan>("PHOTO")->setImageDataWithUIImage(redImage());
    form.load(2);
    QCOMPARE(form.find<Scan>("PHOTO")->getImageData(), plainPicture(Qt::red));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT PHOTO FROM CAR"), address);
}

void tst_PictureFields::slowAddress_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<bool>("isStored");
    QTest::newRow("a script gives it to a binary field") << int(Record::Image) << false;
    QTest::newRow("a script gives it to a character field") << int(Record::Char) << false;
    QTest::newRow("it stands in the record") << int(Record::Char) << true;
}

// Nothing waits for a server that is silent, and what comes meanwhile counts.
void tst_PictureFields::slowAddress()
{
    QFETCH(int, type);
    QFETCH(bool, isStored);
    CarForm form(carForm<sample::Scan>(type, false), File);
    form.server.on("/slow.png", TestServer::Reply::stream({}, "image/png"));
    const QString address = form.server.url("/slow.png");
    form.run("INSERT INTO CAR VALUES (2, '" + address + "')");
    Scan &scan = *form.find<Scan>("PHOTO");
    const auto ask = [&] {
        if (isStored) {
            form.find<CAtom>("NO")->setContentString("2", true);
            form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
        } else {
            scan.setProperty(MemberId::Value, {}, address);
        }
        QTRY_COMPARE_WITH_TIMEOUT((form.bench.step(), form.server.streams("/slow.png")), 1, kPatience);
    };
    const auto answer = [&] {
        form.server.push("/slow.png", plainPicture(Qt::blue));
        form.server.endStreams("/slow.png");
        form.show();
    };
    ask();
    const int changes = form.raisedCount(98);
    answer();
    form.bench.step(0.1);
    QCOMPARE(form.raisedCount(98), changes + !isStored);
    QCOMPARE(scan.getImageData(), plainPicture(Qt::blue));

    ask();
    scan.setImageData(plainPicture(Qt::red));
    answer();
    QCOMPARE(scan.getImageData(), plainPicture(Qt::red));
}

void tst_PictureFields::savedWithASlowAddress_data()
{
    QTest::addColumn<int>("images"); // on the page
    QTest::newRow("one image") << 1;
    QTest::newRow("many images, which load one after the other") << 6;
}

// The script that gives the picture saves the record with its next line.
void tst_PictureFields::savedWithASlowAddress()
{
    QFETCH(int, images);
    sample::Form description = carForm<sample::Scan>(Record::Image, false);
    for (int other = 1; other < images; ++other)
        description.add<sample::Scan>(QStringLiteral("OTHER%1").arg(other), {0, 400, 10, 10});
    CarForm form(std::move(description), File);
    form.find<Scan>("PHOTO")->setProperty(MemberId::Value, {}, QString(plainPicture(Qt::red).toBase64()));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR"), plainPicture(Qt::red).toHex().toUpper());

    form.server.on("/slow.png", TestServer::Reply(plainPicture(Qt::blue)).late(0.1));
    form.find<Scan>("PHOTO")->setProperty(MemberId::Value, {}, form.server.url("/slow.png"));
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR"), plainPicture(Qt::blue).toHex().toUpper());
    form.show();
    QCOMPARE(form.server.requests("/slow.png").size(), 1);

    // An event of the save gives another one.
    form.files.put("late.png", plainPicture(Qt::red));
    form.find<Scan>("PHOTO")->setProperty(MemberId::Value, {},
                                          JsonServerImage::getFileDownLoadUrl(form.server.url(), "late.png"));
    QVERIFY(form.find<Scan>("PHOTO")->saveEnding(1));
    QCOMPARE(form.scalar("SELECT hex(PHOTO) FROM CAR"), plainPicture(Qt::red).toHex().toUpper());
}

void tst_PictureFields::failedDownloadKeepsThePicture_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<bool>("hasRows");
    QTest::addColumn<int>("images"); // on the page
    QTest::newRow("a record") << int(Record::Image) << false << 1;
    QTest::newRow("a record with a character field") << int(Record::Char) << false << 1;
    QTest::newRow("a record with many images") << int(Record::Image) << false << 6;
    QTest::newRow("a row") << int(Record::Image) << true << 1;
    QTest::newRow("a row beside many images") << int(Record::Image) << true << 6;
}

void tst_PictureFields::failedDownloadKeepsThePicture()
{
    QFETCH(int, type);
    QFETCH(bool, hasRows);
    QFETCH(int, images);
    sample::Form description = carForm<sample::Scan>(type, hasRows);
    for (int other = 1; other < images; ++other)
        description.add<sample::Scan>(QStringLiteral("OTHER%1").arg(other), {0, 400, 10, 10});
    CarForm form(std::move(description), File);
    Scan &scan = hasRows ? form.cell<Scan>(0) : *form.find<Scan>("PHOTO");
    scan.setImageData(plainPicture(Qt::red));
    const QString text = scan.getContentString(false);
    form.files.put("page.png", "<html>Sorry</html>");
    for (const char *name : {"page.png", "missing.png"})
        scan.setProperty(203, {}, JsonServerImage::getFileDownLoadUrl(form.server.url(), name));
    form.show();
    QCOMPARE(scan.getImageData(), plainPicture(Qt::red));
    QCOMPARE(scan.getContentString(false), text);
}

// A script gives the field an address that answers with a web page.
void tst_PictureFields::pageReplacesNoDrawing()
{
    CarForm form(carForm<sample::Scan>(Record::Char, false, canvas(sample::ScanAttrib::Layer), 4000), File);
    Scan &scan = *form.find<Scan>("PHOTO");
    addLine(scan);
    const QByteArray drawing = scan.layerData();
    form.files.put("page.png", "<html>Sorry</html>");
    scan.setProperty(MemberId::Value, {}, JsonServerImage::getFileDownLoadUrl(form.server.url(), "page.png"));
    QVERIFY(form.save());
    form.load(2);
    form.load(1);
    QCOMPARE(scan.layerData(), drawing);
}

void tst_PictureFields::manyImagesLoadLater()
{
    TestForm form;
    Scan *scan = nullptr;
    for (int count = 0; count < 6; ++count)
        scan = form.add<Scan>();
    scan->setProperty(203, {}, QString(plainPicture(Qt::blue).toBase64()));
    QVERIFY(scan->getImageData().isEmpty());
    form.bench.step(0.1);
    QCOMPARE(scan->getImageData(), plainPicture(Qt::blue));

    scan->setProperty(203, {}, QString(plainPicture(Qt::red).toBase64()));
    scan->stopQueue();
    form.bench.step(0.1);
    QCOMPARE(scan->getImageData(), plainPicture(Qt::blue));
}

void tst_PictureFields::fitWidth()
{
    sample::Form description("Fit");
    auto &photo = description.add<sample::Scan>("PHOTO", {0, 0, 300, 100});
    photo.attrib.displayType = sample::FitWidth;
    photo.attrib.boundsStatus = {std::make_shared<sample::BoundsStatus>("NOTE", sample::BoundsStatus::MoveDown)};
    description.add<sample::Input>("NOTE", {0, 110, 100, 42});
    TestForm form(std::move(description));
    form.open();
    const double formHeight = form.screen.contentHeight();
    Scan &scan = *form.find<Scan>("PHOTO");
    for (const auto &[size, height] :
         {std::pair{QSize(600, 400), 200}, {{600, 400}, 200}, {{1, 30000}, 20000}, {{300, 50}, 50}}) {
        scan.setImageData(plainPicture(Qt::red, size));
        scan.refresh();
        form.bench.step();
        QCOMPARE(scan.getAtomView()->frame().height(), height);
        QCOMPARE(scan.getRectangle().Height(), height + 10);
        QCOMPARE(form.find<CAtom>("NOTE")->getAtomView()->frame().top(), height + 10);
        QCOMPARE(form.screen.contentHeight() - formHeight, height - 100); // else the note can't be reached
    }
    const auto hasDesignedHeight = [&] {
        form.bench.step();
        return scan.getAtomView()->frame().height() == 100 &&
               form.find<CAtom>("NOTE")->getAtomView()->frame().top() == 110;
    };
    scan.setProperty(MemberId::PictureRotation, {}, 1138);
    QVERIFY(hasDesignedHeight());
    QList<int> columns; // of the field that show the picture
    for (int x = 0; x < 300; ++x) {
        if (form.bench.pixel(x, 50) == QColor(Qt::red))
            columns.append(x);
    }
    QVERIFY(columns.size() >= 15 && columns.size() <= 17); // 100 points high, and a sixth of that wide
    scan.setProperty(MemberId::PictureRotation, {}, 1137);
    QVERIFY(!hasDesignedHeight());
    scan.clearContent(true, false); // the next record has none
    QVERIFY(hasDesignedHeight());
}

// Of a photo that is too large for the memory of one picture, what shows is decoded.
void tst_PictureFields::naturalSize()
{
    const auto restore = qScopeGuard([usual = QImageReader::allocationLimit()] { //
        QImageReader::setAllocationLimit(usual);
    });
    QImageReader::setAllocationLimit(1); // in MB; the photo takes 4
    QImage photo(1000, 1000, QImage::Format_RGB32);
    photo.fill(Qt::red);
    QPainter(&photo).fillRect(400, 400, 200, 200, Qt::green);
    TestForm form;
    sample::Scan description;
    description.rect = {0, 0, 300, 200};
    description.attrib.displayType = sample::NaturalSize;
    description.attrib.imageAlign = 32; // the middle
    Scan &scan = *form.add<Scan>(description);
    scan.setImageData(plat::jpeg(photo, 1));
    scan.refresh();
    form.bench.step();
    const auto isGreen = [&form](double x) { return form.bench.pixel(x, 100).green() > 200; };
    QVERIFY(!isGreen(45) && isGreen(55) && isGreen(245) && !isGreen(255));
    scan.setProperty(300, {}, 200); // width
    form.bench.step();
    QVERIFY(isGreen(5) && isGreen(195));
}

void tst_PictureFields::zoom()
{
    TestForm form;
    sample::Scan description;
    description.rect = {0, 0, 200, 200};
    description.attrib.displayType = sample::Zoomable;
    Scan &scan = *form.add<Scan>(description);
    scan.setImageData(plainPicture(Qt::red, {300, 600}));
    form.bench.step();
    plat::ScrollView &view = *shown<plat::ScrollView>(*scan.getAtomView()).at(0);
    QCOMPARE(view.content(), QSizeF(200, 400));
    view.setZoom(0.1);
    QCOMPARE(view.zoom(), 0.5);
    QCOMPARE(view.offset(), QPointF(-50, 0));
    form.bench.tap(scan.getAtomView());
    form.bench.step(0.5);
    QCOMPARE(form.raisedCount(53), 1);

    scan.setImageData(plainPicture(Qt::red, {200, 201}));
    scan.setProperty(301, {}, 401);
    form.bench.step();
    QCOMPARE(shown<plat::ScrollView>(*scan.getAtomView()).at(0)->offset(), QPointF(0, -100));
}

void tst_PictureFields::gifPlays()
{
    TestForm form;
    sample::Scan description;
    description.rect = {0, 0, 100, 100};
    description.attrib.displayType = sample::Stretched;
    Scan &scan = *form.add<Scan>(description);
    scan.setImageData(sample::gif({100, 200}));
    scan.refresh();
    form.bench.step();
    const QColor first = form.bench.pixel(50, 50);
    form.bench.step(1.5);
    QVERIFY(form.bench.pixel(50, 50) != first);
    form.bench.step(2);
    QCOMPARE(form.bench.pixel(50, 50), first);
}

void tst_PictureFields::watermark()
{
    TestForm form;
    form.appSetting->setAppId("cars");
    const QString folder = AppManager::getAppsPath() + "/cars/res/raw";
    QVERIFY(!AppManager::getAppsPath().isEmpty() && QDir().mkpath(folder));
    QVERIFY(FileLib::makeFile(folder + "/mark.png", plainPicture(Qt::blue)));
    sample::Scan description;
    description.rect = {0, 0, 100, 100};
    description.attrib.imagePath = "mark.png";
    Scan &scan = *form.add<Scan>(description);
    scan.setImageData(plainPicture(Qt::red));
    scan.refresh();
    form.bench.step();
    QCOMPARE(form.bench.pixel(50, 50), QColor(Qt::blue));
    QCOMPARE(scan.getAttrib<ScanAttrib>()->imagePath(), "mark.png"); // which a list's copy takes over
}

void tst_PictureFields::marksSurviveANewSize()
{
    TestForm form;
    Scan &scan = addCanvas(form, sample::ScanAttrib::Layer);
    scan.setProperty(564, CVarArrayX::arguments({0, true, false, QString("선"), 0, 100, 300, 100, 9}), {});
    scan.setProperty(300, {}, 400);
    form.bench.step();
    QVERIFY(form.bench.pixel(150, 110).lightness() < 40);
}

void tst_PictureFields::hiddenPadStops()
{
    TestForm form;
    Scan &scan = addCanvas(form, sample::ScanAttrib::SignaturePad);
    form.bench.step();
    form.bench.tap(buttonTitled("서명하기"));
    for (const bool hidden : {true, false}) {
        scan.setProperty(286, {}, hidden);
        form.bench.step();
    }
    QVERIFY(buttonTitled("서명하기"));
}

void tst_PictureFields::signatureOutlivesItsPad_data()
{
    QTest::addColumn<int>("member");
    QTest::addColumn<int>("value");
    QTest::newRow("hidden") << int(MemberId::Hidden) << 1;
    QTest::newRow("disabled") << int(MemberId::Disabled) << 1;
    QTest::newRow("read-only") << int(MemberId::ReadOnly) << 1;
    QTest::newRow("another size") << int(MemberId::Width) << 310;
}

void tst_PictureFields::signatureOutlivesItsPad()
{
    QFETCH(int, member);
    QFETCH(int, value);
    TestForm form;
    Scan &scan = addCanvas(form, sample::ScanAttrib::SignaturePad);
    form.bench.step();
    form.bench.tap(buttonTitled("서명하기"));
    form.bench.drag(scan.getAtomView(), {80, 0});
    scan.setProperty(member, {}, value);
    form.bench.step();
    QVERIFY(!scan.getImageData().isEmpty());
}

void tst_PictureFields::readOnlyFieldHasNoPad()
{
    TestForm form;
    sample::Scan description;
    canvas(sample::ScanAttrib::SignaturePad)(description);
    description.attrib.readOnly = true;
    Scan &scan = *form.add<Scan>(description);
    form.bench.step();
    QVERIFY(!buttonTitled("서명하기"));
    scan.setProperty(MemberId::ReadOnly, {}, false);
    form.bench.step();
    QVERIFY(buttonTitled("서명하기"));
}

void tst_PictureFields::lockedLayerHasNoToolbar()
{
    TestForm form;
    Scan &scan = addCanvas(form, sample::ScanAttrib::Layer);
    for (const auto member : {MemberId::Disabled, MemberId::ReadOnly}) {
        for (const bool isLocked : {false, true}) {
            scan.setProperty(member, {}, isLocked);
            form.bench.step();
            QVERIFY(!isLocked || !buttonTitled("툴바"));
            form.bench.hold(scan.getAtomView());
            QCOMPARE(buttonTitled("툴바") != nullptr, !isLocked);
        }
        scan.setProperty(member, {}, false);
    }
}

void tst_PictureFields::emptyDrawingIsMissing()
{
    TestForm form;
    Scan &scan = addCanvas(form, sample::ScanAttrib::Layer);
    const auto call = [&scan](std::initializer_list<VariantX> args) {
        scan.setProperty(564, CVarArrayX::arguments(args), {});
    };
    call({QString("완료")});
    QVERIFY(scan.isMissingInput());
    call({0, true, true, QString("선"), 5, 5, 50, 30, 3});
    call({QString("완료")});
    QVERIFY(!scan.isMissingInput());
}

void tst_PictureFields::pictureOfTheOpenerStays()
{
    CarForm form(carForm<sample::Scan>(Record::Char, false, {}, 4000), File);
    const QString text = plainPicture(Qt::red).toBase64();
    const auto source = std::make_shared<Scan>();
    source->initAttrib();
    source->getAttrib()->setProperVar("PHOTO");
    source->setDisplayData(text);
    form.find<CAtom>("NO")->setContentString("9", true);
    form.document->onLoad({source}, nullptr);
    QCOMPARE(form.find<Scan>("PHOTO")->getImageData(), plainPicture(Qt::red));
}

void tst_PictureFields::eventsOfRowsBelow()
{
    sample::Form description = carForm<sample::Scan>(Record::Image, true);
    description.script.text = R"(var rows = ""; on ROWS.98(row) { rows = rows & row & " "; })";
    CarForm form(std::move(description), File);
    for (const int row : {0, 5, 6}) {
        form.rows().setContentString("a", "REMARK", row);
        form.cell<Scan>(row).setProperty(283, {}, 1138);
    }
    form.bench.step(0.1);
    QCOMPARE(form.value("rows"), "0 5 6 ");
}

void tst_PictureFields::swipesToRowsBelow()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::Scan>(Record::Image, true), database);
    for (int row = 0; row < 8; ++row)
        form.rows().setContentString("a", "REMARK", row);
    for (const int row : {0, 3, 7})
        form.cell<Scan>(row).setImageData(plainPicture(QColor(row * 20, 0, 0)));
    QVERIFY(form.save());
    form.load(1);
    form.cell<Scan>(0).openCamera();
    const ScanImageView &viewer = *shown<ScanImageView>(*form.screen.screen()->view()).at(0);
    int row = 0, column = 1;
    for (const int next : {3, 7}) {
        form.server.forget();
        QCOMPARE(viewer.getSwipeImageData(plat::Swipe::Left, row, column), plainPicture(QColor(next * 20, 0, 0)));
        QCOMPARE(row, next);
        QVERIFY(form.server.requests().size() <= 4); // no further ones
    }
}

// Rows may go while the viewer is open.
void tst_PictureFields::deletesTheShownPicture()
{
    CarForm form(carForm<sample::Scan>(Record::Image, true), File);
    const auto picture = [](int number) { return plainPicture(QColor(number * 20, 0, 0)); };
    for (int row = 0; row < 5; ++row) {
        form.rows().setContentString("a", "REMARK", row);
        form.cell<Scan>(row).setImageData(picture(row));
    }
    form.cell<Scan>(1).openCamera();
    ScanImageView &viewer = *shown<ScanImageView>(*form.screen.screen()->view()).at(0);
    form.find<Scrollable>("ROWS")->deleteRowWithIndex(0);
    QCOMPARE(viewer.getSwipeImageData(plat::Swipe::Left, viewer.imageRowIndex, viewer.imageColIndex), picture(2));
    form.find<Scrollable>("ROWS")->deleteRowWithIndex(0);
    viewer.deleteImage(viewer.imageRowIndex, viewer.imageColIndex);
    QCOMPARE(form.cell<Scan>(0).getImageData(), "");
    QCOMPARE(form.cell<Scan>(1).getImageData(), picture(3));
    QCOMPARE(form.cell<Scan>(2).getImageData(), picture(4));
}

// No viewer opens: it would show the picture that has moved up.
void tst_PictureFields::handlerDeletesItsRow()
{
    sample::Form described = carForm<sample::Scan>(Record::Image, true);
    described.script.text = "on ROWS.click(row, name) { form.233(); }"; // which asks the screen to close the form
    CarForm form(std::move(described), File);
    for (int row = 0; row < 2; ++row)
        form.cell<Scan>(row).setImageData(plainPicture(Qt::red));
    form.show();
    bool isHeard = false;
    form.screen.onClose = [&] { isHeard = form.find<Scrollable>("ROWS")->deleteRowWithIndex(0); };
    form.bench.tap(form.cell<Scan>(0).getOwnView());
    QVERIFY(isHeard);
    QVERIFY(shown<ScanImageView>(*form.screen.screen()->view()).isEmpty());
}

void tst_PictureFields::resizeAndCrop()
{
    TestForm form;
    Scan &scan = *form.add<Scan>();
    QCOMPARE(call(scan, {1147, 0, 0, 5, 5}).toInt(), -1);
    scan.setImageData(plainPicture(Qt::red));
    QVERIFY(!call(scan, {1197, 10}).toBool());
    QVERIFY(!call(scan, {1197, 100000, 100000}).toBool());
    QVERIFY(!call(scan, {1134, QString("../../out.png")}).toBool());
    QCOMPARE(scan.getImageData(), plainPicture(Qt::red));
    QVERIFY(call(scan, {1197, 20, 10}).toBool());
    const VariantX part = call(scan, {1147, 15, 0, INT_MAX, INT_MAX});
    QCOMPARE(QImage::fromData(part.objectAs<ImageServer>()->getLongBinary()).size(), QSize(5, 10));
}

void tst_PictureFields::fileServer()
{
    QFETCH(int, database);
    const auto limit = [](sample::ServerPicture &picture) { picture.attrib.fileSize = 50; };
    CarForm form(carForm<sample::ServerPicture>(Record::Char, false, limit), database);
    Picture &picture = *form.find<Picture>("PHOTO");
    picture.setImageToData(redImage());
    const QByteArray bytes = picture.getImageData();
    QVERIFY(form.save());
    const QString name = form.scalar("SELECT PHOTO FROM CAR").section('$', 0, 0);
    QVERIFY(name.startsWith("photos/"));
    QCOMPARE(form.files.file(name), bytes);
    picture.clearContent(true, false);
    QVERIFY(picture.getImageData().isEmpty());
    form.load(1);
    QCOMPARE(picture.getImageData(), bytes);
    QCOMPARE(call(picture, {1009, QString("missing.png")}).toInt(), 0);
    QCOMPARE(picture.getImageData(), bytes);

    form.files.put(name, "<html>Sorry</html>");
    form.load(1);
    QVERIFY(picture.getImageData().isEmpty());
    form.files.put(name, bytes);
    QVERIFY(form.save());
    QCOMPARE(form.files.file(name), bytes);
}

void tst_PictureFields::refusedUpload()
{
    QFETCH(int, database);
    const auto limit = [](sample::ServerPicture &picture) { picture.attrib.fileSize = 50; };
    CarForm form(carForm<sample::ServerPicture>(Record::Char, false, limit), database);
    form.find<Picture>("PHOTO")->setImageToData(redImage());
    refuseFiles(form);
    QVERIFY(!form.save());
    QVERIFY(plat::shownAlert());
    const FileServer files(form.server);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM CAR"), "1");
    QCOMPARE(files.names(), QStringList(form.scalar("SELECT PHOTO FROM CAR").section('$', 0, 0)));

    refuseFiles(form); // the server has the picture by now
    QVERIFY(form.save());
    form.load(1);
    QVERIFY(form.save());
}

void tst_PictureFields::appWithoutFileServer()
{
    const auto limit = [](sample::ServerPicture &picture) { picture.attrib.fileSize = 50; };
    CarForm form(carForm<sample::ServerPicture>(Record::Char, false, limit), File);
    form.appSetting->setServerUri("");
    form.find<Picture>("PHOTO")->setImageToData(redImage());
    QVERIFY(form.save());
}

void tst_PictureFields::fileServerBeforeTheKey_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("hasRows");
    QTest::newRow("a record") << int(Xml) << false;
    QTest::newRow("a row") << int(Xml) << true;
    QTest::newRow("a record, JSON") << int(Json) << false;
    QTest::newRow("a row, JSON") << int(Json) << true;
}

// The user enters the key last.
void tst_PictureFields::fileServerBeforeTheKey()
{
    QFETCH(int, database);
    QFETCH(bool, hasRows);
    const auto limit = [](sample::ServerPicture &picture) { picture.attrib.fileSize = 50; };
    CarForm form(carForm<sample::ServerPicture>(Record::Char, hasRows, limit), database);
    Picture &picture = hasRows ? form.cell<Picture>(0) : *form.find<Picture>("PHOTO");
    picture.setImageToData(redImage());
    const QByteArray bytes = picture.getImageData();
    auto *number = form.find<CAtom>("NO");
    number->setContentString("7", true);
    form.document->DBIO(true, RecordOperation::Load, number, nullptr);
    QVERIFY(form.save());
    const QString reference = form.scalar(hasRows ? "SELECT PHOTO FROM LINE" : "SELECT PHOTO FROM CAR");
    QCOMPARE(form.files.file(reference.section('$', 0, 0)), bytes);
}

void tst_PictureFields::fileServerInRows()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::ServerPicture>(Record::Char, true), database);
    for (const int row : {0, 1})
        form.cell<Picture>(row).setImageToData(redImage());
    const QByteArray bytes = form.cell<Picture>(1).getImageData();
    QVERIFY(form.save());
    QCOMPARE(form.files.names().size(), 2);
    form.load(1);
    QCOMPARE(form.cell<Picture>(1).getImageData(), bytes);

    refuseFiles(form); // no row has a new picture
    form.rows().setContentString("b", "REMARK", 1);
    form.rows().setContentString("a", "REMARK", 2);
    form.find<Scrollable>("ROWS")->setImageDataForScanCharType(bytes, "PHOTO",
                                                               2); // without a reference to the file server
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM LINE WHERE PHOTO IS NULL"), "1");
}

void tst_PictureFields::fileServerInPlainRows()
{
    QFETCH(int, database);
    CarForm form(carForm<sample::ServerPicture, sample::Scrollable>(Record::Char, true), database);
    form.cell<Picture>(0).setImageToData(redImage());
    const QByteArray bytes = form.cell<Picture>(0).getImageData();
    QVERIFY(form.save());
    form.load(1);
    QCOMPARE(form.cell<Picture>(0).getImageData(), bytes);
}

void tst_PictureFields::slowFileServer_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("hasRows");
    QTest::newRow("a record from an XML server") << int(Xml) << false;
    QTest::newRow("a record from a JSON server") << int(Json) << false;
    QTest::newRow("a row from a JSON server") << int(Json) << true;
}

// However often the picture is drawn meanwhile.
void tst_PictureFields::slowFileServer()
{
    QFETCH(int, database);
    QFETCH(bool, hasRows);
    CarForm form(carForm<sample::ServerPicture>(Record::Char, hasRows), database);
    for (const char *service : {"/view/*", "/ups/Download.do"})
        form.server.on(service, TestServer::Reply(plainPicture(Qt::red)).late(0.3));
    form.run("INSERT INTO CAR VALUES (2, 'photos/a.jpg$a.jpg$1')");
    form.run("INSERT INTO LINE VALUES (2, 1, 'photos/a.jpg$a.jpg$1', 'a')");
    form.find<CAtom>("NO")->setContentString("2", true);
    form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
    form.bench.step();
    Picture &picture = hasRows ? form.cell<Picture>(0) : *form.find<Picture>("PHOTO");
    QVERIFY(picture.getImageData().isEmpty()); // the form is here before it
    QTRY_COMPARE_WITH_TIMEOUT((picture.refresh(), form.bench.step(), picture.getImageData()), plainPicture(Qt::red),
                              kPatience);
}

static const TestCase s_case = testCase<tst_PictureFields>();

#include "tst_PictureFields.moc"
