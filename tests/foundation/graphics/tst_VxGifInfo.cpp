/*
 * Checks how animated pictures are split into frames and delays. Sample files are written in
 * memory with chosen delays and colours, then read through VxGifInfo. The test for the format and
 * the decoding are separate steps, and data may pass the first and fail the second.
 */
#include "foundation/graphics/VxGifInfo.h"
#include "platform/drawing/Drawing.h"
#include "samples/writer/Gif.h"
#include "support/TestCase.h"

#include <QTest>

// Frames and delays of animated pictures.
class tst_VxGifInfo : public QObject
{
    Q_OBJECT

private slots:
    void delays_data();
    void delays();
    void framesInOrder();
};

void tst_VxGifInfo::delays_data()
{
    QTest::addColumn<QByteArray>("data");
    QTest::addColumn<bool>("isGif");
    QTest::addColumn<QList<int>>("delays"); // none: no picture
    QTest::newRow("as in the file, but 1 for 0") << sample::gif({7, 0, 29, 300}) << true << QList<int>{7, 1, 29, 300};
    QTest::newRow("another format is one frame")
        << plat::png(plat::decoded(sample::gif({5}))) << false << QList<int>{1};
    QTest::newRow("three letters pass the test, but are no picture") << QByteArray("GIF") << true << QList<int>();
    QTest::newRow("two letters") << QByteArray("GI") << false << QList<int>();
}

void tst_VxGifInfo::delays()
{
    QFETCH(QByteArray, data);
    QFETCH(QList<int>, delays);
    QTEST(VxGifInfo::isGIFImageWithGIFData(data), "isGif");
    const auto info = VxGifInfo::animatedImageInfoWithAnimatedGIFData(data);
    // Data that holds no picture gives no value at all, rather than an empty list of frames.
    QCOMPARE(info.has_value(), !delays.isEmpty());
    if (!info)
        return;
    QCOMPARE(info->delayTimes, delays);
    QCOMPARE(info->image.images.size(), delays.size());
    // The duration is 1 whatever the delays add up to. The true times stand in delayTimes.
    QCOMPARE(info->image.duration, 1.0);
}

void tst_VxGifInfo::framesInOrder()
{
    // A stripe that moves over a clear ground.
    const auto colour = [](int frame, int x, int y) { return x / 10 == frame ? qRgb(y, frame, 200) : 0; };
    const auto info = VxGifInfo::animatedImageInfoWithAnimatedGIFData(sample::gif({5, 5, 5}, {30, 20}, colour));
    QVERIFY(info && info->image.images.size() == 3);
    for (int frame = 0; frame < 3; ++frame) {
        const QImage &image = info->image.images[frame];
        // The last column and row of the frame's own stripe. Its colour holds the frame number, so
        // swapped frames fail.
        QCOMPARE(image.pixel(frame * 10 + 9, 19), qRgb(19, frame, 200));
        // Looks where the stripe of the frame before was, for frame 0 that of the last one. It
        // must be clear, so no frame may leave its stripe behind in the next.
        QCOMPARE(qAlpha(image.pixel((frame + 2) % 3 * 10, 19)), 0);
    }
}

static const TestCase s_case = testCase<tst_VxGifInfo>();

#include "tst_VxGifInfo.moc"
