#include "engine/document/menu/QorMenuDoc.h"
#include "samples/writer/Menu.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_QorMenuDoc : public QObject
{
    Q_OBJECT

private slots:
    void reading_data();
    void reading();
    void badFiles_data();
    void badFiles();
};

namespace {

QString write(const QByteArray &bytes)
{
    QFile file(plat::Device::temporary() + "/menu.QMU");
    if (!file.open(QIODevice::WriteOnly))
        return {};
    file.write(bytes);
    return file.fileName();
}

// The titles and forms of a menu, groups in brackets.
QString outline(const MenuItemX &item)
{
    QString text = item.getTitle() + ':' + item.filePath();
    if (!item.hasChildNode())
        return text;
    QStringList items;
    for (const auto &child : item.childList())
        items << outline(*child);
    return text + '(' + items.join(' ') + ')';
}

sample::Menu menu()
{
    sample::Menu menu;
    menu.root.title = "Root";
    menu.root.items = {{.title = "Sales", .items = {{"Orders", "orders.QPM"}, {"Bills", "bills.QPM"}}},
                       {.title = "Stock", .form = "stock.QPM", .imagePath = "stock.png"}};
    return menu;
}

} // namespace

void tst_QorMenuDoc::reading_data()
{
    QTest::addColumn<int>("version");
    QTest::newRow("without pictures") << 100;
    QTest::newRow("with pictures") << 101;
}

void tst_QorMenuDoc::reading()
{
    QFETCH(int, version);
    const plat::Bench bench;
    sample::Menu written = menu();
    written.versions["__CMenuItemX"] = version;
    QorMenuDoc document;
    QVERIFY(document.open(write(written.file())));
    QCOMPARE(outline(*document.getRootOfNode()), "Root:(Sales:(Orders:orders.QPM Bills:bills.QPM) Stock:stock.QPM)");
}

void tst_QorMenuDoc::badFiles_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<bool>("opens");
    QTest::newRow("empty") << QByteArray() << false;
    const QByteArray whole = menu().file();
    QTest::newRow("half of it") << whole.left(whole.size() / 2) << true;
    QTest::newRow("a group without end") << whole.left(whole.indexOf("Orders")) + QByteArray(5000, '\1') << true;
    const QByteArray group =
        QByteArray(30, '\0') + QByteArray("\0\0\0\x7F", 4); // with more entries than bytes are left
    QTest::newRow("groups in groups, all too large")
        << whole.left(whole.indexOf("Root") - 2) + group.repeated(200) + QByteArray(20000, '\0') << true;
}

void tst_QorMenuDoc::badFiles()
{
    QFETCH(QByteArray, bytes);
    QFETCH(bool, opens);
    const plat::Bench bench;
    QorMenuDoc document;
    QCOMPARE(document.open(write(bytes)), opens);
    QCOMPARE(document.getRootOfNode() != nullptr, opens);
}

static const TestCase s_case = testCase<tst_QorMenuDoc>();

#include "tst_QorMenuDoc.moc"
