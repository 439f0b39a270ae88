#include "engine/data/sql/WordSplit.h"

// A text ends at its first null character.
WordSplit::WordSplit(const QString &text)
    : m_strText(text.left(text.indexOf(QChar()))), m_strSeparator(QStringLiteral("%*-=,<>(){}[];\t\r\n #\"'"))
{}

bool WordSplit::isEndOfText() const
{
    return m_nCurrPos >= m_strText.size() && m_chCurrent.isNull();
}

QString WordSplit::getNextWord()
{
    m_nLastPos = m_nCurrPos;
    if (isEndOfText())
        return "";
    if (isSeparatorChar(m_chCurrent)) {
        --m_nLastPos; // it was read with the word before
        return std::exchange(m_chCurrent, QChar());
    }

    QString word = "";
    for (m_chCurrent = getChar(); !m_chCurrent.isNull(); m_chCurrent = getChar()) {
        if (!isSeparatorChar(m_chCurrent))
            word += m_chCurrent;
        else
            return word.isEmpty() ? QString(std::exchange(m_chCurrent, QChar())) : word;
    }
    return word;
}

void WordSplit::rollbackOneWord()
{
    m_chCurrent = QChar();
    m_nCurrPos = m_nLastPos;
}

bool WordSplit::isNextExistOperator() const
{
    WordSplit ahead = *this;
    QString word;
    do {
        word = ahead.getNextWord();
    } while (word == "\r" || word == "\n" || word == " " || word == "\t");
    return word.size() == 1 && QStringView(u"+-*/%").contains(word);
}

QChar WordSplit::getChar()
{
    return m_nCurrPos < m_strText.size() ? m_strText.at(m_nCurrPos++) : QChar();
}
