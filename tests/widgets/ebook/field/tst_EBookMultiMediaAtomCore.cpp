/*
 * Tests a field that keeps a text, pictures, a sound or a video as one JSON value, from reading
 * that value up to saving it on a server. The first tests work on MultiMediaContent and
 * MultiMediaThumbnail alone. The others open a form: Field has the widget by itself, HivePage ties
 * it to a table on a test server, and FieldInRows repeats it in a list. Results are read from
 * pixels, from the value or from the table, after the bench has been given time to draw.
 */
#include "../PicturePage.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/EBookMedia.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "support/AppServer.h"
#include "support/DeviceFiles.h"
#include "support/FileServer.h"
#include "support/TestCase.h"
#include "widgets/ebook/field/MultiMediaContent.h"
#include "widgets/ebook/field/MultiMediaThumbnail.h"
#include "widgets/input/InputClasses.h"
#include "widgets/picture/viewer/MultiMediaImageView.h"
#include "widgets/scroll/DetailForm.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowLayout.h"

#include <QTest>

using Record = sample::EBookMultiMediaAttrib;
using Colours = QList<QColor>;

namespace {

// Pastes the paths in without escaping, so a backslash reaches the reader as it is. Two paths a
// and b give [{"Path":"a"},{"Path":"b"}]; an empty list still gives one entry, with an empty path.
QString valueOf(const QStringList &paths)
{
    return R"({"Type":"1","MediaData":[{"Path":")" + paths.join(R"("},{"Path":")") + R"("}]})";
}

// A field of 320 by 320.
struct Field : PicturePage
{
    explicit Field(const std::function<void(Record &)> &design = [](Record &) {}) : Field(formWith(design)) {}
    explicit Field(sample::Form form) : PicturePage(std::move(form), false) {}
    static sample::Form formWith(const std::function<void(Record &)> &design)
    {
        sample::Form form = described();
        form.versions["__EbookMultiMediaAttrib"] = 100;
        design(form.add<sample::EBookMultiMedia>("W", {0, 0, 320, 320}).attrib);
        return form;
    }

    void set(const QString &text)
    {
        widget().setContentString(text, false);
        bench.step();
    }
    // The index follows the order of the buttons in the view: the tests use 0 for a text, 1 for a
    // picture, 2 for a sound and 4 for the menu.
    void press(int button) // the four kinds, then the menu
    {
        bench.tap(all<plat::Button>().at(button));
        bench.step(1);
    }
    QColor colourAt(QPointF point) const
    {
        point = view()->map(point, nullptr);
        return bench.pixel(point.x(), point.y());
    }
    QString content() const { return widget().getContentString(false); }
};

// THUMB is a column of both HIVE and LINE. The tests look at pixel (5, 5), which lies well inside
// 20 by 20.
void makeThumbnails(Record &record)
{
    record.createThumbnail = true;
    record.thumbnailField = "THUMB";
    record.thumbnailSize = {20, 20};
}

// The field in the record NO of a server's table.
struct HivePage : Field
{
    explicit HivePage(const std::function<void(Record &)> &design) : Field(stored(design))
    {
        // The form is already open here, so a test that wants a stored record has to insert it and
        // load it with DBIO() itself.
        server.serve(*appSetting, AppServer::Xml);
        server.run("CREATE TABLE HIVE (NO INTEGER PRIMARY KEY, PHOTO TEXT, THUMB BLOB)");
    }
    // The first argument is false for writing and true for loading, and -1 means failure. A
    // refused upload counts as a failure of the save too.
    bool save() { return document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1; }

    AppServer server;

private:
    static sample::Form stored(const std::function<void(Record &)> &design)
    {
        sample::Form form = described();
        form.dataSources = {"SHOP"};
        auto &number = form.add<sample::Input>("NO", {10, 400, 100, 42});
        form.data.tie(number, {"HIVE", "NO", Record::Int, 3, Record::LoadField});
        auto &photo = form.add<sample::EBookMultiMedia>("W", {0, 0, 320, 320});
        design(photo.attrib);
        form.data.tie(photo, {"HIVE", "PHOTO", Record::Char, 4000});
        return form;
    }
};

// The item is used unchecked, so the row has to be one that the list shows at the moment.
QColor colourOfRow(const TestForm &form, const Scrollable &lines, int row) // in its middle
{
    const plat::View *item = lines.layout()->shownItem(row);
    const QPointF middle = item->map(item->bounds().center(), nullptr);
    return form.bench.pixel(middle.x(), middle.y());
}

// The field in the rows of a list, each 200 points high.
struct FieldInRows : PicturePage
{
    explicit FieldInRows(const std::function<void(Record &)> &design) : PicturePage(formWith(design), false) {}
    static sample::Form formWith(const std::function<void(Record &)> &design)
    {
        sample::Form form = described();
        form.versions["__EbookMultiMediaAttrib"] = 100;
        auto &scroll = form.add<sample::Scrollable>("LINES", {0, 0, 320, 200});
        auto &field = form.add<sample::EBookMultiMedia>("W", {0, 0, 320, 200});
        design(field.attrib);
        scroll.bind(field);
        return form;
    }

