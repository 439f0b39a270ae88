#pragma once

#include "platform/scroll/ScrollOwner.h"
#include "widgets/ebook/picture/EBookImage.h"

// One picture on a book page. Two fingers can enlarge a picture of natural size.
class EBookSingleImage : public EBookImage, private plat::ScrollOwner
{
    STORED_CLASS(EBookSingleImage, EBookImage)
public:
    void refreshControl() override;
    void refreshControlHidden(bool hidden) override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    bool startsHidden() const override;
    bool courseStudyExecute(CAtom *sender) override;

private:
    void setItems(plat::View &content) override;
    ScriptResult set_ImagetProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    plat::View *zoomed(plat::ScrollView &) override { return m_pImageView; }

    bool hasRecording() const;
    void tap();

    QPointer<plat::View> m_pImageView; // the view that can be enlarged
};
