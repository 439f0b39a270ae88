/*
 * Tests a widget that sends a picture to an annotation service and puts the answer into another
 * field. results() feeds bare answers to the parser. The other tests build a form with
 * readerForm(), supply a picture, start the widget by a tap or a numbered method, and compare what
 * reached the local server with the text in "OUT" or the page that was opened. init() runs before
 * each test and data row, because they share the server and the Bundle property.
 */
#include "DeviceForm.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PictureFields.h"
#include "support/TestOpener.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/device/annotation/ImageAnnotation.h"
#include "widgets/input/InputClasses.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/picture/field/Scan.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRandomGenerator>

namespace {

using Record = sample::VerbalITTAttrib;
const QString annotate = "/v1/images:annotate";

// The meaning of input depends on inputMethod: in sources_data() it is empty for 0, the name of a
// widget for 1, an address for 2 and a file name for 3. "PHOTO" is there as a widget that can hold
// a picture.
sample::Form readerForm(int inputMethod, const QString &input, int outputMethod = Record::Text)
{
    sample::Form form;
    Record &reader = form.add<sample::VerbalITT>("IT", {20, 100, 80, 80}).attrib;
    // The ampersand would end the key early in a query string, so request() expects it as %26.
    reader.apiKey = "k-1&_";
    reader.inputMethod = inputMethod;
    reader.outputMethod = outputMethod;
    reader.input = input;
    reader.output = "OUT";
    form.add<sample::Input>("OUT", {20, 300, 200, 60});
    form.add<sample::Scan>("PHOTO", {20, 400, 80, 80});
    return form;
}

QImage noise(int width, int height)
{
    QImage image(width, height, QImage::Format_ARGB32);
    // The fixed seed gives the same pixels for the same size. An ARGB32 row has four bytes per
    // pixel and no padding, so width * height values fill the image exactly.
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32 *>(image.bits()), width * height);
    return image;
}

} // namespace

class tst_VerbalITT : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerDeviceClasses();
        registerPictureClasses();
    }
    void init()
    {
        plat::Bundle::setProperty("device.annotationService", m_server.url("/"));
        m_server.forget();
    }
    void results_data();
    void results();
    void sources_data();
    void sources();
    void request();
    void deadServiceIsTold();
    void opensAPage();

private:
    TestServer m_server;
};

void tst_VerbalITT::results_data()
{
    QTest::addColumn<QString>("type");
    QTest::addColumn<QString>("response");
    QTest::addColumn<QString>("result");
    // Begins in the middle of a key: the rows put "text" or "label" in front to get
    // "textAnnotations" or "labelAnnotations". In the raw string \n stays a JSON escape, which the
    // parser turns into a line break.
    const QString words = R"(Annotations": [{"description": "a\nb"}, {"description": "cd"}, {"description": "e"}])";
    // The first description is left out and the others are joined without a gap: "cd" and "e" give
    // "cde".
    QTest::newRow("text without the whole") << "TEXT"
                                            << "\"text" + words << "cde";
    // Here the first one counts too, and its line break turns into a space: "a b", "cd", "e".
    QTest::newRow("labels, all of them") << "LABEL"
                                         << "\"label" + words << "a bcde";
    QTest::newRow("another kind") << "LOGO"
                                  << "\"label" + words << "검색 결과를 찾을 수 없습니다.";
    QTest::newRow("no face") << "FACE"
                             << R"("faceAnnotations": [])"
                             << "표정변화가 없습니다.";
    QTest::newRow("very likely ends a face")
        << "FACE"
        << R"("faceAnnotations": [{"joyLikelihood": "VERY_LIKELY", "sorrowLikelihood": "VERY_LIKELY"}])"
        << "즐거움";
    // LIKELY in the first face outranks POSSIBLE in the second, so a later face does not replace a
    // stronger one.
    QTest::newRow("the likeliest of all faces")
        << "FACE"
        << R"("faceAnnotations": [{"sorrowLikelihood": "LIKELY"}, {"joyLikelihood": "POSSIBLE"}])"
        << "슬픔";
    QTest::newRow("a calm face") << "FACE"
                                 << R"("faceAnnotations": [{"angerLikelihood": "VERY_UNLIKELY"}])"
                                 << "표정변화가 없습니다.";
    QTest::newRow("the last page") << "WEB"
                                   << R"("webDetection": {"pagesWithMatchingImages": [{"url": "a"}, {"url": "b"}]})"
                                   << "b";
    QTest::newRow("no page") << "WEB"
                             << ""
                             << "";
}

void tst_VerbalITT::results()
{
    QFETCH(QString, type);
    QFETCH(QString, response);
    QFETCH(QString, result);
    // The fragment becomes the inside of the one response object; an empty fragment still gives
    // valid JSON, {"responses": [{}]}.
    QCOMPARE(ImageAnnotation::analyzeResults(R"({"responses": [{)" + response.toUtf8() + "}]}", type + "_DETECTION"),
             result);
}