    Scrollable &lines() const { return *find<Scrollable>("LINES"); }
    QList<plat::Button *> buttons(int row) const { return viewsIn<plat::Button>(lines().layout()->shownItem(row)); }
    void press(int row, int button)
    {
        bench.tap(buttons(row).at(button));
        bench.step(1);
    }
    QColor colourOf(int row) const { return colourOfRow(*this, lines(), row); }
};

} // namespace

class tst_EBookMultiMediaAtomCore : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerEBookClasses();
        registerInputClasses();
        registerScrollClasses();
    }
    void paths_data();
    void paths();
    void textsSurvive_data();
    void textsSurvive();
    void thumbnailOfTheCentre();
    void pictures_data();
    void pictures();
    void contentFadesOnce();
    void typeAndDelete();
    void textFitsIntoItsField();
    void soundIsPickedAmongSounds();
    void uploadAndDownload();
    void failedUploadIsAFailedSave();
    void newPictureReplacesTheStoredThumbnail();
    void copyHasTheThumbnail();
    void photoThatAnotherUserNamesIsNotSaved();
    void rowsHaveTheirOwnPictures();
    void uploadsFromRows();
    void rowsKeepTheirThumbnails();
};

void tst_EBookMultiMediaAtomCore::paths_data()
{
    QTest::addColumn<QString>("stored");
    QTest::addColumn<QString>("file");
    QTest::newRow("the folder goes in front") << R"(movie\a.jpg)"
                                              << R"(image\movie\a.jpg)";
    // In plain JSON \n would be a line break; here it has to stay a backslash and the first letter
    // of the file name.
    QTest::newRow("or behind the marker; no line break") << R"(@path:\new.jpg)"
                                                         << R"(@path:\image\new.jpg)";
    // The underscore and the 17 digits before the extension are cut off; the 14 digits of the next
    // row stay part of the name.
    QTest::newRow("a stamp of 17 goes") << "photo_20201231235959123.jpg"
                                        << R"(image\photo.jpg)";
    QTest::newRow("one of 14 stays") << "photo_20201231235959.jpg"
                                     << R"(image\photo_20201231235959.jpg)";
    QTest::newRow("picked files stay as they are") << "@GALLERY:/a_20201231235959123.jpg"
                                                   << "@GALLERY:/a_20201231235959123.jpg";
    // The last backslash stands directly before the closing quote in the value and must not be
    // taken as escaping it.
    QTest::newRow("a backslash at the end") << R"(\\host\)"
                                            << R"(image\\\host\)";
}

void tst_EBookMultiMediaAtomCore::paths()
{
    QFETCH(QString, stored);
    QFETCH(QString, file);
    const MultiMediaContent::Options options{.autoFolder = true};
    const auto content = MultiMediaContent::read(valueOf({"b.jpg", stored}), options);
    QCOMPARE(content.mediaFilePath(1), file);
    // The value keeps the path as it was stored: neither the added folder nor the removed stamp
    // shows after writing and reading again.
    QCOMPARE(MultiMediaContent::read(content.write(), options).storedPaths, QStringList({"b.jpg", stored}));
}

void tst_EBookMultiMediaAtomCore::textsSurvive_data()
{
    QTest::addColumn<QString>("text");
    // Ends with a quote and a brace, which look like the end of the value.
    QTest::newRow("quotes and lines") << "a \"b\"\nc\"}";
    QTest::newRow("backslashes") << R"({\rtf1 \new\\ \"x\)";
    // A reader that searches for the key by its name must not be misled by a text that equals it.
    QTest::newRow("the key of texts") << "RTFTextData";
}

