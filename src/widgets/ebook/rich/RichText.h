#pragma once

#include <QColor>
#include <QFont>
#include <QList>

#include <memory>

class QPainter;
class QTextDocument;

// A text in several fonts and colours. All sizes are points.
struct RichText
{
    static constexpr double TabWidth = 36;       // what RTF takes where a document names none
    static constexpr double AboveBaseline = 0.8; // of a line with a fixed height

    enum Place { OnLine, Raised, Lowered }; // in the last two, letters are smaller

    struct Style
    {
        QString family{}; // "": the system's
        double size = 12;
        bool bold = false, italic = false, underline = false, strike = false;
        QColor colour = Qt::black;
        QColor highlight{};
        Place place = OnLine;

        QFont font() const;
        bool operator==(const Style &) const = default;
    };

    struct Run
    {
        QString text; // a "\n" in it ends a line, and not the paragraph
        Style style;
    };

    struct Layout
    {
        Qt::Alignment alignment = Qt::AlignLeft;
        double headIndent = 0;
        double firstLineIndent = 0; // on top of the head indent
        double tailIndent = 0;      // where lines end at the latest, from the left; 0: at the edge
        double spaceBefore = 0, spaceAfter = 0;
        double lineHeight = 0; // above 0: at least so high; below 0: exactly
        double lineMultiple = 1;
    };

    struct Paragraph
    {
        QList<Run> runs;
        Layout layout;
        Style endStyle; // of its line break, which gives an empty paragraph its height
    };

    static RichText plain(const QString &text, const Style &style);
    RichText withString(const QString &text) const; // in the look of this text's first letter
    void dropLastLineBreak();                       // RTF ends each paragraph with one, the last too
    QString string() const;                         // with "\n" between the paragraphs
    // For lines of that width. Letters from the place `shown` of string() on keep their room and are clear.
    std::unique_ptr<QTextDocument> toDocument(double width, qsizetype shown = -1) const;
    // To be called before the document is drawn, which itself would mark letters up into the line above.
    static void paintHighlights(QPainter &painter, const QTextDocument &document);

    QList<Paragraph> paragraphs;
};
