/*
 * Checks the splitter that walks through a text word by word and hands out each separator as a
 * word too. Its position is the only state these tests follow: taking a word moves it on, a
 * rollback moves it back by one word, and the look ahead for an operator must leave it alone.
 */
#include "engine/data/sql/WordSplit.h"
#include "support/TestCase.h"

#include <QTest>

class tst_WordSplit : public QObject
{
    Q_OBJECT

private slots:
    void words_data();
    void words();
    void rollback();
    void operatorAhead_data();
    void operatorAhead();
};

void tst_WordSplit::words_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QStringList>("words");
    QTest::newRow("nothing") << "" << QStringList();
    QTest::newRow("each separator is a word") << "A = 'B'" << QStringList{"A", " ", "=", " ", "'", "B", "'"};
    QTest::newRow("separators side by side") << "((A" << QStringList{"(", "(", "A"};
    QTest::newRow("no separators by default") << "A+B/C?" << QStringList{"A+B/C?"};
    // Built from a QChar because a null character inside a plain literal would end the literal
    // when it is converted.
    QTest::newRow("ends at a null character") << "A B" + QString(QChar()) + "C" << QStringList{"A", " ", "B"};
}

void tst_WordSplit::words()
{
    QFETCH(QString, text);
    QFETCH(QStringList, words);
    WordSplit split(text);
    QStringList found;
    while (!split.isEndOfText())
        found.append(split.getNextWord());
    QCOMPARE(found, words);
    // Asking again at the end is allowed and gives an empty word.
    QCOMPARE(split.getNextWord(), "");
}

void tst_WordSplit::rollback()
{
    WordSplit split("AB,C");
    // The rollback has to work for a separator and for the last word too, when the end is already
    // reached.
    for (const QString word : {"AB", ",", "C"}) {
        QCOMPARE(split.getNextWord(), word);
        split.rollbackOneWord();
        QCOMPARE(split.getNextWord(), word);
    }
}

void tst_WordSplit::operatorAhead_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<bool>("isOperator");
    QTest::newRow("plus") << "a \t\r\n+ 1" << true;
    QTest::newRow("directly behind") << "a%1" << true;
    // Of the separators set below, only some count as operators; the equals sign does not.
    QTest::newRow("comparison") << "a = 1" << false;
    QTest::newRow("end") << "a" << false;
    QTest::newRow("blanks to the end") << "a  " << false;
}

void tst_WordSplit::operatorAhead()
{
    QFETCH(QString, text);
    QFETCH(bool, isOperator);
    WordSplit split(text);
    // With the default separators "a%1" would be a single word, so the operators have to be added
    // before the first word is taken.
    split.setSeparator("*+-=/,<>(){}[];\t\r\n \"'?#%");
    QCOMPARE(split.getNextWord(), "a");
    QCOMPARE(split.isNextExistOperator(), isOperator);
    QCOMPARE(split.getNextWord(), text.mid(1, 1)); // the question has taken nothing away
}

static const TestCase s_case = testCase<tst_WordSplit>();

#include "tst_WordSplit.moc"
