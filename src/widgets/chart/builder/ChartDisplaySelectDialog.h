#pragma once

#include "widgets/chart/builder/ChartBuilder.h"
#include "widgets/chart/builder/SwatchButton.h"

namespace plat {
class TextBox;
} // namespace plat

// The page for the titles and the colours of a chart.
class ChartDisplaySelectDialog : public ChartBuilder
{
public:
    explicit ChartDisplaySelectDialog(const Chart &chart);

    void confirm() override;
    void touchBegan(const plat::Fingers &fingers) override;

private:
    QRectF addCaption(int row, const char *key); // answers the place beside it
    plat::TextBox *addField(int row, const char *captionKey, const QString &text);
    SwatchButton *addColours(int row, const char *captionKey, SwatchButton::Kind kind, int number);

    plat::TextBox *m_pTitleField, *m_pXField, *m_pYField; // all belong to the page's box
    SwatchButton *m_pChartPalette, *m_pBackgroundPalette;
};
