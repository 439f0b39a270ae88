/*
 * Tests the media widget from its stored text up to the user's fingers. MediaValue::read() sorts a
 * text into a kind and its entries, MediaFiles turns the entries into bytes or an address, and the
 * widget shows a label, a grid of pictures or a player. The first tests take these steps alone,
 * the later ones use a whole form. Their files lie in the app, on a local server or in the
 * device's folder of pictures, from which the picker answers.
 */
#include "Shown.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/FileLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/VideoView.h"
#include "platform/view/Renderer.h"
#include "samples/widgets/MultiMedia.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Files.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/picture/multimedia/CMultiMedia.h"
#include "widgets/picture/multimedia/MediaFiles.h"
#include "widgets/picture/multimedia/PictureGrid.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"

#include <QDir>
#include <QPainter>
#include <QTest>

namespace {

// Places of the four buttons that an empty widget offers, for press(). With content the places
// differ, and the tests use 0 or the last button.
enum Choice { TextButton, ImageButton, SoundButton, VideoButton };

QString put(const QString &path, const QByteArray &bytes)
{
    QDir().mkpath(QFileInfo(path).path());
    FileLib::makeFile(path, bytes);
    return path;
}

QString putInApp(const QString &name, const QByteArray &bytes)
{
    return put(AppManager::getAppsPath() + "/cars/res/raw/" + name, bytes);
}

// A form with the widget, 420 x 210 at the corner of the screen.
struct MediaForm : TestForm
{
    // The app id comes first, because putInApp() puts its files under cars. The steps here, in
    // set() and in press() let the form act on a change before a test looks at it.
    explicit MediaForm(const QString &readOnly = "0")
    {
        appSetting->setAppId("cars");
        sample::CMultiMedia description;
        description.rect = {0, 0, 420, 210};
        description.attrib.readOnly = readOnly;
        description.attrib.autoSubFolder = true;
        media = add<CMultiMedia>(description);
        bench.step();
    }
    void set(const QString &text)
    {
        media->setContentString(text, false);
        bench.step();
    }
    void press(int button)
    {
        bench.tap(buttons().at(button));
        bench.step(0.1);
    }
    QString content() const { return media->getContentString(false); }
    template <class Kind> QList<Kind *> all() const { return shown<Kind>(*media->getAtomView()); }
    QList<plat::Button *> buttons() const { return all<plat::Button>(); }

    CMultiMedia *media;
};

} // namespace

class tst_CMultiMedia : public QObject
{
    Q_OBJECT

private slots:
    // Runs once before the tests, so that forms can make these widgets from their descriptions.
    void initTestCase()
    {
        registerPictureClasses();
        registerScrollClasses();
    }
    void kinds_data();
    void kinds();
    void pictureFiles_data();
    void pictureFiles();
    void pictureAddresses();
    void clipFiles();
    void filesOfTheUserAreForHisEyes();
    void grid_data();
    void grid();
    void typing();
    void picking();
    void missingFile_data();
    void missingFile();
    void latePickIsDropped();
    void latePickFindsItsRow();
    void clip();
    void cannotBeChanged();
};

void tst_CMultiMedia::kinds_data()
{
    QTest::addColumn<QString>("value");
    QTest::addColumn<bool>("described");
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("entries");
    const auto row = [](const char *name, const QString &value, bool described, int kind, const QString &entries = {}) {
        QTest::newRow(name) << value << described << kind << entries;
    };
    // %1 takes the type. Of a path such as C:\pics\a.jpg just the file name becomes the entry.
    const QString json = "{\"type\":%1,\"datas\":[{\"path\":\"C:\\\\pics\\\\a.jpg\"},{\"path\":\"b.jpg\"}]}";
    // The ending of the first entry settles the kind, and b.mp4 stays in the list all the same.
    row("the first entry tells", "a.jpg,b.mp4", false, MediaValue::Pictures, "a.jpg b.mp4");
    row("capitals make a text", "a.JPG", false, MediaValue::Text);
    row("unless it was picked", "file:///a.JPG", false, MediaValue::Pictures, "file:///a.JPG");
    row("wav is a film", "a.wav", false, MediaValue::Video, "a.wav");
    row("sound", "a.M4A", false, MediaValue::Audio, "a.M4A");
    row("described pictures", json.arg(1), true, MediaValue::Pictures, "a.jpg b.jpg");
    // The type wins over the ending .jpg, and a clip keeps one file.
    row("a described clip is its first file", json.arg(3), true, MediaValue::Audio, "a.jpg");
    row("type 0", json.arg(0), true, MediaValue::Nothing);
    row("a clip without files", "{\"type\":2}", true, MediaValue::Nothing);
    row("damaged JSON", "{\"type\":", true, MediaValue::Nothing);
    row("JSON is not expected", json.arg(1), false, MediaValue::Nothing);
    row("JSON is expected", "a.jpg", true, MediaValue::Nothing);
    row("empty either way", "", true, MediaValue::Empty);
}

