/*
 * Paints an outline into a transparent image and tells from the alpha along its top edge whether
 * there is a line and whether it has gaps. The data rows vary the pen's dash style and the
 * record's pen switch.
 */
#include "engine/widget/EBookOutlineView.h"
#include "engine/widget/bases/DecorAttrib.h"
#include "foundation/graphics/GDIMgr.h"
#include "support/TestCase.h"

#include <QPainter>
#include <QTest>

class tst_EBookOutlineView : public QObject
{
    Q_OBJECT

private slots:
    void outline_data();
    void outline();
};

void tst_EBookOutlineView::outline_data()
{
    QTest::addColumn<int>("dashStyle"); // -1: no pen
    QTest::addColumn<bool>("penFill");
    QTest::addColumn<bool>("hasLine");
    QTest::addColumn<bool>("hasGaps");
    QTest::newRow("solid") << 0 << true << true << false;
    QTest::newRow("dashed") << 1 << true << true << true;
    QTest::newRow("switched off") << 0 << false << false << true;
    QTest::newRow("without a pen") << -1 << true << false << true;
}

void tst_EBookOutlineView::outline()
{
    QFETCH(int, dashStyle);
    QFETCH(bool, penFill);
    GDIMgr resources;
    const auto pen = std::make_shared<ObjectPen>();
    pen->setColor(Color(int(0xFF000000)));
    pen->setWidth(4);
    pen->setDashStyle(dashStyle);
    const auto record = std::make_shared<DecorAttrib>();
    record->setGDIManager(&resources);
    // A key of -1 leaves the record without a pen, whatever the pen object holds.
    record->setGDIKeyWithKind(Attrib::PenKind, dashStyle < 0 ? -1 : record->getKeyFromPen(pen));
    record->setPenFill(penFill);

    QImage image(100, 40, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    EBookOutlineView(record, {30, 20, 100, 40}).paint(painter);
    painter.end();
    int painted = 0;
    // Looks at 80 columns, 10 to 89, away from the corners, in a row inside the 4 wide line. All
    // 80 painted means no gaps; 0 painted means no line and also counts as gaps.
    for (int x = 10; x < 90; ++x)
        painted += qAlpha(image.pixel(x, 1)) > 0;
    QTEST(painted > 0, "hasLine");
    QTEST(painted < 80, "hasGaps");
    QCOMPARE(qAlpha(image.pixel(50, 20)), 0);
}

static const TestCase s_case = testCase<tst_EBookOutlineView>();
#include "tst_EBookOutlineView.moc"
