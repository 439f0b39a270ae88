#pragma once

#include "widgets/list/report/UIReportBrowseTableCell.h"

namespace plat {
class ImageView;
} // namespace plat

// One row of a grid, or its fixed part: a label for each column, and pictures for check boxes and edges.
class GridTableViewCell : public UIReportBrowseTableCell
{
public:
    struct Image
    {
        bool operator==(const Image &) const = default;

        QRectF frame;
        enum Kind { Unchecked, Checked, Edge } kind;
    };

    using UIReportBrowseTableCell::UIReportBrowseTableCell;

    const QList<Image> &images() const { return m_images; }
    void setImages(const QList<Image> &images);

private:
    QList<Image> m_images;
    std::vector<plat::ImageView *> m_imageViews; // belong to the content
};
