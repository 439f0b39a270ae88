#pragma once

#include "widgets/ebook/figure/FigureModel.h"

// A balloon of speech or a cloud of thought. Its tail reaches out of the widget.
class SpeechBalloonFigureModel : public FigureModel
{
public:
    enum Type { Square = 9, Rounded, Oval, Cloud };
    explicit SpeechBalloonFigureModel(int figureType) : m_nType(figureType) {}

    void serialize(CArchiveX &archive) override;
    QRectF extent(const QRectF &rect, const Look &look) const override;
    void draw(QPainter &painter, const QRectF &rect, const Look &look) const override;

private:
    void drawCloud(QPainter &painter, const QRectF &rect, const Look &look) const;

    int m_nType;
    QPointF speechArrowPoint; // the tip of the tail
};
