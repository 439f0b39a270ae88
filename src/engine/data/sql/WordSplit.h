#pragma once

#include <QString>

// Cuts SQL into words. Each separator is a word of its own, blanks and quotes too.
class WordSplit
{
public:
    explicit WordSplit(const QString &text);

    QString Separator() const { return m_strSeparator; }
    void setSeparator(const QString &characters) { m_strSeparator = characters; }
    bool isSeparatorChar(QChar character) const { return m_strSeparator.contains(character); }

    bool isEndOfText() const;
    qsizetype position() const { return m_nCurrPos - !m_chCurrent.isNull(); } // where the next word begins
    QString getNextWord();                                                    // empty at the end
    void rollbackOneWord();
    bool isNextExistOperator() const; // the next word that is no blank is one of + - * / %

private:
    QChar getChar(); // 0 at the end

    QString m_strText;
    QString m_strSeparator;
    qsizetype m_nCurrPos = 0;
    qsizetype m_nLastPos = 0; // where the last word began
    QChar m_chCurrent;        // the separator that ended the last word and is the next one
};