void tst_VerbalITT::sources_data()
{
    QTest::addColumn<int>("method");
    QTest::addColumn<QString>("input");
    QTest::addColumn<bool>("isSent");
    QTest::newRow("camera") << 0 << "" << true;
    QTest::newRow("a widget without a picture") << 1 << "OUT" << false;
    QTest::newRow("a widget with a picture") << 1 << "PHOTO" << true;
    QTest::newRow("address") << 2 << m_server.url("/plate") << true;
    // The body is a real picture, so the status 404 alone has to stop it.
    QTest::newRow("an error page") << 2 << m_server.url("/error") << false;
    QTest::newRow("file") << 3 << "a plate.png" << true;
    // sources() creates this file too, so it is not sent although it exists.
    QTest::newRow("a file outside the app") << 3 << "../../../secret.png" << false;
}

void tst_VerbalITT::sources()
{
    QFETCH(int, method);
    QFETCH(QString, input);
    QFETCH(bool, isSent);
    const QByteArray picture = plat::png(noise(4, 4));
    m_server.on("/plate", TestServer::Reply(picture));
    m_server.on("/error", TestServer::Reply::failure(404, picture));
    // The service refuses each request, which makes sending visible: "OUT" gets the code and
    // message of this body if a picture was sent and stays empty if not.
    m_server.on(annotate, TestServer::Reply::failure(403, R"({"error": {"code": 403, "message": "Forbidden"}})"));
    DeviceForm form(readerForm(method, input));
    feedDevice("pictures/1.png", picture);
    form.find<Scan>("PHOTO")->setImageData(picture);
    QVERIFY(FileLib::makeFile(form.folder() + "/a plate.png", picture));
    QVERIFY(FileLib::makeFile(form.folder() + "/../../../secret.png", picture));
    bool hasEnded = false;
    form.it().setAtomExecuteAnimation([&] { hasEnded = true; });
    form.tap();
    form.bench.step(1);
    QCOMPARE(m_server.requests(annotate).size(), int(isSent));
    QCOMPARE(form.text("OUT"), isSent ? "Error code 403: Forbidden" : "");
    QVERIFY(hasEnded);
}

void tst_VerbalITT::request()
{
    DeviceForm form(readerForm(Record::File, "large.png"));
    QVERIFY(FileLib::makeFile(form.folder() + "/large.png", plat::png(noise(1600, 400))));
    // Method 2024 chooses what to look for, by a Korean name here and by the service's own name in
    // opensAPage(); method 2033 then starts the job.
    form.run(2024, {QString("로고")});
    form.run(2033);
    QCOMPARE(m_server.last().address, "/v1/images:annotate?key=k-1%26_");
    const QJsonValue asked = QJsonDocument::fromJson(m_server.last().body)["requests"][0];
    QCOMPARE(asked["features"][0]["type"].toString(), "LOGO_DETECTION");
    // The picture of 1600 by 400 arrives at half its size, with its proportions kept.
    QCOMPARE(plat::decoded(QByteArray::fromBase64(asked["image"]["content"].toString().toLatin1())).size(),
             QSize(800, 200));
}

void tst_VerbalITT::deadServiceIsTold()
{
    plat::Bundle::setProperty("device.annotationService", "");
    DeviceForm form(readerForm(Record::File, "plate.png"));
    QVERIFY(FileLib::makeFile(form.folder() + "/plate.png", plat::png(noise(4, 4))));
    const auto isTold = [&form] {
        return labelIn(&form.bench.screen(), plat::Bundle::text("Picture service not reached"));
    };
    // Started by a method, the failure shows as the text for no result in "OUT"; the label is
    // expected after the tap further down.
    form.run(2033);
    QCOMPARE(form.text("OUT"), "검색 결과를 찾을 수 없습니다.");
    QVERIFY(!isTold()); // nobody has tapped
    form.tap();
    QVERIFY(isTold());
}

void tst_VerbalITT::opensAPage()
{
    DeviceForm form(readerForm(Record::File, "plate.png", Record::Page));
    QVERIFY(FileLib::makeFile(form.folder() + "/plate.png", plat::png(noise(4, 4))));
    const TestOpener opener;
    form.run(2024, {QString("WEB_DETECTION")});
    // The http address is not opened and the https one is, so the opener ends with a single entry.
    for (const QString address : {"http://a.example", "https://b.example"}) {
        m_server.on(annotate,
                    R"({"responses": [{"webDetection": {"pagesWithMatchingImages": [{"url": ")" + address + "\"}]}}]}");
        form.run(2033);
    }
    QCOMPARE(opener.addresses, QStringList{"https://b.example"});
}

static const TestCase s_case = testCase<tst_VerbalITT>();
#include "tst_VerbalITT.moc"
