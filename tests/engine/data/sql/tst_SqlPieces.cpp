#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlPieces.h"
#include "support/TestCase.h"

#include <QTest>

class tst_SqlPieces : public QObject
{
    Q_OBJECT

private slots:
    void keyword_data();
    void keyword();
};

void tst_SqlPieces::keyword_data()
{
    QTest::addColumn<QString>("sql"); // ^ stands in front of what is found
    QTest::addColumn<int>("dbKind");
    const auto row = [](const char *name, const char *sql, int dbKind = DataSourceInfo::Sqlite) {
        QTest::newRow(name) << sql << dbKind;
    };
    row("at the start", "^ORDER BY A");
    row("any case and space", "(A=1)^order\n  by(A)");
    row("not in texts", "A='it''s ORDER BY' OR B=\" ORDER BY \" ^ORDER BY A");
    row("not in quoted names", "[ORDER BY]=`ORDER BY` ^ORDER BY A");
    row("not in parentheses", "A IN (SELECT ')' FROM T ORDER BY 1) ^ORDER BY A");
    row("not in remarks", "A /* it's ORDER BY */ -- ORDER BY (\n^ORDER BY A");
    row("whole words only", "REORDER BY, T.ORDER BY, ORDER BYTE, ORDERBY, ORDER");
    row("a text without end", "A=' ORDER BY A");
    row("a backslash is a letter", "A='\\' ^ORDER BY A");
    row("or keeps the quote", "A='\\' ORDER BY ' ^ORDER BY A", DataSourceInfo::MySql);
}

void tst_SqlPieces::keyword()
{
    QFETCH(QString, sql);
    QFETCH(int, dbKind);
    const DataSourceInfo source("", "", "shop", "K", "", dbKind, 0);
    QCOMPARE(findKeyword(QString(sql).remove(u'^'), u"ORDER BY", &source), sql.indexOf(u'^'));
}

static const TestCase s_case = testCase<tst_SqlPieces>();
#include "tst_SqlPieces.moc"
