#include "support/TestCase.h"
#include "widgets/ebook/text/WordLines.h"

#include <QTest>

namespace {

QList<Letter> measured(const QString &text, double width)
{
    QList<Letter> letters;
    for (const QString &letter : lettersOf(text))
        letters << Letter{letter, {width, 20}, letter == u'\n'};
    return letters;
}

QString spelled(const QList<Letter> &letters, const QList<LetterLine> &lines)
{
    QStringList texts;
    for (const LetterLine &line : lines) {
        texts.emplace_back("");
        for (const int place : line.letters)
            texts.last() += letters[place].text;
    }
    return texts.join('|');
}

} // namespace

class tst_WordLines : public QObject
{
    Q_OBJECT

private slots:
    void lines_data();
    void lines();
    void noLetterIsLost();
};

// Five letters fit on a line; of 10.5 points the sixth is beyond it only by its exact width.
void tst_WordLines::lines_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<double>("letterWidth");
    QTest::addColumn<QString>("lines");
    QTest::newRow("a word that ends at the break moves") << "ab cde f" << 11.0 << "ab|cde f";
    QTest::newRow("so does one that goes on") << "ab cdef g" << 11.0 << "ab|cdef|g";
    QTest::newRow("and the last one of all") << "ab cdef" << 11.0 << "ab|cdef";
    QTest::newRow("a last letter may hang over") << "ab cde f" << 10.5 << "ab cde|f";
    QTest::newRow("but not the first one") << "abcd e f" << 10.5 << "abcd|e f";
    QTest::newRow("nor one before a full stop") << "ab cde." << 10.5 << "ab|cde.";
    QTest::newRow("a long word is broken") << "abcdefg h" << 11.0 << "abcde|fg h";
    QTest::newRow("line breaks and leading blanks") << "a\n\n b" << 11.0 << "a||b";
    QTest::newRow("letters wider than a line") << "ab" << 99.0 << "a|b";
}

void tst_WordLines::lines()
{
    QFETCH(QString, text);
    QFETCH(double, letterWidth);
    const QList<Letter> letters = measured(text, letterWidth);
    QTEST(spelled(letters, breakIntoWordLines(letters, text.simplified().split(' '), 79, 18)), "lines");
}

void tst_WordLines::noLetterIsLost()
{
    const QString text = "The bees,  at last\nfly out. a b";
    const QList<Letter> letters = measured(text, 10.5);
    const auto bare = [](QString spelling) { return spelling.remove(' ').remove('\n').remove('|'); };
    for (const QString list : {"The bees, at last fly out. a b", "Tebs aaf x y", "Thebees,atlast z", " ", "x"}) {
        for (int width = 0; width < 200; ++width)
            QCOMPARE(bare(spelled(letters, breakIntoWordLines(letters, list.split(' '), width, 18))), bare(text));
    }
}

static const TestCase s_case = testCase<tst_WordLines>();
#include "tst_WordLines.moc"
