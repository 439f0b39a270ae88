#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"

#include <QImage>

// An icon that has a picture analysed: its text, its objects, a face's expression, or the web pages that show it. The
// result goes to another widget, or opens as a page.
class VerbalITT : public Look
{
    STORED_CLASS(VerbalITT, Look)
public:
    void initControl() override;
    bool actionAtomExecute(CAtom *sender) override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    // These three functions answer the text for a user who has tapped in vain; nullptr: all is well.
    const char *startRecognize();
    const char *takePhoto();
    const char *recognize(const QImage &image); // a null image only ends the recognition
    QImage imageOfWidget(const QString &name) const;
    QImage requestImageDataWithUrl(const QString &text) const; // an address, or a path in the app
    CAtom *atomNamed(const QString &name) const;               // finds no widget that stands in a list
    void output(const QString &result);

    ScriptResult raw_StartRecognize(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_ConfigDetection(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<VerbalITT> s_members[];
    static const ScriptAction<VerbalITT> s_actions[];
    QImage m_photo; // shows in place of the icon
};
