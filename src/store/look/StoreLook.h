#pragma once

#include <QColor>
#include <QFont>
#include <QImage>

struct MarketAppInfo;
class MarketManager;

namespace plat {
class Button;
class ImageView;
class Label;
class TextBox;
class View;
} // namespace plat

// The colours and small pieces that the store's screens have in common.
struct StoreLook
{
    static constexpr QColor blue{41, 171, 226};
    static constexpr QColor pink{255, 117, 123};
    static constexpr QColor darkGrey{99, 101, 99};
    static constexpr QColor grey{156, 156, 156};
    static constexpr QColor line{230, 230, 230};
    static constexpr QColor bar{248, 248, 248};

    static plat::Label *addLabel(plat::View &parent, const QRectF &frame, const QString &text, double fontSize,
                                 const QColor &colour, Qt::Alignment alignment = Qt::AlignLeft);
    static plat::Label *addBoldLabel(plat::View &parent, const QRectF &frame, const QString &text, double fontSize,
                                     const QColor &colour, Qt::Alignment alignment = Qt::AlignLeft);
    static plat::ImageView *addImage(plat::View &parent, const QRectF &frame, const QImage &image = {}); // fitted
    static plat::Label *addParagraph(plat::View &parent, QPointF at, double width, const QString &text, double fontSize,
                                     const QColor &colour);                       // as high as its lines
    static QFont fittingFont(const QString &text, double fontSize, double width); // smaller where the text needs that

    static plat::TextBox *addTextField(plat::View &parent, const QRectF &frame); // one line
    static plat::TextBox *addTextView(plat::View &parent, const QRectF &frame);  // many lines

    // Rounded: blue on clear, and white on a colour.
    static plat::Button *addOutlinedButton(plat::View &parent, const QRectF &frame, const QString &title,
                                           double fontSize, std::function<void()> onTap);
    static plat::Button *addFilledButton(plat::View &parent, const QRectF &frame, const QString &title, double fontSize,
                                         const QColor &fill, const QColor &border, std::function<void()> onTap);
    static plat::Button *addMoreButton(plat::View &parent, const QRectF &frame, std::function<void()> onTap);

    // Makes two buttons the tick boxes of a login. Who is logged in automatically has his ID saved too.
    static void linkLoginBoxes(plat::Button &autoLogin, plat::Button &saveID);
    // How far a dialog must rise to end above the keyboard. 0 on a tablet.
    static double keyboardLift(const plat::View &dialog);

    static void showNotice(const QString &message); // no title, one button
    static void showInstallResult(bool isInstalled, std::function<void()> onRead);
    static QString noConnection();
    static QString wrongLogin();

    static QString priceText(int price);
    static QString stateText(const MarketAppInfo &app); // the price, unless it is installed

    struct Stars
    {
        QString full = "rating_store_full", half = "rating_store_half", empty = "rating_store_empty";
        double side = 16;
    };
    static QImage getScoreImage(const QString &score) { return getScoreImage(score, Stars()); }
    static QImage getScoreImage(const QString &score, const Stars &stars); // five; any fraction makes a half

    static void loadIcon(plat::ImageView &view, const MarketManager &market, const MarketAppInfo &app);
    static QImage loadedIcon(const plat::ImageView &view); // null while it shows the placeholder
};
