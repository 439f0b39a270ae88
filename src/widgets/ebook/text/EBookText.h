#pragma once

#include "engine/roles/SpokenText.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/ebook/base/EBookTouch.h"
#include "widgets/ebook/rich/RichTextEffects.h"

class EBookTextAttrib;
class ReadAlong;
struct RichText;

// A rich text on a book page. A tap has its voice read it, and the words may change colour meanwhile.
class EBookText : public EBookTouch, public RichTextEffects, public SpokenText
{
    STORED_CLASS(EBookText, EBookTouch)
public:
    void playSounds();
    void pauseSounds();
    void resumeSounds();
    QString plainText() const; // as it is shown
    // For a text that a multimedia field has made: its data may be plain text, and a tap hands that to `edit`.
    void setMultiMediaEditor(std::function<void(const QString &text)> edit) { m_editInMultiMedia = std::move(edit); }

    void serialize(CArchiveX &archive) override;
    void initControl() override;
    void stopSounds() override;
    bool actionAtomExecute(CAtom *sender) override;
    void onCheckTap() override; // also on the letters of a wave
    void drawItem() override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool courseStudyExecute(CAtom *button) override;
    void initDrawItem() override;
    void audioPlayerDidFinish() override;
    QString ttsString() const override;

private:
    void build();
    void buildText(plat::View &box, const EBookTextAttrib &attrib);
    void addReadAlong(plat::View &box, const QRectF &frame, const EBookTextAttrib &attrib);
    RichText textToShow(const EBookTextAttrib &attrib) const;
    void changeBoundStatus();

    void startVoice(CAtom *courseButton);
    void actionSingleTap();
    bool isSounds() const;

    ScriptResult raw_Voice(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Text(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<EBookText> s_members[];
    static const ScriptAction<EBookText> s_actions[];
    QPointer<RichTextView> m_pTextView; // text view and read-along belong to the control
    QPointer<ReadAlong> m_pReadAlong;
    std::optional<QSizeF> m_builtFor;       // the size of the widget's rectangle; nothing: the next drawing builds
    std::optional<double> m_dBoundHeight;   // the height that the bound widgets have followed
    std::optional<QString> m_strScriptText; // in place of the record's text
    std::function<void(const QString &)> m_editInMultiMedia;
};
