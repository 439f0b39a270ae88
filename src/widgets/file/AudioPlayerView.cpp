#include "widgets/file/AudioPlayerView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/VideoView.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"

AudioPlayerView::AudioPlayerView(const QString &file) : VxModalView(SystemLib::getDeviceWindowRect())
{
    const bool isTablet = SystemLib::getUIUserInterfaceIdiom() == 1;
    const QSizeF size = isTablet ? QSizeF(540, 120) : QSizeF(320, 90);
    const double side = isTablet ? 50 : 35;

    plat::View *panel = add(QRectF({0, 0}, size));
    panel->setPosition(bounds().center());
    panel->setBackground(QColor::fromRgbF(0, 0, 0, 0.6F));
    panel->setBorder(3, QColor::fromRgbF(1, 1, 1, 0.5F));
    panel->setCorner(5);
    panel->setClips(true);

    const auto addButton = [&](int fromRight, const char *picture, void (AudioPlayerView::*tapped)()) {
        auto *button = panel->add<plat::Button>(QRectF(size.width() - fromRight * side - 5, 5, side, side));
        button->setBack(plat::Bundle::image(picture));
        button->onTap = [this, tapped](plat::Button &) { (this->*tapped)(); };
    };
    addButton(2, "zorel_img_manager_icon_delete", &AudioPlayerView::deleteRecordingFile);
    addButton(1, "zorel_img_manager_icon_closed", &AudioPlayerView::closePlayerView);

    m_pPlayer = panel->add<plat::VideoView>(QRectF(3, side + 5, size.width() - 6, size.height() - side - 5), true);
    m_pPlayer->onEnd = [this] { m_pPlayer->seek(0); };
    m_pPlayer->open(QUrl::fromLocalFile(file));
}

void AudioPlayerView::closePlayerView()
{
    m_pPlayer->pause();
    remove();
}

void AudioPlayerView::deleteRecordingFile()
{
    const auto answered = [self = QPointer(this)](int button, const QString &) {
        if (button != 1 || !self || !self->parentView())
            return;
        const auto deleted = self->onDelete;
        self->closePlayerView();
        if (deleted)
            deleted();
    };
    using plat::Bundle;
    plat::show({.text = Bundle::text("Delete Recording"),
                .buttons = {Bundle::text("Cancel"), Bundle::text("Delete")},
                .answered = answered});
}
