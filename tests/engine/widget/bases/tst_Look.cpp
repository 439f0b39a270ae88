#include "engine/widget/bases/Look.h"
#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/bases/ShapeText.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

class ShapeAttrib : public LookAttrib
{
    STORED_CLASS(ShapeAttrib, LookAttrib)
public:
    ShapeText *shapeText() override { return &text; }
    ShapeText text;
};

// A drawn widget with its own pen and brush, in a form that has one of each.
struct Shape : Look
{
    explicit Shape(GDIMgr &resources) : record(std::make_shared<ShapeAttrib>())
    {
        const auto pen = std::make_shared<ObjectPen>();
        pen->setWidth(2.75);
        const auto brush = std::make_shared<ObjectBrush>();
        brush->setBrushStyle(3);
        setAttrib(record);
        record->setGDIManager(&resources);
        record->setGDIKeyWithKind(Attrib::PenKind, record->getKeyFromPen(pen));
        record->setGDIKeyWithKind(Attrib::BrushKind, record->getKeyFromBrush(brush));
    }
    int read(ScriptResult (Look::*family)(int, const CVarArrayX &, VariantX &), int id)
    {
        VariantX value = -999;
        const ScriptResult result = (this->*family)(id, {}, value);
        return result == ScriptResult::Done ? value.toInt() : -int(result);
    }
    std::shared_ptr<ShapeAttrib> record;
};

} // namespace

// What scripts read and change on drawn widgets.
class tst_Look : public QObject
{
    Q_OBJECT

private slots:
    void text();
    void brush();
    void pen();
};

void tst_Look::text()
{
    GDIMgr resources;
    Shape shape(resources);
    QCOMPARE(shape.set_RectProperty(203, {}, QString("Hello")), ScriptResult::Done);
    QCOMPARE(shape.getContentString(false), "Hello");
    for (int alignment : {1187, 1144, 1188, 1189}) // the last one is unknown
        QCOMPARE(shape.set_RectProperty(431, {}, alignment), ScriptResult::Done);
    QCOMPARE(shape.read(&Look::get_RectProperty, 431), 1188);
    shape.set_RectProperty(323, {}, 1145);
    QCOMPARE(shape.record->text.alignment, 2);
    QCOMPARE(shape.read(&Look::get_RectProperty, 323), 1145);
    shape.set_RectProperty(323, {}, INT_MIN); // no script may stop the program
    QCOMPARE(shape.read(&Look::get_RectProperty, 323), INT_MIN);
    QCOMPARE(shape.read(&Look::get_RectProperty, 426), -int(ScriptResult::NotServed));
}

void tst_Look::brush()
{
    GDIMgr resources;
    Shape shape(resources);
    QVERIFY(!shape.record->getBrushFill());
    QCOMPARE(shape.set_RectProperty(263, {}, 0x102030), ScriptResult::Done);
    QCOMPARE(shape.read(&Look::get_RectProperty, 263), 0x102030);
    QVERIFY(shape.record->getBrushFill());
    QCOMPARE(resources.getBrush(shape.record->getBrushKey())->getHatchStyle(), 3);
}

void tst_Look::pen()
{
    GDIMgr resources;
    Shape shape(resources);
    QCOMPARE(shape.read(&Look::get_LineProperty, 429), 2);
    const int before = shape.record->getPenKey();
    QCOMPARE(shape.set_LineProperty(428, {}, 1183), ScriptResult::Done);
    QCOMPARE(shape.set_LineProperty(426, {}, 0x102030), ScriptResult::Done);
    QCOMPARE(shape.read(&Look::get_LineProperty, 426), 0x102030);
    QCOMPARE(shape.read(&Look::get_LineProperty, 428), 1183);
    QCOMPARE(shape.read(&Look::get_LineProperty, 429), 2);   // the width stays
    QCOMPARE(resources.getPen(before)->getColor(), Color()); // other widgets have that one too
    shape.set_LineProperty(428, {}, INT_MIN);
    QCOMPARE(shape.read(&Look::get_LineProperty, 428), INT_MIN);

    shape.record->setGDIKeyWithKind(Attrib::PenKind, -1);
    QCOMPARE(shape.read(&Look::get_LineProperty, 426), -999);
    QCOMPARE(shape.read(&Look::get_LineProperty, 1), -999);
    QCOMPARE(shape.set_LineProperty(427, {}, true), ScriptResult::Done);
    QVERIFY(shape.record->getPenFill());
}

static const TestCase s_case = testCase<tst_Look>();
#include "tst_Look.moc"
