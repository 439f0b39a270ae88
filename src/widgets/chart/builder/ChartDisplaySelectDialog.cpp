/*
 * Shows a chart's titles and colours for editing and writes them back on confirmation. The
 * constructor stacks five rows, numbered 0 to 4, where one helper places the caption and another
 * puts a control beside it. Edits stay in the controls until confirm(): the fields keep their
 * text, the colour buttons keep the picked number in their tag. A tap on a colour button opens a
 * second dialog in the parent view, which answers through a callback.
 */
#include "widgets/chart/builder/ChartDisplaySelectDialog.h"

#include "platform/controls/TextBox.h"
#include "platform/drawing/Colours.h"
#include "platform/io/Bundle.h"
#include "widgets/chart/builder/ChartColorSelectDialog.h"

ChartDisplaySelectDialog::ChartDisplaySelectDialog(const Chart &chart)
    : ChartBuilder(chart, {290, 320}, {424, 502}, "Chart DispType Setting"),
      m_pTitleField(addField(0, "Chart Title", chart.settings->chartTitle)),
      m_pXField(addField(1, "Chart Title X", chart.settings->xAxisTitle)),
      m_pYField(addField(2, "Chart Title Y", chart.settings->yAxisTitle)),
      m_pChartPalette(addColours(3, "Chart Figure Color", SwatchButton::Palette, chart.settings->chartPalette)),
      m_pBackgroundPalette(
          addColours(4, "Chart BackGround Color", SwatchButton::Template, chart.settings->backgroundPalette))
{
    addOkAndCancel();
}

void ChartDisplaySelectDialog::confirm()
{
    plat::TextBox::leaveAll(this); // takes the letters that are still being composed
    ChartSettings &settings = *m_chart.settings;
    settings.chartTitle = m_pTitleField->text();
    settings.xAxisTitle = m_pXField->text();
    settings.yAxisTitle = m_pYField->text();
    settings.chartPalette = m_pChartPalette->tag;
    if (m_pBackgroundPalette->isChosen) // without a choice the chart keeps the colours of its designer
        settings.setChartTemplateColor(m_pBackgroundPalette->tag);
    ChartBuilder::confirm();
}

void ChartDisplaySelectDialog::touchBegan(const plat::Fingers &)
{
    plat::TextBox::leaveAll(this);
}

QRectF ChartDisplaySelectDialog::addCaption(int row, const char *key)
{
    // Rows are 40 apart and a control is 30 high, so 10 stay free between them; row 2 begins 80
    // below the first.
    const double top = firstRowTop() + 40 * row;
    addLabel({15, top, 80, 30}, plat::Bundle::text(key), Qt::AlignRight);
    return {100, top, 160, 30};
}

plat::TextBox *ChartDisplaySelectDialog::addField(int row, const char *captionKey, const QString &text)
{
    auto *field = m_dialogView->add<plat::TextBox>(addCaption(row, captionKey));
    field->setBackground(Qt::white);
    field->setBorder(1, plat::Colours::line);
    field->setCorner(5);
    field->setPadding({7, 0, 7, 0});
    field->setFont(pageFont());
    field->setClearButton(true);
    field->setText(text);
    return field;
}

SwatchButton *ChartDisplaySelectDialog::addColours(int row, const char *captionKey, SwatchButton::Kind kind, int number)
{
    auto *button = m_dialogView->add<SwatchButton>(addCaption(row, captionKey), kind, number, 6, 6);
    button->setCorner(5);
    button->setBorder(1, Qt::gray);
    // The button is held through a QPointer because the page may be gone when the colour dialog
    // answers; the pointer is null by then and the answer is dropped.
    button->onTap = [this, kind, shown = QPointer(button)](plat::Button &) {
        if (!parentView())
            return;
        parentView()->add<ChartColorSelectDialog>(withoutDelegate(), kind)->onChosen = [shown](int chosen) {
            if (!shown)
                return;
            // Sets the tag as well, which is where confirm() reads the number.
            shown->showColours(chosen);
            shown->isChosen = true;
        };
    };
    return button;
}
