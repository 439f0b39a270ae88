#pragma once

#include "platform/scroll/Cell.h"

struct MarketReview;

// One review: writer, stars and day in a line, and the text below.
class ReviewTableViewCell : public plat::Cell
{
public:
    ReviewTableViewCell(const MarketReview &review, double width);

    static double height(const MarketReview &review, double width);
};
