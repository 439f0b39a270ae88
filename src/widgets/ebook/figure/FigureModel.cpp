#include "widgets/ebook/figure/FigureModel.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/figure/FigureShapes.h"
#include "widgets/ebook/figure/SpeechBalloonFigureModel.h"

#include <QPainter>

std::shared_ptr<FigureModel> FigureModel::makeFigureModel(int figureType)
{
    switch (figureType) {
    case 0:
    case 1:
        return std::make_shared<SquareFigureModel>();
    case 2:
        return std::make_shared<RoundSquareFigureModel>();
    case 3:
        return std::make_shared<EllipseFigureModel>();
    case 4:
        return std::make_shared<TriangleFigureModel>();
    case 5:
        return std::make_shared<RightTriangleFigureModel>();
    case 6:
        return std::make_shared<PentagonFigureModel>();
    case 7:
        return std::make_shared<StarFigureModel>();
    case 8:
        return std::make_shared<CrossFigureModel>();
    case SpeechBalloonFigureModel::Square:
    case SpeechBalloonFigureModel::Rounded:
    case SpeechBalloonFigureModel::Oval:
    case SpeechBalloonFigureModel::Cloud:
        return std::make_shared<SpeechBalloonFigureModel>(figureType);
    case ArrowFigureModel::Right:
    case ArrowFigureModel::Left:
    case ArrowFigureModel::LeftAndRight:
        return std::make_shared<ArrowHorzFigureModel>(figureType);
    case ArrowFigureModel::Up:
    case ArrowFigureModel::Down:
    case ArrowFigureModel::UpAndDown:
        return std::make_shared<ArrowVertFigureModel>(figureType);
    case 19:
    case 20:
        return std::make_shared<FreeFigureModel>();
    default:
        return nullptr;
    }
}

QPainterPath FigureModel::polyline(const QPolygonF &points)
{
    QPainterPath path;
    path.setFillRule(Qt::WindingFill);
    path.addPolygon(points);
    return path;
}

QPointF FigureModel::readPoint(CArchiveX &archive)
{
    const double x = archive.toInt();
    return {x, double(archive.toInt())};
}

void FigureModel::fillAndStroke(QPainter &painter, const QPainterPath &area, const QPainterPath &line, const Look &look)
{
    if (look.fill().isValid())
        painter.fillPath(area, look.fill());
    Draw::drawPath(&painter, line, look.pen);
}
