#include "foundation/device/ContactLib.h"
#include "platform/services/Contacts.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_ContactLib : public QObject
{
    Q_OBJECT

private slots:
    void phoneTexts_data();
    void phoneTexts();
    void search();
};

namespace {

struct AddressBook : plat::Contacts
{
    QList<Person> all() override { return persons; }
    bool add(const Person &person) override
    {
        persons << person;
        return true;
    }
    void pick(std::function<void(const Person *)>) override {}
    QList<Person> persons;
};

AddressBook &openBook()
{
    auto book = std::make_unique<AddressBook>();
    AddressBook &opened = *book;
    plat::slot<plat::Contacts>() = std::move(book);
    return opened;
}

} // namespace

void tst_ContactLib::phoneTexts_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<bool>("isAdded");
    QTest::addColumn<QString>("phones");
    QTest::newRow("one number is the mobile one") << "010-1234-5678" << true << "mobile=010-1234-5678";
    QTest::newRow("labels") << "휴대폰:010-1111-2222, 집: 02-333-4444 ,기타:1" << true
                            << "mobile=010-1111-2222 home fax=02-333-4444";
    QTest::newRow("one of several without label") << "휴대폰:010-1111-2222, 02-333-4444" << false << "";
    QTest::newRow("none") << "" << true << "";
}

void tst_ContactLib::phoneTexts()
{
    QFETCH(QString, text);
    QFETCH(bool, isAdded);
    const plat::Bench bench;
    const AddressBook &book = openBook();
    QCOMPARE(ContactLib::insertContact("김민수", text, "", ""), isAdded);
    QCOMPARE(book.persons.size(), int(isAdded));
    QStringList phones;
    for (const auto &person : book.persons) {
        for (const auto &[label, number] : person.phones)
            phones << label + '=' + number;
    }
    QTEST(phones.join(' '), "phones");
}

void tst_ContactLib::search()
{
    const plat::Bench bench;
    openBook().persons = {{.id = "7", .name = "Kim", .phones = {{"work", "1"}, {"home", "2"}, {"mobile", "3"}}},
                          {.id = "8", .name = "Lee", .others = {{"relation", "brother"}}}};
    const VxDataTable table = ContactLib::searchAll();
    QCOMPARE(table.getRowCount(), 2);
    QCOMPARE(table.getAtRowIndexColumnName(0, "전화번호"), "2");
    QCOMPARE(table.getAtRowIndexColumnName(1, "관계"), "brother");
    QCOMPARE(table.getAtRowIndexColumnName(1, "ID"), "8");
}

static const TestCase s_case = testCase<tst_ContactLib>();

#include "tst_ContactLib.moc"
