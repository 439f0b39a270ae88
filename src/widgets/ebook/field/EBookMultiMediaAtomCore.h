#pragma once

#include "engine/roles/AnimatedPicture.h"
#include "engine/widget/bases/FileValue.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/dialogs/SimplePopupView.h"
#include "widgets/ebook/field/MultiMediaContent.h"
#include "widgets/ebook/field/MultiMediaStage.h"
#include "widgets/ebook/field/MultiMediaTransfer.h"

#include <optional>

class MultiMediaFieldView;

namespace plat {
class TextBox;
}

// A database field that takes and shows a text, pictures, a film or a sound, with a caption and a thumbnail.
class EBookMultiMediaAtomCore : public Touch, public AnimatedPicture, private SimplePopupViewDelegate
{
    STORED_CLASS(EBookMultiMediaAtomCore, Touch)
public:
    void setContentString(const QString &text, bool changeFlag) override;
    void initControl() override;
    void loadEnding() override;
    bool saveEnding(int result) override;
    void closeAtom() override;
    void stopSounds() override;
    void stopAllSounds() override { stopSounds(); }
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    bool isDropTarget() const override { return true; }
    void stopGifAfterFade() override {}
    void stopVoices() override;

private:
    // The content is built anew only when one of these changes, so that a redraw ends neither typing nor a film.
    struct Shown
    {
        QString value;
        qint64 rowId = 0; // each load makes new rows, which may have other thumbnails
        bool operator==(const Shown &) const = default;
    };

    MultiMediaFieldView *view() const;
    bool takesInput() const;
    Shown wanted() const;
    qint64 rowId() const;
    MultiMediaTransfer &transfer();
    QStringList savedPaths() const;
    bool isNewRecord() const;         // which has no stored thumbnail yet
    bool storedThumbnailFits() const; // the content is still that of the stored thumbnail
    void replaceThumbnail(const QImage &image) { m_value.state().notes = image; } // until the save
    bool saveThumbnailsOfRows();
    template <class... Args>
    auto whileShown(std::function<void(Args...)> call); // late answers for other content are dropped

    void rebuild();
    void createMultiMedia();
    void showContent();
    void showThumbnail();
    void resetContentWidgets();
    void setSubTextInfo();
    void showSlideImageView(int index);

    void chooseKind(int kind);
    void beginTextEditing(const QString &text);
    bool mayChange(plat::TextBox &box, int from, const QString &added);
    void textEditingEnded();
    void pick(plat::Cameras::Source source, const std::function<void(const plat::Cameras::Taken &)> &take);
    void takeContent(int kind, const plat::Cameras::Taken &taken);
    void writeValue();
    void showMenu();
    void showDialogViewOfThumbnail();
    void pickThumbnail();
    void selectedSimplePopupRow(int row) override;
    void setThumbnailSource(int cut, const QString &path);

    std::optional<Shown> m_shown;
    MultiMediaContent m_content;
    MultiMediaTransfer m_transfer{*this};
    MultiMediaStage m_stage{*this};
    QImage m_thumbnailImage;
    FileValue m_value{*this};           // with the new thumbnail
    QSizeF m_builtFor;                  // the size of its rectangle
    QPointer<SimplePopupView> m_pPopup; // belongs to the form's screen
};
