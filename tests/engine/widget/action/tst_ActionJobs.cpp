#include "engine/app/AppManager.h"
#include "engine/roles/FileChooser.h"
#include "engine/roles/KeyboardField.h"
#include "engine/roles/PlaceFinder.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionJobs.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/action/CodeScanner.h"
#include "engine/widget/action/PostalButtonViewController.h"
#include "engine/widget/action/PostalWebView.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/values/VxDataTable.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/Cameras.h"
#include "platform/services/Contacts.h"
#include "support/NoList.h"
#include "support/NoRows.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"

#include <QDir>
#include <QJsonDocument>
#include <QTest>

namespace {

class Browse : public Land, public NoList
{
    STORED_CLASS(Browse, Land)
public:
    DataList *asDataList() override { return this; }
    // Keeps the rows for comparison and reports success; the other two arguments play no part
    // here.
    bool setExcelValue(const QList<QStringList> &rows, int, bool) override
    {
        imported = rows;
        return true;
    }
    QStringList columnTitles() const override { return titles; }
    VxDataTable *dataTable() const override { return &table; }

    QStringList titles;
    // Mutable because dataTable() is const but hands out a pointer through which the table can be
    // changed.
    mutable VxDataTable table;
    QList<QStringList> imported;
};

// Differs from Browse in its class alone, which gives the import a target of exactly this class.
class DBGridEx : public Browse
{
    STORED_CLASS(DBGridEx, Browse)
};

// The other kind of import target, reached as a scroll of rows and not as a data list.
class Scrollable : public Land, public NoRows
{
    STORED_CLASS(Scrollable, Land)
public:
    RowScroll *asRowScroll() override { return this; }
    bool setExcelValue(const QList<QStringList> &rows, int, bool) override
    {
        imported = rows;
        return true;
    }
    QList<QStringList> imported;
};

class Input : public Touch, public KeyboardField
{
    STORED_CLASS(Input, Touch)
public:
    KeyboardField *asKeyboardField() override { return this; }
    void keyboardButton(Button) override {}
    void setKeyboardToolbar(std::unique_ptr<plat::Toolbar>) override {}
    void executeLink() override { ++links; }
    int links = 0;
};

class LocAddr : public Land, public PlaceWidget
{
    STORED_CLASS(LocAddr, Land)
public:
    std::optional<Place> getAddress() const override { return place; }
    int getDispleyType() const override { return type; }
    // Stays empty until a test sets it, which plays a widget that has no position yet.
    std::optional<Place> place;
    // With 1 the widget does not show its position, and the map job then searches for the address
    // as text.
    int type = 0;
};

class Scan : public Land
{
    STORED_CLASS(Scan, Land)
public:
    // A picture of 2 by 1 pixels, which the share test recognises by its size.
    QByteArray getImageData() const override { return plat::png(QImage(2, 1, QImage::Format_RGB32)); }
    bool actionAtomExecute(CAtom *) override { return ++pictures; }
    int pictures = 0;
};

class Finder : public PlaceFinder
{
public:
    // Registers itself as the shared finder for as long as it lives, so a test has to keep it in
    // scope while the job runs.
    Finder() { setSharedInstance(this); }
    ~Finder() override { setSharedInstance(nullptr); }
    Place findPlace(const QString &address, const AppSetting &) override
    {
        // The latitude is the length of the address, which makes results predictable: "A&b c" has
        // 5 characters and lies at 5, 1, while "D" lies at 1, 1.
        return {address, double(address.size()), 1};
    }
};

class Chooser : public FileChooser
{
public:
    Chooser() { setSharedInstance(this); }
    ~Chooser() override { setSharedInstance(nullptr); }
    // Shows nothing and keeps the request, so the test can call its picked function as if the user
    // had chosen a file.
    void choose(const FileRequest &asked) override { request = asked; }
    FileRequest request;
};

struct Book : plat::Contacts
{
    QList<Person> all() override { return {}; }
    bool add(const Person &) override { return false; }
    void pick(std::function<void(const Person *)> done) override
    {
        // The person exists only during the callback, so the receiver has to copy what it wants to
        // keep.
        const Person person{"1", "김영희", {{"mobile", "010-1"}, {"home", "02-2"}}, {}, {}, {}};
        done(&person);
    }
};

struct Eye : plat::Cameras
{
    bool hasCamera() override { return true; }
    void pick(Source, bool, std::function<void(const Taken *)>) override {}
    // Reports a started camera but delivers no pictures; the test calls the scanner's callback
    // itself.
    bool start(std::function<void(const QImage &)>, bool front) override
    {
        calls << (front ? "front" : "back");
        return true;
    }
    void stop() override { calls << "stop"; }
    void setTorch(bool) override {}
    bool keep(const QImage &) override { return false; }
    // Static, so it can be read without the object that the service slot owns. It is not cleared,
    // so the exact comparison in valuesFromOutside has to run before other tests that start an
    // Eye.
    static inline QStringList calls;
};

template <class Kind> Kind &add(TestForm &form, int id, const QString &name)
{
    // A number is registered at its first use only and has to stand for the same class in all
    // these tests, as 9503 does for Input.
    if (!RuntimeClasses::getRuntimeClass(id))
        RuntimeClasses::add<Kind>(id);
    sample::WidgetOf<sample::ActionAttrib> written(id);
    written.attrib.name = name;
    return *form.add<Kind>(written);
}

using Record = sample::ActionAttrib;

Action &addButton(TestForm &form, int type, const std::function<void(Record &)> &describe)
{
    auto written = std::make_shared<sample::Action>();
    Record &record = written->attrib;
    record.name = "GO";
    // Tries the stored action codes upwards until one maps to the wanted type. The loop relies on
    // such a code existing, so the type must be one that a stored code yields.
    while (record.actionType() != type)
        ++record.action;
    // Called last, so it can replace what was set above, as the contact button does with its name.
    describe(record);
    return *form.add<Action>(*written);
}

QString deviceFile(const char *name)
{
    return plat::Device::folder() + '/' + name;
}

void write(const QString &path, const QByteArray &text)
{
    QFile file(path);
    // A failure marks the test as failed but returns only from this helper, and the caller goes
    // on.
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write(text);
}

QString read(const QString &path)
{
    QFile file(path);
    // The substitute text tells a missing file from an empty one; maps() uses it to see that
    // nothing was opened.
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QStringLiteral("no file");
}

} // namespace

