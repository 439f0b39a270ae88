#pragma once

#include "foundation/graphics/Font.h"
#include "platform/view/View.h"
#include "widgets/board/Paging.h"

#include <array>

class WebBoardAttrib;

// The pager under a board: First, Previous group, the numbers of one group, Next group, Last.
class PageControl : public plat::View
{
public:
    static constexpr double Height = 40;

    explicit PageControl(const WebBoardAttrib &attrib);

    std::function<void(Paging moved)> onPageClick;

    void refreshPager(const Paging &paging);
    void layout() override;

private:
    enum Button { First, Previous, Next, Last };

    void addButton(Button button, const QByteArray &image);
    void addNumber(int page, double &left);
    void onPageImageClick(Button button);

    Font m_font;
    QColor m_colour;
    Paging m_paging;
    std::array<plat::View *, 4> m_buttons{}; // by Button; all belong to this view
    plat::View *m_pNumbers;
};
