#pragma once

#include "platform/Cell.h"

namespace plat {

class ImageView;
class Label;

// The usual row; grey while touched.
class TextCell : public Cell
{
public:
    explicit TextCell(const QString &kind = {});
    ImageView *icon;
    Label *label;
    void setIndent(int levels);
    void setArrow(bool on);
};

} // namespace plat