// What buttons do outside their form: files, map apps, addresses, codes, contacts.
class tst_ActionJobs : public QObject
{
    Q_OBJECT

private slots:
    void exportRows();
    void importRows();
    void maps_data();
    void maps();
    void addresses_data();
    void addresses();
    void valuesFromOutside();
    void formThatClosesMeanwhile();
    void shares();
    void linkAndCamera();
    void talkMessage();
};

void tst_ActionJobs::exportRows()
{
    TestForm form;
    form.appSetting->setAppId("shop");
    // The path contains the app id, so it fits only the "shop" that was set just before.
    const QString folder = AppManager::getAppsPath() + "/shop/assets/model_archive";
    QVERIFY(QDir().mkpath(folder));
    Browse &list = add<Browse>(form, 9501, "LIST");
    Action &button = addButton(form, ActionType::ExportCsv, [](Record &record) { record.options = Record::Print; });
    list.titles = {"Name", "Price", "Name"};
    list.table.setColumnCount(3);

    // Exports, answers the question for a file name and lets the job finish. Answer 1 writes the
    // file and 0 cancels.
    const auto exportTo = [&](int answer, const QString &name) {
        ActionJobs::exportCsv(button);
        plat::answer(answer, name);
        form.bench.step(1);
    };
    exportTo(1, "empty");
    // A list without rows gives an empty file, without even a line of titles.
    QCOMPARE(read(folder + "/csv/empty.csv"), "");

    list.table.addRow({"old", "12", "Tea, green"});
    list.table.addRow({"old", "7", "\"Cup\"\r\nsmall"});
    exportTo(1, "list");
    const QString path = folder + "/csv/list.csv";
    // Two columns are called Name, so only one is written, with the value of the later: "Tea,
    // green" and not "old". A value with a comma or a quote is put in quotes, quotes inside are
    // doubled, a line break becomes a single space, and each line ends with a comma.
    QCOMPARE(read(path), "Name,Price,\n\"Tea, green\",12,\n\"\"\"Cup\"\" small\",7,\n");

    // An empty name is passed over in silence, while a name with a slash or backslash could lead
    // to another folder and is refused with a message.
    for (const char *name : {"", "../escaped", "a/b", "a\\b"}) {
        exportTo(1, name);
        QCOMPARE(plat::shownAlert() != nullptr, *name != '\0'); // the user hears that there is no such file
        plat::answer(0);
        form.bench.step(1);
    }
    exportTo(0, "cancelled");
    QCOMPARE(QDir(folder + "/csv").entryList(QDir::Files), (QStringList{"empty.csv", "list.csv"}));
    // "../escaped" would end up one level above csv, so that folder must not hold a file either.
    QCOMPARE(QDir(folder).entryList(QDir::Files), QStringList());
}