void tst_CMultiMedia::kinds()
{
    QFETCH(QString, value);
    QFETCH(bool, described);
    const MediaValue read = MediaValue::read(value, described);
    QTEST(int(read.kind), "kind");
    QTEST(read.entries.join(' '), "entries");
}

void tst_CMultiMedia::pictureFiles_data()
{
    QTest::addColumn<QString>("entry");
    QTest::addColumn<bool>("subFolder");
    QTest::addColumn<QString>("found");
    // The arguments are not in the order of the columns, so that subFolder can have a default.
    const auto row = [](const char *name, const QString &entry, const QString &found, bool subFolder = true) {
        QTest::newRow(name) << entry << subFolder << found;
    };
    row("in the folder of pictures", "a.jpg", "image/a.jpg");
    row("in the model folder", "a.jpg", "a.jpg", false);
    row("with a capital ending", "b.jpg", "image/b.JPG");
    // The prefix goes, backslashes become slashes, the space becomes %20, and .PNG finds .png.
    row("a path of the designer", "@path:\\\\차\\c d.PNG", "image/차/c%20d.png");
    row("missing", "none", "");
    // A file a.jpg does lie one folder up, so an entry that got out of image would find it and
    // fail the row. The next two rows aim at the same file.
    row("not out of its folder", "../a.jpg", "");
    row("nor with the other separator", "x\\..\\..\\a.jpg", "");
    row("nor from the root", "/../a.jpg", "");
}

void tst_CMultiMedia::pictureFiles()
{
    QFETCH(QString, entry);
    QFETCH(bool, subFolder);
    const plat::Bench bench;
    // Each file holds its own name, so the bytes that are read tell which file was found.
    for (const char *name : {"a.jpg", "image/a.jpg", "image/b.JPG", "image/차/c%20d.png"})
        putInApp(name, name);
    QTEST(QString(MediaFiles("cars", {MediaValue::Pictures, {entry}}, subFolder).pictures({}).join()), "found");
}

// A silent server holds up neither the form nor the other pictures.
void tst_CMultiMedia::pictureAddresses()
{
    TestServer server;
    server.on("/red.jpg", TestServer::Reply(plainPicture(Qt::red)));
    server.on("/silent.jpg", TestServer::Reply::stream());
    MediaForm form;
    const QStringList entries{server.url("/missing.jpg"), server.url("/silent.jpg"), "file:///dev/zero.jpg",
                              server.url("/red.jpg")};
    form.set(entries.join(u','));
    // Each try steps the form before it looks. Red in the middle means that the last entry is
    // shown while the silent one is still open.
    QTRY_COMPARE_WITH_TIMEOUT((form.bench.step(), form.bench.pixel(210, 105)), QColor(Qt::red), kPatience);

    // The text replaces the pictures while they may still be loading, and a late answer must not
    // bring the grid back.
    form.set(server.url("/red.jpg") + ",b.jpg");
    form.set("a text");
    form.bench.settle();
    QVERIFY(form.all<PictureGrid>().isEmpty());
}

void tst_CMultiMedia::clipFiles()
{
    const plat::Bench bench;
    const auto clip = [](const QStringList &entries) {
        return MediaFiles("cars", {MediaValue::Audio, entries}, true).clip();
    };
    const QUrl file = QUrl::fromLocalFile(putInApp("audio/a.MP3", "sound"));
    QCOMPARE(clip({"a.mp3"}), file);
    // The first entry that leads anywhere wins. There is no b.mp3 in the app, so the address is
    // taken, ahead of the file a.mp3.
    QCOMPARE(clip({"x\\b.mp3", "http://host/b.mp3", "a.mp3"}), QUrl("http://host/b.mp3"));
    // Having :// somewhere inside does not make a path an address.
    QCOMPARE(clip({"../a.mp3", "../x://b.mp3"}), QUrl());
    QCOMPARE(clip({"concatf:///list.mp3", "udp://127.0.0.1:9/a.mp3"}), QUrl()); // addresses of the player alone
}

