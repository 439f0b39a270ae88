/*
 * Tests the size that a turned picture may take in its cell, and the image that comes out of fit,
 * style and flip. The first is checked by rounded sizes alone; for the second an image goes
 * through setImageEffect, and its size and single pixels are compared. Sizes and points are in
 * logical units.
 */
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/ebook/picture/EBookImageInfo.h"
#include "widgets/ebook/picture/PictureEffects.h"

#include <QPainter>
#include <QTest>

class tst_PictureEffects : public QObject
{
    Q_OBJECT

private slots:
    void holder_data();
    void holder();
    void effects_data();
    void effects();
    void hugeCellGetsCoarse();
};

void tst_PictureEffects::holder_data()
{
    QTest::addColumn<QSize>("area");
    QTest::addColumn<int>("degrees");
    QTest::addColumn<QSize>("size");
    QTest::newRow("upright fills the area") << QSize(200, 100) << 0 << QSize(200, 100);
    // Turned by 30 degrees, 57.7 by 100 is 57.7 * 0.866 + 100 * 0.5 = 100 wide, just the width of
    // the area.
    QTest::newRow("beyond the diagonal") << QSize(100, 200) << 30 << QSize(58, 100);
    QTest::newRow("the same lying") << QSize(200, 100) << 30 << QSize(100, 58);
    // The holder now lies although the area stands, and keeps the area's proportion of 2 to 1:
    // 107.2 * 0.5 + 53.6 * 0.866 = 100.
    QTest::newRow("past 45 the sides change") << QSize(100, 200) << 60 << QSize(107, 54);
    QTest::newRow("a quarter turn") << QSize(100, 200) << 270 << QSize(200, 100);
    QTest::newRow("past 45 in the second quarter") << QSize(100, 200) << 150 << QSize(54, 107);
    QTest::newRow("texts take all the room") << QSize(100, -20) << 0 << QSize(0, 0);
}

void tst_PictureEffects::holder()
{
    QFETCH(QSize, area);
    QFETCH(int, degrees);
    QTEST(PictureEffects::holderSize(area, degrees).toSize(), "size");
}

// The picture is twice as wide as high: red on the left, blue on the right. Its cell is 100 by 100.
void tst_PictureEffects::effects_data()
{
    QTest::addColumn<int>("fit");
    QTest::addColumn<int>("style");
    QTest::addColumn<int>("flip");
    QTest::addColumn<QSize>("size");
    QTest::addColumn<QPoint>("point");
    QTest::addColumn<QColor>("colour");
    const QColor red(Qt::red), blue(Qt::blue);
    QTest::newRow("0 shows it whole") << 0 << 0 << 0 << QSize(100, 50) << QPoint(90, 40) << blue;
    QTest::newRow("stretched") << 1 << 0 << 0 << QSize(100, 100) << QPoint(90, 90) << blue;
    // The 400 by 200 picture is brought to the height of 100 and so becomes 200 wide. The left 100
    // are kept, which are all red, so even the right edge shows no blue.
    QTest::newRow("cut keeps the left") << 3 << 0 << 0 << QSize(100, 100) << QPoint(90, 90) << red;
    QTest::newRow("natural takes the height") << 4 << 0 << 0 << QSize(200, 100) << QPoint(190, 90) << blue;
    // An unknown fit gives a null image even when a style and a flip are set.
    QTest::newRow("an unknown fit") << 5 << 1 << 1 << QSize(0, 0) << QPoint() << QColor();
    // The shadow adds 10 to each side length, and the picture itself stays in the upper left
    // corner.
    QTest::newRow("shadow") << 1 << 1 << 0 << QSize(110, 110) << QPoint(1, 1) << red;
    QTest::newRow("frame") << 1 << 3 << 0 << QSize(100, 100) << QPoint(8, 50) << QColor(127, 127, 127);
    QTest::newRow("mirrored") << 1 << 0 << 1 << QSize(100, 100) << QPoint(10, 50) << blue;
}

void tst_PictureEffects::effects()
{
    QFETCH(int, fit);
    QFETCH(int, style);
    QFETCH(int, flip);
    QFETCH(QPoint, point);
    const plat::Bench bench;
    QImage picture(400, 200, QImage::Format_RGB32);
    picture.fill(Qt::red);
    // The painter is a temporary and ends with this statement, so the image is free to be read
    // afterwards.
    QPainter(&picture).fillRect(200, 0, 200, 200, Qt::blue);
    const EBookImageInfo info{.nImageStretch = fit, .nImageFlip = flip, .nImageStyle = style};
    const QImage shown = PictureEffects::setImageEffect({picture}, info, {100, 100}).first();
    QTEST(shown.deviceIndependentSize().toSize(), "size");
    // A null image has no pixel to ask for; its size of 0 by 0 has been compared already.
    if (!shown.isNull())
        QTEST(shown.pixelColor(point * shown.devicePixelRatio()), "colour");
}

void tst_PictureEffects::hugeCellGetsCoarse()
{
    const plat::Bench bench;
    QImage picture(4, 4, QImage::Format_RGB32);
    picture.fill(Qt::red);
    // At full size the cell would need 2e9 * 1e7 pixels, which no image can hold. The result has
    // to be made smaller, and the limit covers the shadow too.
    const EBookImageInfo info{.nImageStretch = EBookImageInfo::Stretched, .nImageStyle = EBookImageInfo::Shadow};
    const QImage shown = PictureEffects::setImageEffect({picture}, info, {2e9, 1e7}).first();
    QVERIFY(!shown.isNull());
    QVERIFY(shown.width() <= 4096);
}

static const TestCase s_case = testCase<tst_PictureEffects>();
#include "tst_PictureEffects.moc"