void tst_ActionJobs::importRows()
{
    Chooser chooser;
    TestForm form;
    DBGridEx &grid = add<DBGridEx>(form, 9502, "GRID");
    Action &button = addButton(form, ActionType::ImportCsv, [](Record &record) { record.refName = "GRID"; });
    ActionJobs::importCsv(button);
    QCOMPARE(chooser.request.filter, "csv");
    write(deviceFile("a.csv"), "1,,3\n4,5,6\n");
    QVERIFY(!chooser.request.picked(deviceFile("a.txt")));
    QVERIFY(chooser.request.picked(deviceFile("a.csv")));
    // The empty cell between two commas is kept, so the cells behind it stay in their columns.
    QCOMPARE(grid.imported, (QList<QStringList>{{"1", "", "3"}, {"4", "5", "6"}}));
    write(deviceFile("korean.csv"), "\xB0\xA1,1\n"); // not in UTF-8
    QVERIFY(chooser.request.picked(deviceFile("korean.csv")));
    // The grid still has the two rows of the first file: unreadable text is not imported, and the
    // user gets a message instead.
    QCOMPARE(grid.imported.size(), 2);
    QVERIFY(plat::shownAlert());
    plat::answer(0);

    Scrollable &scroll = add<Scrollable>(form, 9506, "ROWS");
    ActionJobs::importCsv(addButton(form, ActionType::ImportCsv, [](Record &record) { record.refName = "ROWS"; }));
    QVERIFY(chooser.request.picked(deviceFile("a.csv")));
    QCOMPARE(scroll.imported, grid.imported);
}

// The package chooses the map app, and one widget name asks for a place, two with a comma between
// them for a route. The last column is the address that should be opened; when it is empty,
// nothing may be opened.
void tst_ActionJobs::maps_data()
{
    QTest::addColumn<QString>("package");
    QTest::addColumn<QString>("widgets");
    QTest::addColumn<QString>("opened");
    const auto row = [](const char *name, const char *package, const char *widgets, const char *opened) {
        QTest::newRow(name) << QString(package) << QString(widgets) << QString(opened);
    };
    const char *google = "com.google.android.apps.maps";
    const char *naver = "com.nhn.android.nmap";
    const char *kakao = "net.daum.android.map";
    const char *tmap = "com.skt.tmap.ku";
    // The text of the widget is percent-encoded, because a bare & would end the parameter.
    row("g place", google, "FROM", "comgooglemaps://?q=A%26b%20c&t=m");
    row("g route", google, "FROM,TO", "comgooglemaps://?saddr=A%26b%20c&daddr=D&t=m&hl=ko");
    row("n place", naver, "HERE", "nmap://place?lat=37.500000&lng=127.000000&name=Home&appname=veltra");
    row("n address", naver, "FROM", "nmap://search?query=A%26b%20c&appname=veltra");
    row("n route", naver, "HERE,THERE",
        "nmap://route/car?slat=37.500000&slng=127.000000&sname=Home&dlat=4.000000&dlng=1.000000&dname=Work&"
        "appname=veltra");
    row("k place", kakao, "HERE", "kakaomap://look?p=37.500000,127.000000");
    row("k address", kakao, "ADDRESS", "kakaomap://search?q=Home"); // it does not show its position
    // This route is given by positions, so the finder has to turn both texts into coordinates: 5,
    // 1 for "A&b c" and 1, 1 for "D".
    row("k route", kakao, "FROM,TO", "kakaomap://route?sp=5.000000,1.000000&ep=1.000000,1.000000&by=CAR");
    row("t place", tmap, "HERE", "tmap://search?name=Home");
    // Here x comes before y, so the longitude 1 is startx and the latitude 5 is starty.
    row("t route", tmap, "FROM,TO", "tmap://route?startx=1.000000&starty=5.000000&goalx=1.000000&goaly=1.000000");
    // The package is none of the four above, and the job leads to the app store.
    row("not installed", "other", "HERE", "itms-apps://itunes.apple.com/app/");
    // A place widget without a position and a name that no widget bears both end without opening
    // anything.
    row("no position yet", google, "LOST", "");
    row("nobody", google, "NOBODY", "");
}

