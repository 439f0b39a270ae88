#pragma once

#include "samples/widgets/EBookTexts.h"

// Describes the figures of books.
namespace sample {

struct EBookFigureAttrib : EBookAtomExAttrib
{
    enum Type {
        Square = 1,
        RoundSquare,
        Ellipse,
        Triangle,
        RightTriangle,
        Pentagon,
        Star,
        Cross,
        SquareBalloon,
        RoundBalloon,
        OvalBalloon,
        Cloud,
        ArrowRight,
        ArrowLeft,
        ArrowUp,
        ArrowDown,
        ArrowAcross,
        ArrowUpAndDown,
        Free,
    };
    EBookFigureAttrib() { id = 616; }

    int type = Square;
    int angle = 0;
    int verticalAlign = 1;
    QByteArray rtf; // null: no text
    int cornerRadius = 20;
    double innerRadius = 0.5; // of a star
    QPoint tip;               // of a balloon's tail
    QPoint head, shaft;       // where an arrow's head begins, and the upper or left edge of its shaft
    bool isLine = false;
    QList<QPoint> points;
    VoiceInfo voice;

protected:
    void fields(Archive &archive) const override;
};

class EBookFigure : public EBookWidget<EBookFigureAttrib, 615>
{
public:
    QMargins textMargins;

protected:
    void fields(Archive &archive) const override;
};

} // namespace sample
