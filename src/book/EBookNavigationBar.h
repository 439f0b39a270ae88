#pragma once

#include "platform/view/View.h"

namespace plat {
class Button;
class ImageView;
} // namespace plat

// The buttons at the bottom of a page, and a tab that folds them away.
class EBookNavigationBar : public plat::View
{
public:
    EBookNavigationBar(QSizeF pageSize, int pageNumber, bool hidden);

    std::function<void()> onPrev, onNext, onPageList;
    std::function<void(bool hidden)> onFold;

    bool getHidden() const { return m_bHide; } // folded away
    void changeBottomView();

    plat::View *hit(QPointF point) override;

private:
    plat::Button *addButton(int tag, const QString &image, double x, double width);
    void showFolding();

    plat::ImageView *m_pBottomView;
    plat::Button *m_pTopView;
    bool m_bHide;
};