void tst_ActionJobs::maps()
{
    QFETCH(QString, package);
    QFETCH(QString, widgets);
    QFETCH(QString, opened);
    const Finder finder;
    TestForm form;
    write(deviceFile("opens.txt"), "comgooglemaps nmap kakaomap tmap itms-apps");
    add<Input>(form, 9503, "FROM").setContentString("A&b c", false);
    add<Input>(form, 9503, "TO").setContentString("D", false);
    add<LocAddr>(form, 9504, "HERE").place = {"Home", 37.5, 127};
    LocAddr &address = add<LocAddr>(form, 9504, "ADDRESS");
    address.place = {"Home", 37.5, 127};
    address.type = 1;
    // Only the name is given, so the position comes from the finder: "Work" has 4 letters, which
    // gives 4, 1 in the route.
    add<LocAddr>(form, 9504, "THERE").place = {"Work"};
    add<LocAddr>(form, 9504, "LOST");
    ActionJobs::openMap(addButton(form, ActionType::Map, [&](Record &record) {
        record.refName = widgets;
        record.mapPackageName = package;
    }));
    QCOMPARE(read(deviceFile("calls.txt")), opened.isEmpty() ? "no file" : "open " + opened + '\n');
}

void tst_ActionJobs::addresses_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("opened");
    // Blanks at both ends are removed and the one inside becomes %20, but %26 is already encoded
    // and must not be encoded again.
    QTest::newRow("of a widget") << "SITE"
                                 << "http://a.b/c%20d?e=%26";
    // Text in quotes is the address itself. Its % does not begin a valid escape, so it is written
    // as %25.
    QTest::newRow("itself") << "\"https://a.b/100%\""
                            << "https://a.b/100%25";
}

void tst_ActionJobs::addresses()
{
    QFETCH(QString, text);
    QFETCH(QString, opened);
    TestForm form;
    add<Input>(form, 9503, "SITE").setContentString(" http://a.b/c d?e=%26 ", false);
    ActionJobs::openUrl(addButton(form, ActionType::OpenUrl, [&](Record &record) {
        record.linkType = URLLinkInfo::Constant;
        record.typeTexts = {text, "", "", "", "", "", ""};
    }));
    QCOMPARE(read(deviceFile("calls.txt")), "open " + opened + '\n');
}

void tst_ActionJobs::valuesFromOutside()
{
    TestForm form;
    Input &code = add<Input>(form, 9503, "CODE");
    Input &street = add<Input>(form, 9503, "STREET");
    Action &button = addButton(form, ActionType::PostalCode, [](Record &record) {
        record.refName = "CODE";
        record.typeTexts = {"CODE", "STREET", ""};
    });

    plat::slot<plat::Cameras>() = std::make_unique<Eye>();
    ActionJobs::readCode(button);
    form.bench.step(1);
    auto *scanner = dynamic_cast<CodeScanner *>(form.screen.screen()->presented());
    QVERIFY(scanner);
    scanner->onCode("123");
    QCOMPARE(code.getContentString(true), "123");
    // Besides filling the widget, a scan sets this document variable and raises event 96.
    QCOMPARE(form.document->PMVariable().lookup("입력란").toString(), "QRCode");
    QCOMPARE(form.raisedCount(96), 1);
    scanner->dismiss(false);
    form.bench.step();
    // Opening the scanner started the back camera, and dismissing it has to stop the camera again.
    QCOMPARE(Eye::calls, (QStringList{"back", "stop"}));

    ActionJobs::findPostalCode(button);
    form.bench.step(1);
    auto *postal = dynamic_cast<PostalButtonViewController *>(form.screen.screen()->presented());
    QVERIFY(postal);
    // The three parts belong to the three names in typeTexts. The third name is empty, and its
    // part must not be added to the street.
    postal->completePostal({"04524", "세종대로 110", "(시청)"});
    QCOMPARE(code.getContentString(true), "04524");
    QCOMPARE(street.getContentString(true), "세종대로 110");

    plat::slot<plat::Contacts>() = std::make_unique<Book>();
    Action &contact = addButton(form, ActionType::Contact, [](Record &record) {
        record.name = "CONTACT";
        record.typeTexts = {"CODE", "STREET", "", "", ""};
    });
    ActionJobs::pickContact(contact);
    QCOMPARE(code.getContentString(true), "김영희");
    // Both phone numbers go into the one widget, joined by a comma. No step is needed, because
    // Book calls back at once.
    QCOMPARE(street.getContentString(true), "010-1,02-2");
}

