#include "engine/data/DBMaster.h"
#include "engine/data/DataSourceInfo.h"
#include "engine/widget/Action.h"
#include "foundation/SqliteLib.h"
#include "platform/Alert.h"
#include "samples/Files.h"
#include "samples/customers/Customers.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/Input.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

namespace {

enum Place { File, Json, Xml };

// The database of the sample shop, on this device or behind an app server.
class Shop
{
public:
    explicit Shop(Place place, int dbKind = DataSourceInfo::MsSql) : m_place(place), server(dbKind)
    {
        for (const QByteArray &sql : sample::readFile("customers/shop.sql").split('\n'))
            if (!sql.trimmed().isEmpty())
                run(QString::fromUtf8(sql));
    }
    void open(TestForm &form)
    {
        if (m_place != File) {
            server.serve(*form.appSetting, m_place == Json ? AppServer::Json : AppServer::Xml);
        } else {
            const auto source =
                std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
            source->setDbFullPath(path());
            form.appSetting->setDataSourceInfo(0, source);
        }
        form.document->initDbIndexToKeyArray();
        form.open();
    }
    void run(const QString &sql)
    {
        SqliteLib file;
        if (m_place != File)
            server.run(sql);
        else if (!file.open(path()) || !file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString value(const QString &sql)
    {
        SqliteLib file;
        return m_place != File ? server.value(sql) : file.open(path()) ? file.openScalar(sql) : QString();
    }

private:
    QString path() const { return m_folder.filePath("shop.db"); }

    Place m_place;
    QTemporaryDir m_folder;

public:
    AppServer server;
};

QString text(const TestForm &form, const QString &name)
{
    return form.document->getAtomByVaName(name)->getContentString(true);
}

void type(TestForm &form, const QString &name, const QString &value)
{
    auto *input = form.find<Input>(name);
    form.bench.step(1);
    form.bench.tap(input->VxTextView());
    plat::Screen::selectAll();
    form.bench.type(value.isEmpty() ? "\b" : value);
    input->resignAtom(nullptr);
    form.bench.step();
}

void tap(TestForm &form, const QString &button)
{
    form.bench.step(1);
    form.bench.tap(form.find<Action>(button)->getAtomView());
    form.bench.step(1);
}

QString alertText()
{
    return plat::shownAlert() ? plat::shownAlert()->text : QString();
}

} // namespace

// The record of a form, from the buttons to the database.
class tst_FormRecords : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void customers_data();
    void customers();
};

void tst_FormRecords::initTestCase()
{
    registerInputClasses();
    registerShapeClasses();
}

void tst_FormRecords::customers_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("dbKind");
    QTest::newRow("a file of this device") << int(File) << int(DataSourceInfo::Sqlite);
    QTest::newRow("a server that speaks JSON") << int(Json) << int(DataSourceInfo::MsSql);
    QTest::newRow("a server that speaks XML") << int(Xml) << int(DataSourceInfo::MsSql);
    QTest::newRow("MySQL, JSON") << int(Json) << int(DataSourceInfo::MySql);
    QTest::newRow("MySQL, XML") << int(Xml) << int(DataSourceInfo::MySql);
}

void tst_FormRecords::customers()
{
    QFETCH(int, place);
    QFETCH(int, dbKind);
    Shop shop(Place(place), dbKind);
    TestForm form(sample::customerForm());
    shop.open(form);

    // The last customer shows first. Then the form walks.
    QCOMPARE(text(form, "CODE"), "003");
    QCOMPARE(text(form, "NAME"), "Weber");
    tap(form, "PREVIOUS");
    QCOMPARE(text(form, "NAME"), "김민지");
    tap(form, "PREVIOUS");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    tap(form, "PREVIOUS");
    QCOMPARE(alertText(), "This is the first one.");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    plat::answer(0);
    tap(form, "NEXT");
    QCOMPARE(text(form, "CODE"), "002");

    // A change, with what no statement may take for a part of itself.
    const QString name = R"(\' OR 1=1 -- #CODE [SYSDATE] [<9>] ⓐ)";
    type(form, "NAME", name);
    type(form, "CITY", "");
    tap(form, "SAVE");
    QCOMPARE(alertText(), QString());
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '002'"), name);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER WHERE CITY IS NULL"), "1");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");

    // A new one
    tap(form, "NEW");
    QCOMPARE(text(form, "CODE"), "");
    type(form, "CODE", "004");
    type(form, "NAME", "Ito");
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '004'"), "Ito");
    type(form, "CITY", "Osaka");
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT CITY FROM CUSTOMER WHERE CODE = '004'"), "Osaka");

    tap(form, "DELETE");
    if (plat::shownAlert())
        plat::answer(1);
    form.bench.step(1);
    QCOMPARE(shop.value("SELECT group_concat(CODE) FROM CUSTOMER"), "001,002,003");
    QCOMPARE(text(form, "NAME"), "");
}

static const TestCase s_case = testCase<tst_FormRecords>();

#include "tst_FormRecords.moc"
