#pragma once

#include "platform/view/View.h"

class ChartBuilderDelegate;
class VxButtonGridView;
struct ChartSettings;

// The buttons above a chart: flat or 3D, three pages of the builder, zoom, and what a moving finger does.
class ChartToolbar : public plat::View
{
public:
    enum Tag { Dimensions, Type, Colours, Labels, ZoomIn, ZoomOut, TouchMode };

    ChartToolbar(std::shared_ptr<ChartSettings> settings, std::weak_ptr<ChartBuilderDelegate> delegate);

    void placeAbove(const QRectF &chart);
    void showDimensions(); // the first button shows flat or 3D, as the settings are now
    VxButtonGridView &toolbarPanel() const { return *m_pToolbarPanel; }

private:
    QString dimensionsImage() const;
    void selectedButton(int button);

    std::shared_ptr<ChartSettings> m_pSettings;
    std::weak_ptr<ChartBuilderDelegate> m_builderDelegate;
    VxButtonGridView *m_pToolbarPanel; // belongs to this view
};
