/*
 * Checks the entries of a new member before they are sent: the ID by its form and then by asking
 * the market, the other fields by the first fault found. The ID check also sets isIdChecked in the
 * entries, which the fault test sets by hand to get past that step.
 */
#include "MarketBench.h"
#include "store/market/Enrolment.h"
#include "support/TestCase.h"

#include <QTest>

// The checks of a new member's entries.
class tst_Enrolment : public QObject
{
    Q_OBJECT

private slots:
    void idCheck_data();
    void idCheck();
    void faultsComeInOrder();
};

void tst_Enrolment::idCheck_data()
{
    QTest::addColumn<QString>("email");
    QTest::addColumn<QString>("message");
    const QString wrongForm = "이메일 형식이 맞지 않습니다";
    QTest::newRow("empty") << ""
                           << "이메일을 입력해야 합니다";
    QTest::newRow("no @") << "cy.example" << wrongForm;
    QTest::newRow("two @") << "cy@x@example.com" << wrongForm;
    // One dot is allowed behind the @, so example.co.kr is refused although such addresses exist;
    // the last row shows that dots in front of it are not counted.
    QTest::newRow("two dots behind the @") << "cy@example.co.kr" << wrongForm;
    QTest::newRow("taken") << MarketServer::Member << "This ID is taken.";
    QTest::newRow("dots before the @ do not count") << "c.y@example.com"
                                                    << "This ID is free.";
}

void tst_Enrolment::idCheck()
{
    QFETCH(QString, email);
    QFETCH(QString, message);
    MarketBench bench;
    Enrolment entries{.email = email};
    const auto check = [&](auto &load, auto &answer) { entries.idCheck(load, *bench.market, answer); };
    QCOMPARE(bench.reply(check).message(), message);
    // The mark is set only when the market calls the ID free; a wrong form and a taken ID leave it
    // false.
    QCOMPARE(entries.isIdChecked, message.endsWith("free."));
}

void tst_Enrolment::faultsComeInOrder()
{
    Enrolment entries{.email = "cy@example.com", .isIdChecked = true};
    // The middle member is a reference into entries, so the assignment in the loop fills in the
    // form itself.
    const std::tuple<QString, QString &, QString> steps[] = {
        // the fault, and what is entered then
        {"비밀번호를 입력하세요", entries.password, "12345"},
        {"비밀번호는 6자리 이상 입력해야 합니다", entries.password, "123456"},
        {"비밀번호를 한번 더 입력하세요", entries.rePassword, "123457"},
        {"비밀번호가 맞지 않습니다", entries.rePassword, "123456"},
        {"이름을 입력하세요", entries.name, "Cy"},
        {"전화번호를 입력하세요", entries.tel2, "1"},
        {"전화번호를 입력하세요", entries.tel3, "2"},
    };
    for (const auto &[fault, entry, text] : steps) {
        // Each entry mends just the fault before it, so the next round has to report the next one;
        // "12345" is one short of the six needed.
        QCOMPARE(entries.firstFault(), fault);
        entry = text;
    }
    QCOMPARE(entries.firstFault(), "");
}

static const TestCase s_case = testCase<tst_Enrolment>();
#include "tst_Enrolment.moc"
