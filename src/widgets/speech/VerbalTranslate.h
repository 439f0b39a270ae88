#pragma once

#include "widgets/speech/TranslationCloudFree.h"
#include "widgets/speech/VerbalAtom.h"

class Input;
class VerbalTranslateAttrib;
class VerbalTTS;

// Translates the text of an input, of its record or of a file into another input, and may have the result spoken.
class VerbalTranslate : public VerbalAtom, private TranslationDelegate
{
    STORED_CLASS(VerbalTranslate, VerbalAtom)
public:
    // The record says what is translated; the text is for the script. False: the translation failed.
    bool startTranslate(QString text);

    void closeAtom() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    QString iconName() const override { return "verbal_trans_icon"; }
    bool hasOutline() const override;
    const char *execute() override { return startTranslate(m_strSourceText) ? nullptr : "No translation"; }

private:
    void setTextWithResult(const QString &result) override;
    void receiveTranslate(const QString &result) override;

    TranslationCloudFree &initTranslationCloud();
    [[nodiscard]] bool takeSourceText(const VerbalTranslateAttrib &attrib, const QString &text); // false: no file
    Input *targetAtom() const;
    VerbalTTS *verbalTTS() const;
    ScriptResult rawConfigTranslate(const CVarArrayX &args, VariantX &value);

    static const ScriptAction<VerbalTranslate> s_actions[];
    std::optional<TranslationCloudFree> m_translationCloud;
    QString m_strSourceText;
};