// The first round trip has the text as the main content, the second as the companion of a video.
// Writing the result again must give the same value, so no character may be escaped once more.
void tst_EBookMultiMediaAtomCore::textsSurvive()
{
    QFETCH(QString, text);
    MultiMediaContent content;
    content.options.isSubText = true;
    content.rtfMemory = text;
    QCOMPARE(MultiMediaContent::read(content.write(), content.options).rtfMemory, text);
    content.selectedType = MultiMediaContent::Video;
    content.storedPaths = QStringList{"a.mp4"};
    content.subText = text;
    const auto again = MultiMediaContent::read(content.write(), content.options);
    QCOMPARE(again.subText, text);
    QCOMPARE(again.write(), content.write());
}

void tst_EBookMultiMediaAtomCore::thumbnailOfTheCentre()
{
    const plat::Bench bench;
    // Red, blue, red: the centre square of 3 by 1 is the blue pixel. Pixel (0, 0) is therefore red
    // when mode 0 keeps the left edge and blue when mode 1 cuts out the centre; mode 2 gives no
    // thumbnail.
    QImage picture(3, 1, QImage::Format_RGB32);
    picture.fill(Qt::red);
    picture.setPixelColor(1, 0, Qt::blue);
    QCOMPARE(MultiMediaThumbnail::trimmed(picture, {30, 30}, 0).pixelColor(0, 0), Qt::red);
    QCOMPARE(MultiMediaThumbnail::trimmed(picture, {30, 30}, 1).pixelColor(0, 0), Qt::blue);
    QVERIFY(MultiMediaThumbnail::trimmed(picture, {30, 30}, 2).isNull());
}

// Picture 0 is red, picture 1 green and the others blue. Three points tell the layouts apart: of
// four pictures the first covers both left quarters, so the lower left is red, while for seven a
// grid of four puts blue there.
void tst_EBookMultiMediaAtomCore::pictures_data()
{
    QTest::addColumn<int>("count");
    QTest::addColumn<bool>("isSlideShow");
    QTest::addColumn<Colours>("quarters"); // upper left, upper right, lower left
    QTest::newRow("one alone") << 1 << false << Colours{Qt::red, Qt::red, Qt::red};
    QTest::newRow("two side by side") << 2 << false << Colours{Qt::red, Qt::green, Qt::red};
    QTest::newRow("the first of four is tall") << 4 << false << Colours{Qt::red, Qt::green, Qt::red};
    QTest::newRow("four of seven") << 7 << false << Colours{Qt::red, Qt::green, Qt::blue};
    QTest::newRow("a designed slide show") << 7 << true << Colours{Qt::red, Qt::red, Qt::red};
}

void tst_EBookMultiMediaAtomCore::pictures()
{
    QFETCH(int, count);
    QFETCH(bool, isSlideShow);
    QFETCH(Colours, quarters);
    Field field([&](Record &record) {
        record.text = std::make_shared<sample::EBookTextAttrib>();
        if (isSlideShow)
            record.image = std::make_shared<sample::EBookSlideImageAttrib>();
        record.media = std::make_shared<sample::EBookMediaAttrib>();
    });
    QStringList paths;
    for (int index = 0; index < count; ++index) {
        paths << QString("@DOCUMENT:/%1.png").arg(index);
        Field::install(QString("%1.png").arg(index), plainPicture(Colours{Qt::red, Qt::green}.value(index, Qt::blue)));
    }
    // A value with the last picture alone comes first, so the full list has to replace what is
    // already shown.
    field.set(valueOf({paths.last()}));
    field.set(valueOf(paths));
    QCOMPARE(Colours({field.colourAt({80, 70}), field.colourAt({240, 70}), field.colourAt({80, 240})}), quarters);
    if (count < 7 || isSlideShow)
        return;
    plat::Label *more = nullptr;
    // Seven pictures with four shown leave three, which is the number in the label. If no label
    // matches, more stays null and the check fails before the tap.
    for (plat::Label *label : field.all<plat::Label>())
        more = label->text() == "3장 +" ? label : more;
    QVERIFY(more);
    field.bench.tap(more);
    QCOMPARE(field.all<MultiMediaImageView>().size(), 1);
}

void tst_EBookMultiMediaAtomCore::contentFadesOnce()
{
    Field field([](Record &record) { record.opacity = 50; });
    Field::install("red.png", plainPicture(Qt::red));
    field.set(valueOf({"@DOCUMENT:/red.png"}));
    // Red has no green in it, so half of it over white leaves 255 / 2, about 128. With the opacity
    // applied twice a quarter of the red would remain, and green would be about 191.
    QVERIFY2(qAbs(field.colour().green() - 128) < 3, qPrintable(field.colour().name())); // over a white page
}