// The user sees his own picture, but a script that saves the screen does not get it.
void tst_CMultiMedia::filesOfTheUserAreForHisEyes()
{
    MediaForm form;
    // Draws the screen as the user sees it, while bench.pixel() gives what a saved screen holds.
    const auto seen = [&form] {
        QImage image(420, 210, QImage::Format_RGB32);
        QPainter painter(&image);
        plat::Renderer(painter).draw(form.bench.screen());
        return image.pixelColor(210, 105);
    };
    const QString own = putInApp("image/a.png", plainPicture(Qt::green));
    const QString foreign = put(plat::Device::documents() + "/../a.png", plainPicture(Qt::green));
    // The picture from outside the app is shown but not saved. The app's own picture is saved,
    // even if its value is a full file address.
    for (const auto &[value, isSaved] : {std::pair{QUrl::fromLocalFile(foreign).toString(), false},
                                         {QString("a.png"), true},
                                         {QUrl::fromLocalFile(own).toString(), true}}) {
        form.set(value);
        QCOMPARE(seen(), QColor(Qt::green));
        QCOMPARE(form.bench.pixel(210, 105) == QColor(Qt::green), isSaved);
    }
}

// The shape of the first picture decides: a high one gets the left side, a square or wide one the
// top. A single picture fills the widget.
void tst_CMultiMedia::grid_data()
{
    using Cells = QList<QRectF>;
    QTest::addColumn<QSize>("first");
    QTest::addColumn<int>("count");
    QTest::addColumn<Cells>("cells");
    QTest::newRow("one") << QSize(3, 4) << 1 << Cells{{0, 0, 420, 210}};
    QTest::newRow("two, square") << QSize(4, 4) << 2 << Cells{{0, 0, 420, 105}, {0, 105, 420, 105}};
    QTest::newRow("two, high") << QSize(3, 4) << 2 << Cells{{0, 0, 210, 210}, {210, 0, 210, 210}};
    QTest::newRow("three, wide") << QSize(4, 3) << 3
                                 << Cells{{0, 0, 420, 105}, {0, 105, 210, 105}, {210, 105, 210, 105}};
    // The first picture takes two thirds of the width, 280 of 420, and the others stand in rows of
    // 210 / 3 = 70. The fifth gets no cell.
    QTest::newRow("five, high") << QSize(3, 4) << 5
                                << Cells{{0, 0, 280, 210}, {280, 0, 140, 70}, {280, 70, 140, 70}, {280, 140, 140, 70}};
}

void tst_CMultiMedia::grid()
{
    QFETCH(QSize, first);
    QFETCH(int, count);
    MediaForm form;
    putInApp("image/first.png", plainPicture(Qt::red, first));
    putInApp("image/other.png", plainPicture(Qt::green));
    // The missing picture gets no cell, so count leaves it out.
    form.set("first.png,missing.png" + QString(",other.png").repeated(count - 1));
    QList<QRectF> cells;
    for (const plat::View *cell : form.all<PictureGrid>().at(0)->views())
        cells << cell->frame();
    QTEST(cells, "cells");
}

void tst_CMultiMedia::typing()
{
    MediaForm form;
    form.press(TextButton);
    form.bench.type("given up");
    // Leaving by the menu drops the typed text and brings the four buttons back.
    form.press(0); // the menu is the only one now
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(form.content(), "");
    QCOMPARE(form.buttons().size(), 4);

    form.press(TextButton);
    form.bench.type("A dent");
    QCOMPARE(form.content(), "A dent"); // which a button may save at once
    // A refresh while the user types must not close the text box: the next letters go on behind "A
    // dent", and the line feed ends the typing.
    form.media->refresh();
    form.bench.step();
    form.bench.type(" in the door\n");
    form.bench.step();
    QCOMPARE(form.content(), "A dent in the door");
    QCOMPARE(form.all<plat::Label>().at(0)->text(), "A dent in the door");

    form.press(0);
    QCOMPARE(form.content(), "");
    QCOMPARE(form.buttons().size(), 4);
}

// The picker takes the numbered files one after the other: 1 cancels, 2 and 3 are photos.
void tst_CMultiMedia::picking()
{
    MediaForm form;
    put(plat::Device::folder() + "/pictures/1", ""); // the user cancels
    const QString photo = put(plat::Device::folder() + "/pictures/2, left #.PNG", plainPicture(Qt::green));
    form.press(ImageButton);
    QCOMPARE(form.buttons().size(), 4);
    form.press(ImageButton);
    const QString value = form.content();
    // A comma parts the entries of a value, so the one in the file's name must not get into it.
    // The ending is stored in small letters.
    QVERIFY(value.startsWith("@GALLERY:/") && value.endsWith(".png") && !value.contains(','));

    QVERIFY(QFile::remove(photo)); // the app has its own
    // Clearing the widget first makes it load the value anew, now that the photo itself is gone.
    form.set("");
    form.set(value);
    QCOMPARE(form.bench.pixel(210, 105), QColor(Qt::green));

    form.set("");
    put(plat::Device::folder() + "/pictures/3.png", plainPicture(Qt::red));
    form.press(ImageButton);
    // A second pick needs a name of its own, or the older value would show the newer picture.
    QVERIFY(form.content().endsWith(".png") && form.content() != value);
}

