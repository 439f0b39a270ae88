#include "support/TestCase.h"

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CMapPtrToPtr.h"
#include "foundation/containers/CMapStringToWordX.h"
#include "foundation/containers/CMapWordToStringX.h"

#include <QTest>

class tst_CMapX : public QObject
{
    Q_OBJECT

private slots:
    void keys();
    void order();
    void missingKeys();
    void copies();
    void objectKeys();
};

void tst_CMapX::keys()
{
    CMapX map;
    map.setAt(1, "number");
    map.setAt("1", "text");
    map.setAt(qint64(1), "the same number");
    QCOMPARE(map.getCount(), 2);
    QCOMPARE(map.lookup(1), QVariant("the same number"));
    QCOMPARE(map.lookup("1"), QVariant("text"));
    map.setAt(nullptr, 1);
    map.setAt(2, nullptr);
    QCOMPARE(map.getCount(), 2);
}

void tst_CMapX::order()
{
    CMapX map;
    for (const char *key : {"c", "a", "b", "a"})
        map.setAt(key, map.getCount());
    map.remove("c");
    map.remove("d");
    map.setAt("c", 9);
    QCOMPARE(map.getKeys(), QVariantList({"a", "b", "c"}));
    QCOMPARE(map.getValues(), QVariantList({3, 2, 9}));
}

void tst_CMapX::missingKeys()
{
    CMapStringToWordX versions;
    QCOMPARE(versions.lookup("A"), -1);
    QVERIFY(!versions.update("A", 1));
    versions.setAt("A", 0);
    QVERIFY(versions.update("A", 1));
    QCOMPARE(versions.lookup("A"), 1);
    QCOMPARE(CMapWordToStringX().lookup(1), QString(""));
}

void tst_CMapX::copies()
{
    CMapX map;
    map.setAt("a", 1);
    CMapX copy = map;
    map.removeAll();
    QCOMPARE(copy.lookup("a"), QVariant(1));
    copy.setAt("a", 2);
    QCOMPARE(copy.getValues(), QVariantList({2}));
}

void tst_CMapX::objectKeys()
{
    const auto first = std::make_shared<CObjectX>();
    const auto second = std::make_shared<CObjectX>();
    CMapPtrToPtr map;
    map.setAt(first, second);
    QCOMPARE(map.at<CObjectX>(first), second.get());
    QVERIFY(!map.containsKey(second));
}

static const TestCase s_case = testCase<tst_CMapX>();
#include "tst_CMapX.moc"
