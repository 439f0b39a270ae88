#pragma once

#include "platform/view/View.h"

namespace plat {

// One row of a table or one item of a grid. Whoever fills it adds views to `content`.
class Cell : public View
{
public:
    explicit Cell(const QString &kind = {});
    QString kind;           // cells of one kind serve again for other rows; empty: never
    View *content;          // fills the cell, above its background
    int row = -1;           // of the table or grid that shows it now
    void setLine(double x); // below the content, from there to the right edge; below 0: none
    void layout() override;
    void paint(QPainter &painter) override;

private:
    double m_nLine = -1;
};

} // namespace plat
