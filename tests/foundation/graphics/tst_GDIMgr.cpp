/*
 * Checks the tables that give pens, brushes and images their keys, and the loading of images. The
 * pen test writes an archive, reads it back into a GDIMgr and then adds new pens. The image tests
 * build objects with image(), either with bytes or with an address that a local test server
 * answers.
 */
#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/GDIMgr.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

// The keys under which a form keeps its pens and images, and where images get their bytes.
class tst_GDIMgr : public QObject
{
    Q_OBJECT

private slots:
    void newPensFillTheGaps();
    void equalImagesShareAKey();
    void imageFromWeb();
};

namespace {

QByteArray picture(Qt::GlobalColor colour)
{
    QImage image(2, 2, QImage::Format_RGB32);
    image.fill(colour);
    return plat::png(image);
}

std::shared_ptr<ObjectImage> image(const QString &path, const QByteArray &bytes = {})
{
    const auto object = std::make_shared<ObjectImage>();
    // This is the caller's reference. getKeyFromImage gives it up when the table already holds an
    // equal image.
    object->addRef();
    object->setImagePath(path);
    object->setImageData(bytes);
    return object;
}

} // namespace

void tst_GDIMgr::newPensFillTheGaps()
{
    CArchiveX file;
    file.setStored(true);
    // The number of objects comes first, then for each one its key, its kind and its fields. The
    // reader depends on this order.
    file.addInt(3);
    for (const int key : {0, 1, 3}) {
        file.addObject(key);
        file.addShort(116); // a pen: colour, dashes, width
        for (const int field : {key, 0, 0})
            file.addInt(field);
    }
    GDIMgr tables;
    CArchiveX archive(file.getWriteBuffer());
    tables.serializeGDI(archive);
    QCOMPARE(tables.getPen(3)->getColor().toArgb(), 3);
    // The file says 0, and the pen reads it as a width of 1.
    QCOMPARE(tables.getPen(3)->getWidth(), 1.0F);
    QVERIFY(!tables.getPen(-1) && !tables.getBrush(0));

    // Keys 0, 1 and 3 are taken, so the gap at 2 is filled before 4 is added. Brushes count on
    // their own, from 0.
    QCOMPARE(tables.getKeyFromPen(std::make_shared<ObjectPen>()), 2);
    QCOMPARE(tables.getKeyFromPen(std::make_shared<ObjectPen>()), 4);
    QCOMPARE(tables.getKeyFromBrush(std::make_shared<ObjectBrush>()), 0);
}

void tst_GDIMgr::equalImagesShareAKey()
{
    GDIMgr tables;
    // Without a path an image gets no key, even if it has bytes.
    QCOMPARE(tables.getKeyFromImage(image("", picture(Qt::red))), -1);
    QCOMPARE(tables.getKeyFromImage(image("a.png", picture(Qt::red))), 0);
    // Images are equal only if path and bytes both agree: here the bytes differ, in the next line
    // the path.
    QCOMPARE(tables.getKeyFromImage(image("a.png", picture(Qt::blue))), 1);
    QCOMPARE(tables.getKeyFromImage(image("b.png", picture(Qt::blue))), 2);
    const auto again = image("a.png", picture(Qt::blue));
    QCOMPARE(tables.getKeyFromImage(again), 1);
    QCOMPARE(again->refCnt(), 0);
}

void tst_GDIMgr::imageFromWeb()
{
    const plat::Bench bench;
    TestServer server;
    server.on("/a.png", TestServer::Reply(picture(Qt::red)));
    const auto found = image(server.url("/a.png")), missing = image(server.url("/b.png"));
    found->initObjectGDI();
    missing->initObjectGDI();
    QCOMPARE(found->getImage().pixelColor(0, 0), QColor(Qt::red));
    QVERIFY(missing->imageData().isNull()); // not the error page
}

static const TestCase s_case = testCase<tst_GDIMgr>();

#include "tst_GDIMgr.moc"
