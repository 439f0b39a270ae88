/*
 * Draws small OpenGL scenes through plat::glPicture() and checks single pixels of the image it
 * returns. The drawing commands go in as a lambda, and square() paints the shapes. The tests cover
 * perspective and depth, state left behind by an earlier picture, and sizes that give no image.
 */
#include "platform/drawing/GlPicture.h"
#include "support/TestCase.h"

#include <QTest>

#include <GL/glu.h>

class tst_GlPicture : public QObject
{
    Q_OBJECT

private slots:
    void picture();
    void eachBeginsAnew();
    void sizes();

private:
    static void square(double left, double bottom, double depth, const QColor &colour)
    {
        glColor4f(colour.redF(), colour.greenF(), colour.blueF(), 1);
        glBegin(GL_QUADS);
        for (const QPointF corner : {QPointF(0, 0), {1, 0}, {1, 1}, {0, 1}})
            glVertex3d(left + corner.x(), bottom + corner.y(), depth);
        glEnd();
    }
};

void tst_GlPicture::picture()
{
    const QImage image = plat::glPicture({200, 100}, [] {
        glMatrixMode(GL_PROJECTION);
        glFrustum(-2, 2, -1, 1, 1, 20);
        glMatrixMode(GL_MODELVIEW);
        gluLookAt(0, 0, 1, 0, 0, 0, 0, 1, 0);
        glEnable(GL_DEPTH_TEST);
        // Seen from z = 1, so at distance 1.5, this fills about x 33 to 67 and y 17 to 50 of the
        // 200 by 100 pixels.
        square(-2, 0, -0.5, Qt::red);
        square(-2, 0, -1, Qt::blue); // behind it, drawn later
    });
    QCOMPARE(image.size(), QSize(200, 100));
    QCOMPARE(image.pixelColor(50, 30), QColor(Qt::red));
    // An image returned upside down would be red here.
    QCOMPARE(image.pixelColor(50, 70), QColor(Qt::transparent));
    QCOMPARE(image.pixelColor(150, 30), QColor(Qt::transparent));
}

void tst_GlPicture::eachBeginsAnew()
{
    plat::glPicture({10, 10}, [] {
        glTranslated(5, 5, 0);
        glEnable(GL_CULL_FACE);
        glCullFace(GL_FRONT_AND_BACK);
        glClearColor(1, 0, 0, 1);
    });
    // With no matrix set, the square covers the upper right quarter, x 10 to 19 and y 0 to 9. The
    // translation, the culling or the red background of the picture before would break the checks
    // below.
    const QImage image = plat::glPicture({20, 20}, [] { square(0, 0, 0, Qt::green); });
    QCOMPARE(image.pixelColor(15, 5), QColor(Qt::green));
    QCOMPARE(image.pixelColor(5, 15), QColor(Qt::transparent));
}

void tst_GlPicture::sizes()
{
    int draws = 0;
    const auto draw = [&] { ++draws; };
    QVERIFY(plat::glPicture({0, 10}, draw).isNull());
    QVERIFY(plat::glPicture({100'000, 10}, draw).isNull());
    QCOMPARE(draws, 0);
}

static const TestCase s_case = testCase<tst_GlPicture>();

#include "tst_GlPicture.moc"
