/*
 * Finds the text to speak, hands it to a TTSManager and reports the end. A text of the widget's
 * own outranks the one passed to startVoice() until speakFor() has been called; from then on the
 * passed one counts. The manager calls back through startOfTTS() and endOfTTS(), and the latter
 * tells the delegate and completes the action. Masked speech shares the manager but bypasses the
 * search for a text and the start event.
 */
#include "widgets/speech/VerbalTTS.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Handler.h"
#include "widgets/input/text/Input.h"
#include "widgets/shape/RoundSquare.h"
#include "widgets/shape/Square.h"
#include "widgets/speech/VerbalTTSAttrib.h"

VerbalTTS::~VerbalTTS()
{
    // The form may keep the manager alive, so it must forget this widget before the speech is
    // stopped.
    if (m_pTTSManager)
        m_pTTSManager->delegate = nullptr;
    stopVoice();
}

void VerbalTTS::configTextToSpeechWithMasking(const QString &language)
{
    initTTS().targetLanguage = language;
}

void VerbalTTS::startVoiceWithMasking(const QString &text, std::function<void()> onEnd)
{
    m_onMaskedEnd = std::move(onEnd);
    // Without an earlier configTextToSpeechWithMasking() there may be no manager, and then nothing
    // is spoken.
    if (m_pTTSManager)
        m_pTTSManager->playTTS(text);
}

void VerbalTTS::stopVoice()
{
    if (m_pTTSManager)
        m_pTTSManager->stopTTS();
}

void VerbalTTS::pauseVoice()
{
    if (m_pTTSManager)
        m_pTTSManager->pauseTTS();
}

void VerbalTTS::resumeVoice()
{
    if (m_pTTSManager)
        m_pTTSManager->resumeTTS();
}

void VerbalTTS::speakFor(VerbalAtom *translator, const QString &sourceText)
{
    setDelegate(translator);
    m_strSourceText = sourceText;
    // Nothing sets this back: once linked to a translator, the widget goes on speaking what it is
    // given.
    m_bSpeaksTranslation = true;
}

void VerbalTTS::setVoiceLanguage(const QString &language)
{
    QString &spoken = initTTS().targetLanguage;
    // The hyphen makes the whole language code count: "en" keeps "en-GB", but "fi" replaces
    // "fil-PH". An empty language changes nothing.
    if (!language.isEmpty() && !spoken.startsWith(language + '-', Qt::CaseInsensitive))
        spoken = language;
}

void VerbalTTS::startVoice(QString text)
{
    // Three outcomes: no value means a missing file, which ends the action; an empty string means
    // no text of its own, so the argument is spoken; anything else replaces the argument unless a
    // translation is to be spoken.
    const std::optional<QString> ownText = takeOwnText();
    if (hasClosed())
        return;
    if (!ownText)
        return atomExecuteComplte();
    if (!m_bSpeaksTranslation && !ownText->isEmpty()) {
        text = *ownText;
        raiseNestedEvent(WidgetEvent::SpeakingStarted, CVarArrayX::arguments({text}));
    }
    // The script of the event may have closed the widget, so the state is checked a second time
    // before any sound.
    if (hasClosed())
        return;
    initTTS().playTTS(text);
    // An empty text brings no end of speech that could complete the action.
    if (text.isEmpty())
        atomExecuteComplte();
}

void VerbalTTS::closeAtom()
{
    stopVoice();
}

const ScriptAction<VerbalTTS> VerbalTTS::s_actions[] = {
    {2, 2022, &VerbalTTS::raw_Execute},   // speak
    {3, 2023, &VerbalTTS::raw_StopVoice}, // stop
    {4, Configure, &VerbalTTS::rawConfigTextToSpeech},
};

ScriptResult VerbalTTS::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

const char *VerbalTTS::execute()
{
    if (m_bSpeaksTranslation)
        takeOwnText(); // the source field may have changed since the translation
    // Passed by value, so takeOwnText() can overwrite the member meanwhile. A widget with a text
    // of its own replaces this argument anyway.
    startVoice(m_strSourceText);
    return nullptr;
}

void VerbalTTS::startOfTTS()
{
    VxLog::debug("[VerbalTTS] startOfTTS");
    setIndicatorImage("z_play_color");
}

void VerbalTTS::endOfTTS()
{
    VxLog::debug("[VerbalTTS] endOfTTS");
    const std::weak_ptr<TTSManager> alive = m_pTTSManager; // outside a form it goes with this widget
    plat::notify(m_onMaskedEnd);
    // The callback may have destroyed this widget. An expired manager shows that, and then no
    // member may be touched.
    if (alive.expired())
        return;
    setIndicatorImage("z_execute_off");
    // A stop raises no event, and its mark is cleared for the next speech. The delegate is told
    // and the action completed all the same.
    if (!std::exchange(m_pTTSManager->bStopTTS, false) && m_objDoc)
        raiseEvent(WidgetEvent::SpeakingEnded);
    endOfCycle();
    atomExecuteComplte();
}

TTSManager &VerbalTTS::initTTS()
{
    if (m_pTTSManager)
        return *m_pTTSManager;
    m_pTTSManager = std::make_shared<TTSManager>();
    m_pTTSManager->delegate = this;
    // Language and rate come from the record only when the manager is made, so later settings are
    // not overwritten. Without a record the manager keeps its own defaults.
    if (const auto *attrib = getAttrib<VerbalTTSAttrib>()) {
        m_pTTSManager->targetLanguage = attrib->strLanguageCode();
        m_pTTSManager->voiceRate = attrib->voiceRate();
    }
    if (m_objDoc)
        m_objDoc->setTtsManager(m_pTTSManager);
    return *m_pTTSManager;
}

std::optional<QString> VerbalTTS::takeOwnText()
{
    const auto *attrib = getAttrib<VerbalTTSAttrib>();
    if (attrib && attrib->inputMethod() == VerbalTTSAttrib::FromText) {
        m_strSourceText = getSourceText(attrib->strInputValue());
        VxLog::debug("[VerbalTTS] getSourceText sourceText : " + m_strSourceText);
        return m_strSourceText;
    }
    // An empty string, unlike no value, tells startVoice() to go on with the text it was given.
    if (!attrib || attrib->inputMethod() != VerbalTTSAttrib::FromFile)
        return QString();
    const QString path = getFilePath(attrib->strInputValue());
    const std::optional<QString> text = getTxtFileString(path);
    // A missing file leaves the previous source text in place.
    if (text)
        m_strSourceText = *text;
    else
        VxLog::error("VarbalTTS startVoice no file : " + path);
    return text;
}

QString VerbalTTS::getSourceText(const QString &inputValue) const
{
    const CAtom *sources[] = {findExactly<Input>(inputValue), findExactly<Square>(inputValue),
                              findExactly<RoundSquare>(inputValue), findExactly<Oval>(inputValue)};
    // The first widget found under that name supplies its content. If there is none, the value is
    // itself the text: "Hello" is spoken as "Hello".
    for (const CAtom *source : sources) {
        if (source)
            return source->getContentString(true);
    }
    return inputValue;
}

ScriptResult VerbalTTS::raw_StopVoice(const CVarArrayX &, VariantX &)
{
    stopVoice();
    return ScriptResult::Done;
}

// Arguments: the language, and a type of voice that changes nothing.
ScriptResult VerbalTTS::rawConfigTextToSpeech(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    initTTS().targetLanguage = args[1].toStringX();
    return ScriptResult::Done;
}
