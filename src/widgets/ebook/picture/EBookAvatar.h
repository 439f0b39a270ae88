#pragma once

#include "engine/roles/AnimatedPicture.h"
#include "engine/roles/AnimationAvatar.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/ebook/base/EBookTouch.h"

#include <QImage>

namespace plat {
class ImageView;
} // namespace plat

// A moving character on a book page. Its pictures come from the avatar server once, and then stay in Documents.
class EBookAvatar : public EBookTouch, public AnimationAvatar, public AnimatedPicture
{
    STORED_CLASS(EBookAvatar, EBookTouch)
public:
    void closeAtom() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void setAvatarGIF(const QString &name) override;
    void stopGifAfterFade() override; // the picture stands still on its last frame

private:
    void download(const QString &folder, const QString &name, const QString &cacheFile);
    bool show(const QByteArray &bytes); // false: the bytes are no picture
    void addPicture(const QImage &image);
    void removePicture();

    static const ScriptAction<EBookAvatar> s_actions[];
    QPointer<plat::ImageView> m_pView; // belongs to the widget's view
    QImage m_lastImage;
    std::shared_ptr<void> m_download;
    bool m_bStarted = false; // drawn, or given a picture by an animation
};
