#pragma once

#include "platform/View.h"

namespace plat {

class Cell : public View
{
public:
    explicit Cell(const QString &kind = {});
    QString kind;  // cells of one kind serve again for other rows; empty: never
    View *content; // fills the cell, above its background
    int row = -1;
    void layout() override;
};

} // namespace plat