void tst_CMultiMedia::missingFile_data()
{
    QTest::addColumn<QString>("value");
    QTest::newRow("picture") << "gone.jpg";
    QTest::newRow("clip") << "file:gone.mp4";
    // Leads up and out to where the test puts a green picture, which must not be shown.
    QTest::newRow("out of the app") << "@GALLERY:/../../a.jpg";
}

// The menu button is all that a user has against a missing file.
void tst_CMultiMedia::missingFile()
{
    QFETCH(QString, value);
    MediaForm form;
    put(plat::Device::documents() + "/../a.jpg", plainPicture(Qt::green)); // of somebody else
    form.set(value);
    QVERIFY(form.bench.pixel(210, 105) != QColor(Qt::green));
    form.press(int(form.buttons().size()) - 1);
    QCOMPARE(form.content(), "");
    QCOMPARE(form.buttons().size(), 4);
}

void tst_CMultiMedia::latePickIsDropped()
{
    MediaForm form;
    plat::Button *button = form.buttons().at(SoundButton);
    // Called directly, because press() would also step the form, and the value has to change while
    // the picker is still open.
    button->onTap(*button);
    form.set("of the next record");
    form.bench.step(1); // the picker is cancelled
    QCOMPARE(form.content(), "of the next record");
}

// The pick starts in row 1, and row 0 is deleted while the picker is open. The asking row is row 0
// when the answer comes, so the picture belongs there and not under the old number.
void tst_CMultiMedia::latePickFindsItsRow()
{
    sample::Form described("Test");
    auto &media = described.add<sample::CMultiMedia>("MEDIA", {0, 0, 300, 100});
    media.attrib.readOnly = "0";
    auto &lines = described.add<sample::Scrollable>("LINES", {0, 0, 300, 100});
    lines.attrib.allRows = 5;
    lines.bind(media);
    // The form takes over the description, so media and lines have to be set up before.
    TestForm form(std::move(described));
    form.appSetting->setAppId("cars");
    form.open();
    form.bench.step();
    put(plat::Device::folder() + "/pictures/1.png", plainPicture(Qt::green));
    auto &list = *form.find<Scrollable>("LINES");
    list.setContentString("A dent", "MEDIA", 0);
    form.bench.step();
    plat::Button *button = shown<plat::Button>(*list.findAtom("MEDIA", 1)->getOwnView()).at(ImageButton);
    button->onTap(*button);
    list.deleteRowWithIndex(0);
    form.bench.step(1);
    QVERIFY(list.getData(0, "MEDIA", false).startsWith("@GALLERY:/"));
    for (int row = 1; row < 5; ++row)
        QCOMPARE(list.getData(row, "MEDIA", false), "");
    QCOMPARE(shown<plat::Button>(*list.findAtom("MEDIA", 1)->getOwnView()).size(), 4); // what it offers is back
}

void tst_CMultiMedia::clip()
{
    MediaForm form;
    put(plat::Device::folder() + "/pictures/1.mp4", sample::readFile("carhire/round.mp4"));
    form.press(VideoButton);
    form.bench.settle();
    // QPointer turns null when the player is deleted, which shows below that removing the clip
    // also ends a player that is running.
    const QPointer<plat::VideoView> player = form.all<plat::VideoView>().at(0);
    form.bench.step(1);
    // The clip starts by itself. After 2.5 seconds in all it is over and stands at its start
    // again.
    QVERIFY(player->isPlaying() && player->position() >= 1);
    form.bench.step(1.5);
    QVERIFY(!player->isPlaying());
    QCOMPARE(player->position(), 0);
    // The menu button must not cover the bar at the bottom of the player.
    QVERIFY(form.buttons().last()->frame().bottom() <= player->bounds().height() - plat::VideoView::barHeight);

    player->play();
    form.press(int(form.buttons().size()) - 1);
    QVERIFY(!player);
    QCOMPARE(form.content(), "");
}

// A read-only widget offers buttons that do nothing, and no menu once it has content. A disabled
// one still shows the menu button, but pressing it leaves the content alone.
void tst_CMultiMedia::cannotBeChanged()
{
    {
        // The block ends this form before the next one is made.
        MediaForm form("1");
        form.press(TextButton);
        QVERIFY(!plat::TextBox::focused());
        form.set("A dent");
        QVERIFY(form.buttons().isEmpty());
    }
    MediaForm form;
    form.media->getAttrib()->setDisabled(true);
    form.set("A dent");
    form.press(0);
    QCOMPARE(form.content(), "A dent");
}

static const TestCase s_case = testCase<tst_CMultiMedia>();

#include "tst_CMultiMedia.moc"
