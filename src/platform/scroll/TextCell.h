#pragma once

#include "platform/core/Calls.h"
#include "platform/scroll/Cell.h"

namespace plat {

class ImageView;
class Label;

// The usual row: a picture, a text and an arrow. It is grey while touched.
class TextCell : public Cell
{
public:
    explicit TextCell(const QString &kind = {});
    ImageView *icon; // takes no room while it has no picture
    Label *label;
    void setIndent(int levels);
    void setArrow(bool on);

    void layout() override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    void setTouched(bool on);

    int m_nIndent = 0;
    bool m_bArrow = false, m_bTouched = false;
    Calls m_calls;
};

} // namespace plat
