#include "widgets/social/LoginButton.h"

#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/social/BaseOpenAuth.h"

#include <QPainter>

namespace {

enum DisplayType { OwnLanguage, English, Icon };

constexpr double Height = 48;
constexpr double Width = 280;
constexpr double Scale = 3; // sharp in a widget that is larger

const struct
{
    const char *picture;
    QRgb back, text;
} Looks[] = {
    {"NaverLogin", 0x03b050, 0xffffff},    {"KakaoLogin", 0xfee500, 0x2b2200},   {"GoogleLogin", 0xffffff, 0x3c4043},
    {"FacebookLogin", 0x1877f2, 0xffffff}, {"TwitterLogin", 0x1d9bf0, 0xffffff}, {"appleLogin", 0x000000, 0xffffff},
};

} // namespace

QImage loginButtonImage(int oauthKind, int displayType)
{
    const auto provider = BaseOpenAuth::createOpenAuth(oauthKind);
    if (!provider)
        return {};
    const auto &look = Looks[oauthKind];
    const char *ending = displayType == English ? "_E" : displayType == Icon ? "_icon" : "";
    if (const QImage own = plat::Bundle::image(QString(look.picture) + ending); !own.isNull())
        return own;
    const QString name = provider->serviceName();
    const QRectF area(0, 0, displayType == Icon ? Height : Width, Height);
    const auto draw = [&](QPainter &painter) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QColor(look.back).darker(120));
        painter.setBrush(QColor(look.back));
        const double radius = displayType == Icon ? Height / 2 : 8;
        painter.drawRoundedRect(area.adjusted(0.5, 0.5, -0.5, -0.5), radius, radius);
        painter.setPen(QColor(look.text));
        painter.setFont(plat::systemFont(22, plat::Bold));
        plat::drawText(painter, QRectF(0, 0, Height, Height), name.left(1), Qt::AlignCenter);
        if (displayType == Icon)
            return;
        painter.setFont(plat::systemFont(16, plat::Bold));
        plat::drawText(painter, area,
                       displayType == English ? "Log in with " + name : plat::Bundle::text(name + " Login"),
                       Qt::AlignCenter);
    };
    return plat::drawn(area.size(), draw, Scale);
}
