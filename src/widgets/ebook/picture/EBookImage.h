#pragma once

#include "engine/roles/AnimatedPicture.h"
#include "engine/widget/AtomDrag.h"
#include "engine/widget/ScriptMember.h"
#include "foundation/io/HttpLib.h"
#include "widgets/ebook/base/EBookTouch.h"
#include "widgets/ebook/picture/GifPlayer.h"

class EBookImageAttrib;
class ImageEntryView;

// The base of the single picture, the grid and the slide show: their voices, touches and script members. Each lays its
// pictures out when it is first drawn, and again when a script has given it others.
class EBookImage : public EBookTouch, public AnimatedPicture
{
    STORED_CLASS(EBookImage, EBookTouch)
public:
    EBookImage();
    ~EBookImage() override;
    void serialize(CArchiveX &archive) override;
    void closeAtom() override;
    void stopSounds() override; // the picture stands still too: the page is left
    void drawItem() override;
    void refreshControl() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    void longPressGesture(plat::Gesture &gesture) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool isDropTarget() const override { return true; }
    void initDrawItem() override;
    void stopGifAfterFade() override { m_gif.stopGif(); }
    void stopVoices() override { soundManager().stop(); }

    void setMultiMediaMode(bool on) { m_bMultiMediaMode = on; } // in a multimedia field a missing picture shows nothing

protected:
    QString runTimeName() const override { return "Runtime_EBookImage"; }
    virtual void setItems(plat::View & /*content*/) {} // fills an empty view of the widget's size; raises no event
    virtual void gifAnimationWhenOpenForm();
    virtual void setSlideImageIndex(int /*index*/) {} // from 0, as a script asks for it
    virtual ScriptResult set_ImagetProperty(int id, const CVarArrayX &args, const VariantX &value);

    bool layOut(); // replaces the former views. false: there is no view or no record
    bool isLaidOut() const { return m_pContent; }
    ImageEntryView *addEntry(plat::View &parent, int number, QSizeF cell);
    bool takesClicks() const;       // in a book, unless it is disabled
    void atomAnimationTouchEvent(); // all that follows a click
    void playVoice(int number);     // from its start, as the only sound of the page
    QString getFullPath(const QString &relativePath) const;
    void showFile(const QString &path); // as the first picture, if the file exists
    static void readFile(const QString &path);

    GifPlayer m_gif;
    int m_nSlideIndex = 0; // from 0

private:
    void gifEnded();
    void removeContent();
    void redrawAll();
    QString sourceOf(const QString &name, bool isOnServer) const;
    ScriptResult get_ImageProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_SlideProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_HiddenProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_DragProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult startPlaySound(const CVarArrayX &args, VariantX &value);
    ScriptResult stopPlaySound(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<EBookImage> s_members[];
    static const ScriptAction<EBookImage> s_actions[];
    QPointer<plat::View> m_pContent; // belongs to the widget's view
    AtomDrag m_drag{*this};
    HttpLib m_unseen; // fetches what scripts ask for without showing it
    bool m_bMultiMediaMode = false;
    bool m_bTellsGifEnd = false;
};