void tst_EBookMultiMediaAtomCore::typeAndDelete()
{
    Field field;
    field.press(0);
    field.bench.type("Calm");
    QCOMPARE(MultiMediaContent::read(field.content(), {}).rtfMemory, "Calm"); // a button may save at any time
    // A finger lifted at (380, 600), outside the field of 320 by 320, ends the typing. The tap
    // further down opens the text again, and the next character goes to its end.
    field.widget().hitTestEnded({plat::Finger{.at = {380, 600}}});
    field.bench.step();
    field.bench.tap(field.view(), {20, 10});
    field.bench.step(1);
    field.bench.type("!");
    QCOMPARE(field.content(), "{\n  \"Type\" : \"0\",\n  \"RTFTextData\" : \"Calm!\"\n}");
    field.press(4);
    QCOMPARE(plat::shownAlert()->buttons.last(), "삭제하기");
    plat::answer(1);
    field.bench.step(1);
    // Deleting leaves an empty string, not a value with an empty text in it.
    QCOMPARE(field.content(), "");
}

void tst_EBookMultiMediaAtomCore::textFitsIntoItsField()
{
    sample::Form form = PicturePage::described();
    // The 60 characters of NOTE have to hold the whole value. Its keys, quotes, spaces and line
    // breaks take 40, which leaves 20 for the text: "Calm and strong, but".
    form.data.tie(form.add<sample::EBookMultiMedia>("W", {0, 0, 320, 320}), {"HIVE", "NOTE", Record::Char, 60});
    PicturePage page(std::move(form), false);
    page.bench.tap(page.all<plat::Button>().at(0));
    page.bench.type("Calm and strong, but without a queen");
    // The text is already full, so this character has to be dropped without damaging the end of
    // the value.
    page.bench.type("!");
    const QString value = page.widget().getContentString(false);
    QVERIFY(value.endsWith("\"\n}"));
    QCOMPARE(MultiMediaContent::read(value, {}).rtfMemory, "Calm and strong, but");
}

void tst_EBookMultiMediaAtomCore::soundIsPickedAmongSounds()
{
    Field field;
    // The device also holds a picture, which the button for sounds must pass over.
    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    feedDevice("pictures/hum.mp3", "a song");
    field.press(2);
    QCOMPARE(MultiMediaContent::read(field.content(), {}).storedPaths, QStringList("@GALLERY:/hum.mp3"));
}

void tst_EBookMultiMediaAtomCore::uploadAndDownload()
{
    Field field([](Record &record) { record.autoUpLoad = true; });
    TestServer server;
    server.on("/ups/UploadSimple.do", TestServer::Reply::failure(500));
    field.appSetting->setServerUri(server.url());
    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    field.press(1);
    QCOMPARE(field.colour(), Qt::blue);
    const QString value = field.content();
    // An ending of -1 stands for a failed save, after which nothing is uploaded. The ending of 1
    // tries the upload, gets the 500 and raises an alert, which is answered here.
    field.widget().saveEnding(-1);
    QVERIFY(server.requests().isEmpty());
    field.widget().saveEnding(1);
    plat::answer(0);

    FileServer files(server); // from now on it works
    // The refused picture still waits although the field is now empty: the next ending sends it,
    // and the one after that finds nothing left to send. With the refused attempt that makes two
    // requests.
    field.set("");
    field.widget().saveEnding(1);
    field.widget().saveEnding(1);
    QCOMPARE(server.requests("/ups/UploadSimple.do").size(), 2);
    QCOMPARE(files.names(), QStringList{"image/" + MultiMediaContent::read(value, {}).uploadFileName(0)});
    field.set(value);
    QCOMPARE(server.requests("/ups/DownloadSimple.do").size(), 1);
    QCOMPARE(field.colour(), Qt::blue);

    const QString name = MultiMediaContent::read(value, {}).uploadFileName(0);
    // The same file twice gives two pictures side by side, so (240, 240) lies in the second one.
    field.set(valueOf({name, name}));
    QCOMPARE(field.colourAt({240, 240}), Qt::blue);
}

