/*
 * Lays out the receipt of an order as a title, a thanks box and a table of names and values. Sizes
 * follow the screen, and addText of the base shrinks fonts that do not fit.
 */
#include "widgets/payment/KakaoPayApprovalView.h"

#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"

void KakaoPayApprovalView::addTexts(double width, double height)
{
    const double margin = width / 8;
    const double rowHeight = height / 10 - 20;
    // On a screen of 400 by 800 a row starts at 30 and is 340 wide and 60 high, so it stands out
    // 20 beyond the title box on both sides.
    const QRectF row(margin - 20, 0, width - 2 * margin + 40, rowHeight);
    const auto addBox = [this](const QRectF &frame, const QString &text, double fontSize) {
        plat::Label *box = addText(frame, text, fontSize);
        box->setBorder(BorderWidth, Qt::darkGray);
        box->setCorner(5);
        return box;
    };
    addBox({margin, height / 8, width - 2 * margin, height / 10}, plat::Bundle::text("KakaoPay done"), height / 20)
        ->setColour(Qt::yellow);
    addBox(row.translated(0, height * 2 / 8), plat::Bundle::text("KakaoPay thanks"), rowHeight / 4);
    const QRectF section = row.translated(0, height * 3 / 8);
    // The box stays empty and the heading is a label of its own, so its text can start 8 in from
    // the border.
    addBox(section, "", 1);
    addText(section.adjusted(8, 0, 0, 0), plat::Bundle::text("Order details"), rowHeight / 3 + 2)
        ->setAlign(Qt::AlignLeft | Qt::AlignVCenter);

    const std::pair<const char *, QString> rows[] = {
        {"Order number", m_order.id}, {"Buyer", m_order.buyer}, {"Product", m_order.product}, {"Quantity", "1"},
        {"Amount", m_order.amount},
    };
    const double column = row.width() / 4;
    // At a height of 800 the five rows run from about 356 to 656 and end just above the button,
    // which starts near 667.
    double top = height * 4 / 9;
    for (const auto &[name, value] : rows) {
        plat::Label *nameCell = addText({row.left(), top, column, rowHeight}, plat::Bundle::text(name), rowHeight / 3);
        nameCell->setBackground(Qt::darkGray);
        nameCell->setBorder(BorderWidth, Qt::black);
        plat::Label *valueCell = addText({row.left() + column, top, 3 * column, rowHeight}, value, rowHeight / 3);
        valueCell->setBackground(Qt::white);
        valueCell->setBorder(BorderWidth, Qt::black);
        top += rowHeight;
    }
}
