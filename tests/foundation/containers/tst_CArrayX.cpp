#include "support/TestCase.h"

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CObList.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/containers/CUIntArray.h"

#include <QTest>

class tst_CArrayX : public QObject
{
    Q_OBJECT

private slots:
    void places();
    void equality();
    void objects();
    void list();
    void numbers();
    void sortedTexts();
};

void tst_CArrayX::places()
{
    CArrayX array;
    array.setAtGrow(7, 1);
    QCOMPARE(array.getCount(), 8);
    QVERIFY(!array.getAt(6).isValid());
    array.setSize(3);
    QCOMPARE(array.add(nullptr), 3);
    QCOMPARE(array.getCount(), 4);
    array.setAt(4, 1);
    array.setAtGrow(-1, 1);
    array.insertAt(5, 1);
    array.removeAt(4);
    array.remove(-1);
    QCOMPARE(array.getCount(), 4);
    array.insertAt(4, 2);
    QCOMPARE(array.getAt(4), QVariant(2));
    array.addRange(&array);
    array.addRange(nullptr);
    QCOMPARE(array.getCount(), 10);
    array.setSize(-1);
    QVERIFY(array.isEmpty());
}

void tst_CArrayX::equality()
{
    CArrayX array;
    array.add("1");
    array.add(1);
    array.add(true);
    QCOMPARE(array.indexOf(1), 1);
    QCOMPARE(array.indexOf("1"), 0);
    QCOMPARE(array.indexOf(1.0), 1);
    QCOMPARE(array.indexOf("2"), -1);
    QVERIFY(!array.contains(0));
}

void tst_CArrayX::objects()
{
    CArrayX array;
    const auto object = std::make_shared<CObjectX>();
    array.add(std::make_shared<CObjectX>());
    array.add(object);
    array.add(object.get()); // held as well
    array.add("text");
    QCOMPARE(object.use_count(), 3);
    QCOMPARE(array.indexOf(object.get()), 1);
    QCOMPARE(array.at<CObjectX>(1), object.get());
    QVERIFY(!array.at<CArrayX>(1));
    QVERIFY(!array.at<CObjectX>(4));
    QCOMPARE(array.all<CObjectX>().size(), size_t(3));
}

void tst_CArrayX::list()
{
    CObList list;
    QVERIFY(!list.getTail().isValid());
    list.removeTail();
    list.add(1);
    list.addTail(2);
    QCOMPARE(list.find(2), 1);
    QCOMPARE(list.find(3), -1);
    QCOMPARE(list.findIndex(5), 5);
    list.removeTail();
    QCOMPARE(list.getTail(), QVariant(1));
}

void tst_CArrayX::numbers()
{
    CUIntArray array;
    array.add("12 apples");
    array.add(nullptr);
    QCOMPARE(array.getAt(0), 12);
    QCOMPARE(array.getAt(1), 0);
    QCOMPARE(array.getAt(2), 0);
}

void tst_CArrayX::sortedTexts()
{
    CStringArray array({"b", "a", "B", "A", "가"});
    array.sort();
    const QStringList sorted = array.toStringList();
    QCOMPARE(sorted, QStringList({"A", "a", "B", "b", "가"}));
    CStringArray other({"A", "가", "B", "a", "b"});
    other.sort();
    QCOMPARE(other.toStringList(), sorted);
}

static const TestCase s_case = testCase<tst_CArrayX>();
#include "tst_CArrayX.moc"
