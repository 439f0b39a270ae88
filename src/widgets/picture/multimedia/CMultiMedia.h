#pragma once

#include "engine/widget/bases/Touch.h"
#include "platform/services/Cameras.h"

#include <optional>

class MediaFiles;
class MultiMediaImageView;

namespace plat {
class Button;
class TextBox;
class VideoView;
} // namespace plat

// A field that holds a text, pictures, or a clip with film or sound. An empty field offers a button for each of them;
// the menu button empties the field again.
class CMultiMedia : public Touch
{
    STORED_CLASS(CMultiMedia, Touch)
public:
    ~CMultiMedia() override;

    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void closeAtom() override;
    void stopSounds() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;

private:
    // The views are built anew only when one of these changes, so that a redraw ends neither typing nor a clip.
    struct Shown
    {
        QString value;
        QSizeF size;
        qint64 row = 0; // the id of the row in a list
        bool operator==(const Shown &) const = default;
    };

    bool isEditable() const;
    bool takesInput() const;

    void setMultiMedia();
    void initDefault();
    void initText(const QString &text);
    void initImage(const MediaFiles &files);
    void showPictures(const QByteArrayList &pictures);
    void initMedia(const MediaFiles &files);
    plat::Button *addButton(const char *picture, QPoint centre, const std::function<void()> &pressed);
    void addMenuButton(int sevenths); // of the height
    void showChoices(bool shown);

    void textButtonPressed();
    void takeLetters();
    void textFieldFinished();
    QString keepInGallery(const QString &file) const;
    void pick(plat::Cameras::Source source, bool videosToo, const char *logLine);
    void menuSet();
    void openViewer(const QByteArrayList &pictures, int index);
    void closeMultiMediaImageView();

    std::optional<Shown> m_shown;
    QPointer<plat::View> m_pContent; // belongs to the control; the next four belong to the content
    QList<QPointer<plat::Button>> m_choiceButtons;
    QPointer<plat::Button> m_pMenuButton;
    QPointer<plat::TextBox> m_pTextField;
    QPointer<plat::VideoView> m_pPlayer;
    QPointer<MultiMediaImageView> m_pViewer; // belongs to the form's screen
    QList<std::shared_ptr<void>> m_downloads;
};