void tst_ActionJobs::formThatClosesMeanwhile()
{
    // Held by pointer so that the form can be destroyed in the middle of the test.
    auto form = std::make_unique<TestForm>();
    plat::slot<plat::Cameras>() = std::make_unique<Eye>();
    Action &button = addButton(*form, ActionType::ReadCode, [](Record &) {});
    ActionJobs::readCode(button);
    auto *scanner = dynamic_cast<CodeScanner *>(form->screen.screen()->presented());
    QVERIFY(scanner);
    // A copy, because the scanner is shown on the form's screen and must not be used once the form
    // is gone.
    const std::function<void(const QString &)> late = scanner->onCode;
    form.reset();
    // The code arrives after button and form have been destroyed. The callback has to notice this
    // and do nothing; the test passes if the call simply returns.
    late("123");
}

void tst_ActionJobs::shares()
{
    TestForm form;
    add<Input>(form, 9503, "TITLE").setContentString("News", false);
    add<Scan>(form, 9505, "PICTURE");
    ActionJobs::share(addButton(form, ActionType::Share, [](Record &record) {
        // The first name is replaced by the widget's text, the quoted text is taken as it is, and
        // PICTURE gives the image of the widget. The empty places add nothing to what is shared.
        record.typeTexts = {"TITLE", "\"Look\"", "PICTURE", "", "", ""};
    }));
    QCOMPARE(read(deviceFile("calls.txt")), "share [\"News\",\"Look\",\"picture 2 x 1\"]\n");
}

void tst_ActionJobs::linkAndCamera()
{
    TestForm form;
    Input &input = add<Input>(form, 9503, "INPUT");
    Scan &scan = add<Scan>(form, 9505, "SCAN");
    Action &button = addButton(form, ActionType::InputLink, [](Record &record) { record.refName = "INPUT"; });
    ActionJobs::runInputLink(button);
    ActionJobs::openCamera(button); // an input has none
    // The same button now points to the other widget, which has a camera but no link. Of the two
    // calls for each widget one takes effect, so both counters end at 1.
    button.getAttrib()->setRefProperVar("SCAN");
    ActionJobs::runInputLink(button);
    ActionJobs::openCamera(button);
    QCOMPARE(input.links, 1);
    QCOMPARE(scan.pictures, 1);
}

void tst_ActionJobs::talkMessage()
{
    TestServer server;
    server.on("/talk", QJsonObject{{"template_id", 7}, {"template_msg", QJsonObject{{"a", 1}}}});
    QTemporaryDir app;
    QVERIFY(QDir(app.path()).mkpath("settings"));
    write(app.filePath("settings/widget.properties"),
          "talkKey = secret\ntalkBlankImage = http://a.b/blank.png\ntalkService = " + server.url("/talk").toUtf8());
    // The job reads its settings from the bundle folder, so the temporary one has to be set before
    // the job runs. The guard below puts the usual folder back even when a comparison fails and
    // leaves the test early.
    plat::Bundle::setFolder(app.path());
    const auto usual = qScopeGuard([] { plat::Bundle::setFolder({}); });

    TestForm form;
    write(deviceFile("opens.txt"), "kakaolink");
    // Korean letters, & and quotes have to survive both the JSON and the form encoding of the
    // request.
    add<Input>(form, 9503, "TEXT").setContentString("안녕 & \"hello\"", false);
    ActionJobs::sendTalkMessage(addButton(form, ActionType::TalkMessage, [](Record &record) {
        record.message = "TEXT";
        record.messageUrl = "http://a.b/c";
    }));
    const TestServer::Request request = server.last();
    QCOMPARE(request.header("Authorization"), "KakaoAK secret");
    const QJsonObject content =
        QJsonDocument::fromJson(request.value("template_object").toUtf8())["content"].toObject();
    QCOMPARE(content["description"].toString(), "안녕 & \"hello\"");
    // The button names no picture, so the blank one from the settings is sent.
    QCOMPARE(content["image_url"].toString(), "http://a.b/blank.png");
    QCOMPARE(content["link"]["mobile_web_url"].toString(), "http://a.b/c");
    // The address joins the key from the settings with the server's answer: the template number 7,
    // and {"a":1} as percent-encoded JSON.
    QCOMPARE(read(deviceFile("calls.txt")), "open kakaolink://send?linkver=4.0&appkey=secret&template_id=7&"
                                            "template_args=%7B%7D&template_json=%7B%22a%22:1%7D\n");
}

static const TestCase s_case = testCase<tst_ActionJobs>();
#include "tst_ActionJobs.moc"
