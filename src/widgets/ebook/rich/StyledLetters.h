#pragma once

#include "engine/animation/effects/LetterLines.h"
#include "platform/controls/Label.h"
#include "widgets/ebook/rich/RichText.h"

// A rich text taken apart, for those who place its letters themselves.
struct StyledLetters
{
    static constexpr double Margin = 9; // on both sides of a line; the width of a line counts them

    struct Look
    {
        QFont font;
        QColor colour, highlight;
        Qt::Alignment alignment; // of the letter's paragraph
        double lift = 0;         // above the line
    };

    explicit StyledLetters(const RichText &text);
    double leftEdge(const LetterLine &line, double boxWidth) const;

    QList<Letter> letters;
    QList<Look> looks; // one for each letter
};

// Some letters side by side, each as wide as it was measured. The label starts with their size.
class LettersLabel : public plat::Label
{
public:
    LettersLabel(const StyledLetters &text, const QList<int> &places, const QColor &colour = {}); // default: their own
    void paint(QPainter &painter) override;

private:
    QList<std::pair<Letter, StyledLetters::Look>> m_letters;
};
