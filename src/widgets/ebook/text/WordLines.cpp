#include "widgets/ebook/text/WordLines.h"

#include "foundation/io/VxLog.h"

#include <cmath>

namespace {

constexpr int LongestLoggedWord = 50; // a text without blanks is one word, and logged for each of its lines

bool isSpace(const Letter &letter)
{
    return letter.text == u' ';
}

bool isPunctuation(const Letter &letter)
{
    return letter.text.size() == 1 && QStringView(u".,?!~").contains(letter.text.front());
}

// How far the list of words has got with one letter of the text.
struct Tracking
{
    int word = 0;
    int matched = 0; // how many letters of the word have matched
    bool isMatch = false;
    bool endsWord = false;
};

// Behind the last word of the list each letter counts as the end of one.
QList<Tracking> track(const QList<Letter> &letters, const QStringList &words)
{
    QList<Tracking> all;
    Tracking now;
    QStringList spelling = lettersOf(words.value(0));
    for (const Letter &letter : letters) {
        const bool isFollowed = now.word < words.size();
        now.isMatch = isFollowed && letter.text == spelling.value(now.matched);
        now.matched += now.isMatch;
        now.endsWord = !isFollowed || (now.isMatch && now.matched == spelling.size());
        if (isFollowed && now.endsWord) {
            now.matched = 0;
            spelling = lettersOf(words.value(++now.word));
        }
        all << now;
    }
    return all;
}

class LineBreaker
{
public:
    LineBreaker(const QList<Letter> &letters, const QStringList &words, double width, double startWidth)
        : m_letters(letters), m_words(words), m_tracking(track(letters, words)), m_dWidth(width), m_dStart(startWidth)
    {}

    bool atEnd() const { return m_nNext >= m_letters.size(); }
    LetterLine nextLine();

private:
    int breakAt(int place, double wholeWidth);
    int breakInsideWord(int place, double wholeWidth);
    int moveWord(int place);
    bool isLeftOver(double wholeWidth, int place) const;
    double widthOf(int first, int last) const;

