#include "platform/drawing/Codes.h"
#include "support/TestCase.h"

#include <QPainter>
#include <QTest>

class tst_Codes : public QObject
{
    Q_OBJECT

private slots:
    void writtenAndRead_data();
    void writtenAndRead();
    void margin();
    void unfitTexts();
    void onlyWantedKinds();
    void inAPhoto();
};

void tst_Codes::writtenAndRead_data()
{
    QTest::addColumn<QString>("kind");
    QTest::addColumn<QString>("text");
    QTest::newRow("Korean") << "QRCode"
                            << "안녕하세요, veltra 1호";
    QTest::newRow("letters as a line code") << "Code128"
                                            << "Ab-12";
    QTest::newRow("goods") << "EAN-13"
                           << "4006381333931";
    QTest::newRow("parcels") << "ITF"
                             << "15400141288763";
    QTest::newRow("stacked lines") << "PDF417"
                                   << "veltra";
}

void tst_Codes::writtenAndRead()
{
    QFETCH(QString, kind);
    QFETCH(QString, text);
    const QImage image = plat::codeImage(text, kind, {300, 200});
    QCOMPARE(image.size(), QSize(300, 200));
    QCOMPARE(plat::readCode(image), text);
    QCOMPARE(plat::readCode(image, {kind}), text);
    QCOMPARE(plat::readCode(plat::codeImage(text, kind, {1, 40})), text); // as large as it needs
}

// Scanners need white space of four dots around a code.
void tst_Codes::margin()
{
    const QImage image = plat::codeImage("veltra", "QRCode", {290, 290}); // 21 dots and the margin
    QCOMPARE(image.pixelColor(39, 39), QColor(Qt::white));
    QCOMPARE(image.pixelColor(41, 41), QColor(Qt::black));
}

void tst_Codes::unfitTexts()
{
    QVERIFY(plat::codeImage("", "QRCode", {100, 100}).isNull());
    QVERIFY(plat::codeImage("한글", "Code128", {100, 100}).isNull());
    QVERIFY(plat::codeImage("4006381333932", "EAN-13", {100, 100}).isNull()); // a wrong check digit
    QVERIFY(plat::codeImage("a", "no such kind", {100, 100}).isNull());
    QCOMPARE(plat::readCode({}), "");
}

void tst_Codes::onlyWantedKinds()
{
    const QImage image = plat::codeImage("Ab-12", "Code128", {300, 200});
    QCOMPARE(plat::readCode(image, {"QRCode", "EAN-13"}), "");
    QCOMPARE(plat::readCode(image, {"no such kind"}), "");
    QCOMPARE(plat::readCode(image, {"no such kind", "code-128"}), "Ab-12");
}

void tst_Codes::inAPhoto()
{
    QImage photo(1280, 720, QImage::Format_RGB32);
    photo.fill(QColor(190, 180, 150));
    QPainter painter(&photo);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.translate(800, 300);
    painter.rotate(25);
    painter.drawImage(QRectF(0, 0, 260, 250), plat::codeImage("veltra", "QRCode", {200, 200}));
    painter.end();
    QCOMPARE(plat::readCode(photo), "veltra");
}

static const TestCase s_case = testCase<tst_Codes>();

#include "tst_Codes.moc"
