#include "store/tab/ReviewTableViewCell.h"

#include "platform/drawing/Drawing.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketRows.h"

ReviewTableViewCell::ReviewTableViewCell(const MarketReview &review, double width)
{
    const QString day = review.date.left(10);
    const QSizeF date = plat::textSize(day, plat::systemFont(12));
    QSizeF user = plat::textSize(review.userName, plat::systemFont(12));
    user.setWidth(qMin(user.width(), width - date.width() - 80));
    StoreLook::addLabel(*content, {{0, 10}, user}, review.userName, 12, StoreLook::darkGrey);
    StoreLook::addImage(*content, {user.width() + 10, 10, 60, 12}, StoreLook::getScoreImage(review.point));
    StoreLook::addLabel(*content, {{width - date.width(), 10}, date}, day, 12, StoreLook::darkGrey);
    StoreLook::addParagraph(*content, {0, 30}, width, review.text, 14, StoreLook::darkGrey);
}

double ReviewTableViewCell::height(const MarketReview &review, double width)
{
    return plat::textSize(review.text, plat::systemFont(14), {width, 0}).height() + 40;
}
