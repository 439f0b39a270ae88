/*
 * Fetches a source text, has it translated, shows the result in an input and may have it spoken.
 * startTranslate() drives this, and since the request blocks, setTextWithResult() and
 * receiveTranslate() run before it goes on. The speech follows later as a delayed call. Each path
 * has to complete the action once, either here at a failure or in the code that handles the
 * result.
 */
#include "widgets/speech/VerbalTranslate.h"

#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/input/text/Input.h"
#include "widgets/speech/VerbalTTS.h"
#include "widgets/speech/VerbalTranslateAttrib.h"

namespace {

using Record = VerbalTranslateAttrib;

constexpr double speechDelay = 0.1; // seconds in which the result comes onto the screen
const QString speechCall = QStringLiteral("speech");

} // namespace

bool VerbalTranslate::startTranslate(QString text)
{
    const auto *attrib = getAttrib<Record>();
    if (!attrib || hasClosed())
        return true;
    TranslationCloudFree &cloud = initTranslationCloud();
    if (VerbalTTS *speaker = verbalTTS())
        speaker->speakFor(this, m_strSourceText);
    // Fails only for a missing file; the action must be completed here, as no request follows.
    if (!takeSourceText(*attrib, text)) {
        atomExecuteComplte();
        return false;
    }
    if (m_strSourceText.isEmpty())
        raiseNestedEvent(WidgetEvent::TranslationStarted, CVarArrayX::arguments({text}));
    // Languages set by a script stay. The record fills in only those that are empty.
    if (cloud.sourceLanguage.isEmpty())
        cloud.sourceLanguage = attrib->strSourceLanguage();
    if (cloud.targetLanguage.isEmpty())
        cloud.targetLanguage = attrib->strTargetLanguage();
    if (cloud.requestTranslate(m_strSourceText))
        return true;
    // After a success receiveTranslate() sees to the completion. An empty text also lands here,
    // but it counts as nothing to do and not as a failure, hence true.
    atomExecuteComplte();
    return m_strSourceText.isEmpty();
}

void VerbalTranslate::closeAtom()
{
    // The delayed call captures this widget and must not speak after the close.
    m_calls.cancel(speechCall);
}

const ScriptAction<VerbalTranslate> VerbalTranslate::s_actions[] = {
    {2, 2021, &VerbalTranslate::raw_Execute}, // translate
    {3, Configure, &VerbalTranslate::rawConfigTranslate},
};

ScriptResult VerbalTranslate::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

bool VerbalTranslate::hasOutline() const
{
    return appSetting() && appSetting()->isFolbry();
}

void VerbalTranslate::setTextWithResult(const QString &result)
{
    // Writes straight to the text view, if the input has one, before receiveTranslate() sets the
    // content itself.
    if (const Input *target = targetAtom(); target && target->VxTextView())
        target->VxTextView()->setText(result);
}

void VerbalTranslate::receiveTranslate(const QString &result)
{
    // No completion here: requestTranslate() returns false for an empty result, and
    // startTranslate() then completes the action. Doing it here too would complete it twice.
    if (result.isEmpty())
        return;
    const QString language = m_translationCloud->targetLanguage; // the script may set another for the next text
    if (Input *target = targetAtom())
        target->setContentString(result, false);
    raiseEvent(WidgetEvent::TranslationReceived, CVarArrayX::arguments({result}));
    // The event may have run a script, so the input is looked up again instead of reusing the
    // earlier pointer.
    if (Input *target = targetAtom())
        target->setContentString(result, true);
    // Without a speaker, or after a script has closed the widget, the action ends here.
    if (!verbalTTS() || hasClosed())
        return atomExecuteComplte();
    // Result and language are copied, because both may change before the call runs. The speaker is
    // looked up again for the same reason, and the action is completed even if it has gone.
    const auto speak = [this, result, language] {
        if (VerbalTTS *speaker = verbalTTS()) {
            speaker->setVoiceLanguage(language);
            speaker->startVoice(result);
        }
        atomExecuteComplte();
    };
    m_calls.after(speechDelay, speak, speechCall);
}

TranslationCloudFree &VerbalTranslate::initTranslationCloud()
{
    if (m_translationCloud)
        return *m_translationCloud;
    TranslationCloudFree &cloud = m_translationCloud.emplace();
    cloud.delegate = this;
    // Without a record the languages stay at the defaults of TranslationCloudFree, "ko" to "en".
    if (const auto *attrib = getAttrib<Record>()) {
        cloud.sourceLanguage = attrib->strSourceLanguage();
        cloud.targetLanguage = attrib->strTargetLanguage();
    }
    return cloud;
}

bool VerbalTranslate::takeSourceText(const Record &attrib, const QString &text)
{
    const QString &value = attrib.strInputValue();
    // The named input is read at this moment, and `text` goes unused. If no input has that name,
    // the value itself is translated: "Hello" stands for "Hello".
    if (attrib.inputMethod() == Record::FromText) {
        const Input *source = findExactly<Input>(value);
        m_strSourceText = source ? source->getContentString(true) : value;
    } else if (!text.isEmpty() && text == value) {
        m_strSourceText = text;
    } else if (attrib.inputMethod() == Record::FromFile) {
        const QString path = getFilePath(value);
        const std::optional<QString> content = getTxtFileString(path);
        // The earlier source text is kept, but false stops startTranslate() before it could be
        // sent again.
        if (!content) {
            VxLog::error("VerbalTranslate startTranslate no file : " + path);
            return false;
        }
        m_strSourceText = *content;
    }
    return true;
}

Input *VerbalTranslate::targetAtom() const
{
    const auto *attrib = getAttrib<Record>();
    const bool writes =
        attrib && (attrib->outputMethod() == Record::ToInput || attrib->outputMethod() == Record::ToInputAndSpeech);
    // Looked up at each call, so callers must expect nullptr when the output method writes to no
    // input or the name is not that of an Input.
    return writes ? findExactly<Input>(attrib->strOutputValue()) : nullptr;
}

VerbalTTS *VerbalTranslate::verbalTTS() const
{
    const auto *attrib = getAttrib<Record>();
    const bool speaks = attrib && attrib->outputMethod() == Record::ToInputAndSpeech;
    // Any other output method gives nullptr, which callers take to mean that nothing is spoken.
    return speaks ? findExactly<VerbalTTS>(attrib->strOutputTTS()) : nullptr;
}

ScriptResult VerbalTranslate::rawConfigTranslate(const CVarArrayX &args, VariantX &)
{
    // Both languages are required; with one alone neither is changed.
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    TranslationCloudFree &cloud = initTranslationCloud();
    cloud.sourceLanguage = args[1].toStringX();
    cloud.targetLanguage = args[2].toStringX();
    return ScriptResult::Done;
}
