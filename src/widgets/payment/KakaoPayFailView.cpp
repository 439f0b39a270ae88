/*
 * Lays out the failure screen as lines of text around the middle, the last of them the reason,
 * with a dark panel behind.
 */
#include "widgets/payment/KakaoPayFailView.h"

#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

void KakaoPayFailView::addTexts(double width, double height)
{
    const auto addLine = [&](double middle, const QString &text, double fontSize) {
        const QSizeF size = plat::textSize(text, plat::systemFont(fontSize, plat::Bold), {width - 40, 0});
        // The 12 added to the width covers the 8 that addText keeps free, so a text on one line
        // keeps its font size.
        plat::Label *line = addText({{}, size + QSizeF(12, 16)}, text, fontSize);
        line->setPosition({width / 2, middle});
        return line;
    };
    addLine(height * 2 / 8, plat::Bundle::text("KakaoPay failed"), 12)->setColour(Qt::red);
    addLine(height * 3 / 8, plat::Bundle::text("KakaoPay again"), 10);
    const plat::Label *widest = addLine(height * 4 / 8, plat::Bundle::text("KakaoPay help"), 10);
    addLine(height * 6 / 8 - 20, m_strMessage, 10)->setBorder(BorderWidth, Qt::darkGray);

    // Made after the texts because its width follows the help line; toBack() then puts it behind
    // them.
    auto *panel = m_pSheet->add(QRectF(0, 0, widest->frame().width() + 20, width * 5 / 8 + 40));
    panel->setPosition({width / 2, height * 3 / 8 - 10});
    panel->setBackground(Qt::darkGray);
    panel->toBack();
}