    const QList<Letter> &m_letters;
    const QStringList &m_words;
    const QList<Tracking> m_tracking;
    const double m_dWidth, m_dStart;
    int m_nNext = 0;
    LetterLine m_line;
};

LetterLine LineBreaker::nextLine()
{
    m_line = {.letters = {}, .width = m_dStart, .height = m_line.height};
    double wholeWidth = m_dStart; // loses the fraction at each letter, and so lags behind
    for (int place = m_nNext; place < m_letters.size(); ++place) {
        const Letter &letter = m_letters[place];
        const bool isLeadingBlank = isSpace(letter) && m_line.width == m_dStart;
        if (isLeadingBlank)
            VxLog::debug("Fisrt Blank");
        m_line.width += letter.size.width();
        wholeWidth = std::trunc(wholeWidth + letter.size.width());
        if (std::trunc(m_line.width) > m_dWidth || letter.endsLine) {
            m_nNext = breakAt(place, wholeWidth);
            return m_line;
        }
        m_line.height = std::max(m_line.height, letter.size.height());
        if (!isLeadingBlank)
            m_line.letters << place;
    }
    m_line.width -= m_letters.last().size.width();
    m_nNext = int(m_letters.size());
    return m_line;
}

// The functions that break a line answer where the next one starts. A line that has letters keeps at least one.
int LineBreaker::breakAt(int place, double wholeWidth)
{
    const Letter &letter = m_letters[place];
    const Tracking &tracking = m_tracking[place];
    VxLog::debug(m_words.value(tracking.word).left(LongestLoggedWord) + "  " + letter.text);
    const bool isBlank = isSpace(letter) || letter.endsLine;
    if (!isBlank && m_line.letters.isEmpty()) {
        m_line.letters << place;
        m_line.height = std::max(m_line.height, letter.size.height());
        return place + 1;
    }
    if (!tracking.endsWord)
        return breakInsideWord(place, wholeWidth);

    const bool beginsWord = !m_line.letters.isEmpty() && isSpace(m_letters[place - 1]);
    if (beginsWord) {
        VxLog::debug("removeBeforeWord");
        m_line.width -= m_letters[m_line.letters.takeLast()].size.width();
    }
    if (isBlank) {
        m_line.width -= letter.size.width();
        return place + 1;
    }
    if (beginsWord || isLeftOver(wholeWidth, place))
        return moveWord(place);
    VxLog::debug("This word will contains current line");
    m_line.letters << place;
    return place + 1;
}

int LineBreaker::breakInsideWord(int place, double wholeWidth)
{
    VxLog::debug("no end of word");
    const Letter &letter = m_letters[place];
    const Tracking &tracking = m_tracking[place];
    const bool isBlank = isSpace(letter) || letter.endsLine;
    if (tracking.matched == 0 || tracking.matched >= m_line.letters.size()) {
        if (!isBlank && isLeftOver(wholeWidth, place) && wholeWidth < m_dWidth)
            return moveWord(place);
        m_line.width -= letter.size.width();
        return isBlank ? place + 1 : place;
    }
    const int first = place - tracking.matched; // with a matching letter: the place before the word
    m_line.letters.resize(m_line.letters.size() - tracking.matched);
    m_line.width -= widthOf(first + 1, place) + letter.size.width();
    const bool keepsBlank = !isBlank && isLeftOver(wholeWidth, place) && wholeWidth >= m_dWidth;
    return isSpace(m_letters[first]) && !keepsBlank ? first + 1 : first;
}

// The line's width goes on counting the space before the word.
int LineBreaker::moveWord(int place)
{
    const int lineStart = m_line.letters.value(0, place);
    int first = place;
    while (first > lineStart && !isSpace(m_letters[first - 1]))
        --first;
    if (first == lineStart)
        first = place;
    else
        m_line.letters.removeIf([first](int other) { return other >= first - 1; });
    m_line.width -= widthOf(first, place);
    return first;
}

// Whether a letter that reaches beyond the line cannot stay there: it is too far out, or a punctuation mark follows.
bool LineBreaker::isLeftOver(double wholeWidth, int place) const
{
    if (wholeWidth >= m_dWidth) {
        VxLog::debug(m_letters[place].text + " is will next line");
        if (m_tracking[place].endsWord)
            VxLog::debug("is not remove at line");
        return true;
    }
    const Letter next = m_letters.value(place + 1);
    VxLog::debug("nextWord - " + next.text);
    if (isPunctuation(next))
        VxLog::debug("This word will contains next line");
    return isPunctuation(next);
}

double LineBreaker::widthOf(int first, int last) const
{
    double width = 0;
    for (int place = first; place <= last; ++place)
        width += m_letters[place].size.width();
    return width;
}

} // namespace

QList<LetterLine> breakIntoWordLines(const QList<Letter> &letters, const QStringList &words, double width,
                                     double startWidth)
{
    QList<LetterLine> lines;
    for (LineBreaker breaker(letters, words, width, startWidth); !breaker.atEnd();)
        lines << breaker.nextLine();
    return lines;
}

QList<QList<int>> wordSegments(const QList<Letter> &letters, const LetterLine &line)
{
    QList<QList<int>> segments;
    bool hasWord = false;
    for (const int place : line.letters) {
        const bool isInWord = !isSpace(letters[place]);
        if (segments.isEmpty() || (hasWord && isInWord && isSpace(letters[segments.last().last()])))
            segments.emplace_back();
        segments.last() << place;
        hasWord |= isInWord;
    }
    return segments;
}

bool endsInWord(const QList<Letter> &letters, const LetterLine &line)
{
    return line.letters.isEmpty() ||
           !(isSpace(letters[line.letters.last()]) || isPunctuation(letters[line.letters.last()]));
}
