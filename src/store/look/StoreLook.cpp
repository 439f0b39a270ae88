#include "store/look/StoreLook.h"

#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/ImageLoader.h"
#include "foundation/values/LeadingNumber.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "store/market/MarketManager.h"

#include <QPainter>

#include <cmath>

namespace {

QImage noIcon()
{
    return plat::Bundle::image("noIcon");
}

plat::Button *addButton(plat::View &parent, const QRectF &frame, const QString &title, const QFont &font,
                        const QColor &colour, std::function<void()> onTap)
{
    auto *button = parent.add<plat::Button>(frame, title);
    button->label().setFont(font);
    button->setTitleColour(colour);
    button->onTap = [onTap = std::move(onTap)](plat::Button &) { onTap(); };
    return button;
}

} // namespace

plat::Label *StoreLook::addLabel(plat::View &parent, const QRectF &frame, const QString &text, double fontSize,
                                 const QColor &colour, Qt::Alignment alignment)
{
    auto *label = parent.add<plat::Label>(frame, text);
    label->setFont(plat::systemFont(fontSize));
    label->setColour(colour);
    label->setAlign(alignment | Qt::AlignVCenter);
    return label;
}

plat::Label *StoreLook::addBoldLabel(plat::View &parent, const QRectF &frame, const QString &text, double fontSize,
                                     const QColor &colour, Qt::Alignment alignment)
{
    plat::Label *label = addLabel(parent, frame, text, fontSize, colour, alignment);
    label->setFont(plat::systemFont(fontSize, plat::Bold));
    return label;
}

plat::ImageView *StoreLook::addImage(plat::View &parent, const QRectF &frame, const QImage &image)
{
    auto *view = parent.add<plat::ImageView>(frame, image);
    view->setMode(plat::ImageView::Fit);
    return view;
}

plat::Label *StoreLook::addParagraph(plat::View &parent, QPointF at, double width, const QString &text, double fontSize,
                                     const QColor &colour)
{
    const double height = plat::textSize(text, plat::systemFont(fontSize), {width, 0}).height();
    plat::Label *label = addLabel(parent, {at, QSizeF(width, height)}, text, fontSize, colour);
    label->setLines(0);
    return label;
}

QFont StoreLook::fittingFont(const QString &text, double fontSize, double width)
{
    static constexpr double smallest = 9;
    while (fontSize > smallest && plat::textSize(text, plat::systemFont(fontSize)).width() > width)
        --fontSize;
    return plat::systemFont(fontSize);
}

plat::TextBox *StoreLook::addTextField(plat::View &parent, const QRectF &frame)
{
    auto *field = parent.add<plat::TextBox>(frame);
    field->setFont(plat::systemFont(14));
    field->setBackground(Qt::white);
    field->setBorder(1, plat::Colours::line);
    field->setCorner(5);
    field->setPadding({7, 0, 7, 0});
    field->setClearButton(true);
    return field;
}

plat::TextBox *StoreLook::addTextView(plat::View &parent, const QRectF &frame)
{
    auto *view = parent.add<plat::TextBox>(frame, true);
    view->setFont(plat::systemFont(16));
    view->setBackground(Qt::white);
    view->setBorder(2, {128, 128, 128, 128});
    view->setCorner(5);
    view->setPadding({7, 5, 7, 5});
    return view;
}

plat::Button *StoreLook::addOutlinedButton(plat::View &parent, const QRectF &frame, const QString &title,
                                           double fontSize, std::function<void()> onTap)
{
    plat::Button *button = addFilledButton(parent, frame, title, fontSize, Qt::transparent, blue, std::move(onTap));
    button->setTitleColour(blue);
    return button;
}

plat::Button *StoreLook::addFilledButton(plat::View &parent, const QRectF &frame, const QString &title, double fontSize,
                                         const QColor &fill, const QColor &border, std::function<void()> onTap)
{
    plat::Button *button = addButton(parent, frame, title, plat::systemFont(fontSize), Qt::white, std::move(onTap));
    button->setBackground(fill);
    button->setBorder(1, border);
    button->setCorner(5);
    return button;
}

plat::Button *StoreLook::addMoreButton(plat::View &parent, const QRectF &frame, std::function<void()> onTap)
{
    return addButton(parent, frame, plat::Bundle::text("More ❯"), plat::systemFont(12, plat::Bold), grey,
                     std::move(onTap));
}

void StoreLook::linkLoginBoxes(plat::Button &autoLogin, plat::Button &saveID)
{
    autoLogin.onTap = saveID.onTap = [&autoLogin, &saveID](plat::Button &box) {
        box.setSelected(!box.isSelected());
        if (autoLogin.isSelected())
            saveID.setSelected(true);
    };
}

double StoreLook::keyboardLift(const plat::View &dialog)
{
    const plat::Device &device = plat::Device::current();
    const double keyboardTop = dialog.parentView()->bounds().height() - device.keyboard;
    return device.tablet ? 0 : qMax(0.0, dialog.frame().bottom() - keyboardTop);
}

void StoreLook::showNotice(const QString &message)
{
    VxAlertView::showSimpleAlertViewWithTitle("", message, plat::Bundle::text("OK"));
}

void StoreLook::showInstallResult(bool isInstalled, std::function<void()> onRead)
{
    plat::show({.text = plat::Bundle::text(isInstalled ? "Installed App" : "Fail to Install"),
                .buttons = {plat::Bundle::text("OK")},
                .answered = [onRead = std::move(onRead)](int, const QString &) { onRead(); }});
}

QString StoreLook::noConnection()
{
    return MarketReply::noConnection() + '.';
}

QString StoreLook::wrongLogin()
{
    return plat::Bundle::text("Check login");
}

QString StoreLook::priceText(int price)
{
    return price != 0 ? "₩" + QString::number(price) : plat::Bundle::text("Free");
}

QString StoreLook::stateText(const MarketAppInfo &app)
{
    if (app.status == MarketAppInfo::NotInstalled)
        return priceText(app.price);
    return plat::Bundle::text(app.status == MarketAppInfo::OtherVersion ? "Update" : "Installed");
}

QImage StoreLook::getScoreImage(const QString &score, const Stars &stars)
{
    static constexpr int count = 5;
    const double value = LeadingNumber(score).toDouble(), whole = std::trunc(value);
    return plat::drawn({count * stars.side, stars.side}, [&](QPainter &painter) {
        for (int i = 0; i < count; ++i) {
            const QString &name = i < whole ? stars.full : i == whole && value != whole ? stars.half : stars.empty;
            plat::Picture(plat::Bundle::image(name)).paint(painter, {i * stars.side, 0, stars.side, stars.side});
        }
    });
}

void StoreLook::loadIcon(plat::ImageView &view, const MarketManager &market, const MarketAppInfo &app)
{
    view.setPicture(noIcon());
    ImageLoader::setImageURL(&view, market.getAppIconImageURL(app), noIcon());
}

QImage StoreLook::loadedIcon(const plat::ImageView &view)
{
    const QImage shown = view.picture().image;
    return shown == noIcon() ? QImage() : shown;
}
