#pragma once

#include "widgets/ebook/rich/RichText.h"

#include <QHash>

#include <optional>

// Reads the text of an RTF document with its fonts, colours and paragraphs. Pictures and what it does not know are
// left out; a damaged document gives what can be read of it.
class RtfReader
{
public:
    static std::optional<RichText> read(const QByteArray &rtf); // nothing: the bytes do not begin like RTF

private:
    enum class Target { Text, FontTable, ColourTable, Nowhere };

    struct Font
    {
        QString name;
        int codePage = 0; // 0: that of the document
    };

    // What a group inherits, and gives back when it ends.
    struct State
    {
        Target target = Target::Text;
        RichText::Style style;
        RichText::Layout layout;
        std::optional<int> font; // nothing: the document's usual one
        int lineSpacing = 0;
        bool isLineMultiple = false;
        int fallbackLength = 1; // characters behind a Unicode escape, for readers that know none
    };

    explicit RtfReader(QByteArrayView rtf) : m_rest(rtf) {}
    RichText readAll();
    void readControl();
    void readSymbol(char symbol);
    void obey(QByteArrayView word, std::optional<int> number);
    bool obeyTableWord(QByteArrayView word, int number);
    bool obeyStyleWord(QByteArrayView word, std::optional<int> number);
    bool obeyParagraphWord(QByteArrayView word, int number);
    void beginGroup();
    void endGroup();

    void addByte(char byte, bool isEscaped);
    void flushBytes();
    void addText(const QString &text);
    void endParagraph();
    int fontNumber() const { return m_state.font.value_or(m_nDefaultFont); }
    RichText::Style style() const;
    RichText::Layout layout() const;

    QByteArrayView m_rest;
    State m_state;
    QList<State> m_outer;
    qsizetype m_nTooDeep = 0; // open groups beyond those that are kept
    QHash<int, Font> m_fonts;
    QList<QColor> m_colours;
    QColor m_nextColour; // of the table; invalid: the usual one
    int m_nCodePage = 1252;
    int m_nDefaultFont = 0;
    int m_nFallbackLeft = 0;
    QByteArray m_bytes; // not yet decoded: a letter may take two
    bool m_bEscaped = false;
    RichText::Paragraph m_paragraph;
    RichText m_text;
};
