#pragma once

#include "platform/scroll/Cell.h"

namespace plat {
class Button;
class Label;
} // namespace plat

// One row of a report list, or its fixed part. The same cell serves again for other rows, with the views that it has.
class UIReportBrowseTableCell : public plat::Cell
{
public:
    struct Patch // a grid line, or the background of a single cell
    {
        bool operator==(const Patch &) const = default;

        QRectF frame;
        QColor colour;
    };

    using Cell::Cell;

    const std::vector<plat::Label *> &labels() const { return m_labels; }
    void setLabelCount(size_t count);
    void setPatches(const QList<Patch> &patches);
    void paint(QPainter &painter) override;

    plat::Button *checkBox = nullptr; // made when a row first needs it; belongs to the content

private:
    std::vector<plat::Label *> m_labels; // belong to the content
    QList<Patch> m_patches;
};
