/*
 * Builds what the KakaoPay result screens share: a white view, a sheet below the status bar and an
 * OK button. loadView makes the sheet before it calls addTexts, because derived classes place
 * their labels on it through addText.
 */
#include "widgets/payment/KakaoPayResultView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

void KakaoPayResultView::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
    const QRectF screen = view()->bounds();
    m_pSheet = view()->add(screen.adjusted(0, plat::Device::current().statusBar, 0, 0));
    // The sizes are those of the whole screen, but positions count from the sheet's top: with a
    // status bar of 20, a label at 100 stands at 120 on the screen.
    addTexts(screen.width(), screen.height());

    auto *button =
        m_pSheet->add<plat::Button>(QRectF(0, 0, screen.width() / 6, screen.height() / 12), plat::Bundle::text("OK"));
    button->setPosition({screen.width() / 2, screen.height() * 7 / 8});
    button->setTitleColour(QColor(0, 122, 255));
    button->setBorder(BorderWidth, Qt::darkGray);
    button->setCorner(5);
    button->onTap = [this](plat::Button &) { dismiss(false); };
}

plat::Label *KakaoPayResultView::addText(const QRectF &frame, const QString &text, double fontSize)
{
    constexpr double SmallestFont = 9;
    const auto fits = [&](double points) {
        const QSizeF size = plat::textSize(text, plat::systemFont(points, plat::Bold));
        return size.width() <= frame.width() - 8 && size.height() <= frame.height();
    };
    // Goes down one point at a time: 11.5 tries 10.5 and 9.5 and may end at 8.5. A size of 9 or
    // less is taken without measuring.
    while (fontSize > SmallestFont && !fits(fontSize))
        --fontSize;
    auto *label = m_pSheet->add<plat::Label>(frame, text);
    label->setFont(plat::systemFont(fontSize, plat::Bold));
    label->setAlign(Qt::AlignCenter);
    label->setLines(0);
    return label;
}
