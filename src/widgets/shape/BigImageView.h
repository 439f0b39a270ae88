#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

class DecorPicture;

// A picture, as large as it fits, in front of the darkened page. A tap removes it.
class BigImageView : public plat::View, public plat::BackKeyTaker
{
public:
    BigImageView(const QRectF &frame, const DecorPicture &picture);
    void backKeyPressed() override { remove(); }
};