void tst_EBookMultiMediaAtomCore::failedUploadIsAFailedSave()
{
    HivePage page([](Record &record) { record.autoUpLoad = true; });
    AppServer &server = page.server;
    page.find<CAtom>("NO")->setContentString("1", true);
    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    page.press(1);
    server.on("/ups/UploadSimple.do", TestServer::Reply::failure(500));
    QVERIFY(!page.save());
    QCOMPARE(plat::shownAlert()->text, "파일을 서버로 보내지 못했습니다. 다시 시도해 주세요.");
    plat::answer(0);
    auto *field = page.find<CAtom>("W");
    const QString refused = field->getContentString(false);
    // Without a named file there is nothing to upload, and the save succeeds although the server
    // still refuses files.
    field->setContentString("", true);
    QVERIFY2(page.save(), "the record no longer names the file that the server refuses");
    field->setContentString(refused, true);
    // From here on the server takes files. The value that was put back is uploaded and saved into
    // the same record, so the table still has one row.
    const FileServer files(server);
    QVERIFY(page.save());
    QCOMPARE(files.names().size(), 1);
    QCOMPARE(server.value("SELECT COUNT(*) FROM HIVE"), "1");
}

void tst_EBookMultiMediaAtomCore::newPictureReplacesTheStoredThumbnail()
{
    HivePage page(makeThumbnails);
    // No file old.png is put in place, so the red on the screen has to come from the thumbnail in
    // THUMB.
    page.server.run(
        QString("INSERT INTO HIVE VALUES (1, '%1', x'%2')").arg(valueOf({"old.png"}), plainPicture(Qt::red).toHex()));
    page.find<CAtom>("NO")->setContentString("1", true);
    page.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
    page.bench.step();
    QCOMPARE(page.colour(), Qt::red);

    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    page.widget().setContentString("", true);
    page.bench.step();
    page.press(1);
    QCOMPARE(page.colour(), Qt::blue);
    QVERIFY(page.save());
    QCOMPARE(MultiMediaThumbnail::load(page.widget()).pixelColor(5, 5), Qt::blue);

    page.widget().setContentString("", true);
    page.bench.step();
    page.press(0); // a text has none
    page.bench.type("Calm");
    QVERIFY(page.save());
    // Saving a text has to clear THUMB, or the thumbnail of the former picture would stay with the
    // new value.
    QVERIFY(MultiMediaThumbnail::load(page.widget()).isNull());

    // A new record gets its number after its photo.
    QVERIFY(page.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    page.bench.step();
    page.bench.tap(page.all<plat::Button>().at(1));
    page.bench.step(1);
    page.bench.tap(page.find<CAtom>("NO")->getAtomView());
    // The tab leaves NO, which is filled in after the picture was picked; the thumbnail must still
    // be saved under this number.
    page.bench.type("2\t");
    page.bench.step(1);
    QVERIFY(page.document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1);
    QCOMPARE(MultiMediaThumbnail::load(page.widget()).pixelColor(5, 5), Qt::blue);

    page.find<CAtom>("NO")->setContentString("3", true);
    // Makes the save add record 3 instead of changing record 2.
    page.find<CAtom>("NO")->setInsertMode(SqlKind::Insert);
    QVERIFY(page.save());
    QCOMPARE(MultiMediaThumbnail::load(page.widget()).pixelColor(5, 5), Qt::blue); // that of the copy
}

void tst_EBookMultiMediaAtomCore::copyHasTheThumbnail()
{
    HivePage page(makeThumbnails);
    page.server.run(
        QString("INSERT INTO HIVE VALUES (1, '%1', x'%2')").arg(valueOf({"old.png"}), plainPicture(Qt::red).toHex()));
    auto *number = page.find<CAtom>("NO");
    number->setContentString("1", true);
    page.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
    page.bench.step();
    // The photo is not touched after loading. The inserted record has to take the thumbnail over
    // from record 1, as there is no old.png to make it from.
    number->setContentString("2", true);
    number->setInsertMode(SqlKind::Insert);
    QVERIFY(page.save());
    QCOMPARE(page.server.value("SELECT COUNT(*) FROM HIVE"), "2");
    QCOMPARE(MultiMediaThumbnail::load(page.widget()).pixelColor(5, 5), Qt::red);
}

void tst_EBookMultiMediaAtomCore::photoThatAnotherUserNamesIsNotSaved()
{
    HivePage page(makeThumbnails);
    HivePage::install("mine.png", plainPicture(Qt::blue));
    // chopped(1) takes off the closing brace of the value so that one more member can follow; the
    // added text brings the brace back.
    const QString value = valueOf({"@DOCUMENT:/mine.png"}).chopped(1) + R"(,"ThumbnailData":{"Cut":"0"}})";
    page.server.run(QString("INSERT INTO HIVE VALUES (1, '%1', NULL)").arg(value));
    page.find<CAtom>("NO")->setContentString("1", true);
    page.document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
    page.bench.step();
    QCOMPARE(page.colour(), Qt::blue);
    // The named file exists on this device and is shown, but nobody picked it here. Saving must
    // not make a thumbnail of it, so THUMB stays NULL.
    QVERIFY(page.save());
    QCOMPARE(page.server.value("SELECT THUMB IS NULL FROM HIVE"), "1");
}

void tst_EBookMultiMediaAtomCore::rowsHaveTheirOwnPictures()
{
    const auto slides = std::make_shared<sample::EBookSlideImageAttrib>();
    slides->buttons = sample::EBookSlideImageAttrib::Arrows;
    FieldInRows field([&](Record &record) { record.image = slides; });
    const QList<QColor> colours{Qt::red, Qt::green, Qt::blue};
    for (int index = 0; index < 3; ++index)
        Field::install(QString("%1.png").arg(index), plainPicture(colours[index]));
    // Row 0 gets two pictures and row 1 a single one, so the arrow in row 0 has a next picture to
    // show: red gives way to green.
    field.lines().setContentString(valueOf({"@DOCUMENT:/0.png", "@DOCUMENT:/1.png"}), "W", 0);
    field.lines().setContentString(valueOf({"@DOCUMENT:/2.png"}), "W", 1);
    field.bench.step(1);
    QCOMPARE((Colours{field.colourOf(0), field.colourOf(1)}), (Colours{Qt::red, Qt::blue}));
    field.press(0, int(field.buttons(0).size()) - 2); // the arrow to the next picture, before the menu
    QCOMPARE(field.colourOf(0), Qt::green);
}

void tst_EBookMultiMediaAtomCore::uploadsFromRows()
{
    FieldInRows field([](Record &record) { record.autoUpLoad = true; });
    TestServer server;
    const FileServer files(server);
    field.appSetting->setServerUri(server.url());
    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    field.press(0, 1);
    field.press(1, 1);
    QCOMPARE((Colours{field.colourOf(0), field.colourOf(1)}), (Colours{Qt::blue, Qt::blue}));
    // One ending on the widget itself has to send the files of both rows. The same picture was
    // picked twice, and two names on the server show that neither upload replaced the other.
    field.widget().saveEnding(1);
    QCOMPARE(files.names().size(), 2);
}

void tst_EBookMultiMediaAtomCore::rowsKeepTheirThumbnails()
{
    DetailForm::Design design{.rowHeight = 100, .columns = ", PHOTO TEXT, THUMB BLOB"};
    design.more = [](sample::Form &form, const auto &bind) {
        auto &photo = form.add<sample::EBookMultiMedia>("W", {10, 20, 320, 100});
        makeThumbnails(photo.attrib);
        form.data.tie(photo, {"LINE", "PHOTO", Record::Char, 4000});
        bind(photo);
    };
    DetailForm form(design);
    form.appSetting->setAppId("pictures");
    form.store({1, 2, 3});
    const QByteArray red = plainPicture(Qt::red);
    // Without a WHERE this gives the three rows the same photo and the same red thumbnail.
    form.run(QString("UPDATE LINE SET PHOTO = '%1', THUMB = x'%2'").arg(valueOf({"old.png"}), red.toHex()));
    form.load();
    feedDevice("pictures/hive.png", plainPicture(Qt::blue));
    form.lines().setContentString("", "W", 1);
    form.bench.step(1);
    form.bench.tap(viewsIn<plat::Button>(form.lines().layout()->shownItem(1)).at(1));
    form.bench.step(1);
    QVERIFY(form.save());
    // One digit per row: the first and third still have the red thumbnail, and the second, which
    // got a new picture, does not.
    QCOMPARE(form.stored("THUMB = x'" + red.toHex() + "'"), "1 0 1");

    // The same texts may come with other thumbnails.
    QCOMPARE(colourOfRow(form, form.lines(), 2), Qt::red);
    // PHOTO stays as it was, so a thumbnail remembered by the text of the value would still show
    // red after loading.
    form.run(QString("UPDATE LINE SET THUMB = x'%1'").arg(plainPicture(Qt::green).toHex()));
    form.load();
    QCOMPARE(colourOfRow(form, form.lines(), 2), Qt::green);
}

static const TestCase s_case = testCase<tst_EBookMultiMediaAtomCore>();
#include "tst_EBookMultiMediaAtomCore.moc"
