#include "support/TestCase.h"

#include "foundation/archive/CObjectX.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/containers/CObArrayX.h"

#include <QTest>

namespace {

class Shape : public CObjectX
{
    STORED_CLASS(Shape, CObjectX)
public:
    virtual int corners() const = 0;
    bool uninitialize() override { return ++m_nEnds; }

    int m_nEnds = 0;
};

class Triangle : public Shape
{
    STORED_CLASS(Triangle, Shape)
public:
    int corners() const override { return 3; }
};

class Arrow : public Triangle
{
    STORED_CLASS(Arrow, Triangle)
};

} // namespace

class tst_StoredClass : public QObject
{
    Q_OBJECT

private slots:
    void classTests();
    void newObjectOfSameClass();
    void numbersOfClasses();
    void references();
};

void tst_StoredClass::classTests()
{
    const Arrow arrow;
    QVERIFY(isExactly<Arrow>(&arrow));
    QVERIFY(!isExactly<Triangle>(&arrow));
    QVERIFY(!isExactly<Arrow>(nullptr));
    QVERIFY(arrow.isKindOf(classOf<Shape>()));
    QVERIFY(!Triangle().isKindOf(classOf<Arrow>()));
    QVERIFY(!CObArrayX().isKindOf(classOf<CObArrayX>()));
    // The library made this object, and this program asks for its class.
    QVERIFY(isExactly<CObArray>(RuntimeClasses::getRuntimeClass(1)->create().get()));
}

void tst_StoredClass::newObjectOfSameClass()
{
    const auto arrow = std::make_shared<Arrow>();
    const Triangle &triangle = *arrow;
    const std::shared_ptr<Triangle> other = newOfSameClass(triangle);
    QVERIFY(isExactly<Arrow>(other.get()));
    QVERIFY(other.get() != arrow.get());
    QVERIFY(!classOf<Shape>().create);
}

void tst_StoredClass::numbersOfClasses()
{
    QCOMPARE(RuntimeClasses::getRuntimeClass(121)->name, "CArrayX");
    QCOMPARE(RuntimeClasses::getId(classOf<CArrayX>()), 121);
    QCOMPARE(RuntimeClasses::getId(classOf<Arrow>()), -1);
    for (const int id : {-1, 0, 2, 79, 750})
        QVERIFY(!RuntimeClasses::getRuntimeClass(id));
}

void tst_StoredClass::references()
{
    Triangle triangle;
    QCOMPARE(triangle.addRef(), qint64(0));
    QCOMPARE(triangle.addRef(), qint64(1));
    QCOMPARE(triangle.releaseRef(), qint64(2));
    QCOMPARE(triangle.m_nEnds, 0);
    QCOMPARE(triangle.releaseRef(), qint64(1));
    QCOMPARE(triangle.m_nEnds, 1);
    QCOMPARE(triangle.releaseRef(), qint64(0));
    QCOMPARE(triangle.refCnt(), qint64(-1));
    QCOMPARE(triangle.m_nEnds, 1);
}

static const TestCase s_case = testCase<tst_StoredClass>();
#include "tst_StoredClass.moc"
