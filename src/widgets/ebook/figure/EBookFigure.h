#pragma once

#include "engine/roles/SpokenText.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/ebook/base/EBookTouch.h"
#include "widgets/ebook/rich/RichTextEffects.h"

// A shape on a book page, with a rich text inside. A tap starts its voice, or stops it.
class EBookFigure : public EBookTouch, public RichTextEffects, public SpokenText
{
    STORED_CLASS(EBookFigure, EBookTouch)
public:
    void playSounds();

    void serialize(CArchiveX &archive) override;
    void initControl() override;
    bool actionAtomExecute(CAtom *sender) override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    void onCheckTap() override; // on its text
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    QString ttsString() const override;

private:
    void build();
    bool narratesAtTap() const;

    static const ScriptMember<EBookFigure> s_members[];
    static const ScriptAction<EBookFigure> s_actions[];
    QPointer<RichTextView> m_pTextView; // belongs to its control
    QSizeF m_builtFor;                  // the size of the widget's rectangle
};
