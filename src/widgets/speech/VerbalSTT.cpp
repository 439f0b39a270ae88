/*
 * Runs the recognizer and passes on what it hears. startSpeechRecognize() sets it going; partial
 * texts only refresh the input, while the final text also raises an event and goes through
 * handOn(), which chooses between input, command and translation. Follow-up work waits in m_calls
 * under two names, so that it can be cancelled. When a translation has been spoken, endOfCycle()
 * starts the next round of listening.
 */
#include "widgets/speech/VerbalSTT.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationManager.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/input/text/Input.h"
#include "widgets/speech/LevelRing.h"
#include "widgets/speech/VerbalSTTAttrib.h"
#include "widgets/speech/VerbalTranslate.h"

namespace {

using Record = VerbalSTTAttrib;

constexpr double breathingTime = 1; // seconds between the end of listening and what follows it
const QString nextCycle = QStringLiteral("next cycle");
const QString translation = QStringLiteral("translation");

// Japanese commands may have another word for "show" than the names of animations.
const QString showInNames = QStringLiteral("表示");
const QString showInCommands = QStringLiteral("見え");

} // namespace

VerbalSTT::~VerbalSTT()
{
    // The form shares the recognizer, which may therefore outlive this widget. The delegate is
    // cleared first, so that cancel() cannot call back into an object that is being destroyed.
    if (!m_pSpeechRecognize)
        return;
    m_pSpeechRecognize->delegate = nullptr;
    m_pSpeechRecognize->cancel();
}

bool VerbalSTT::startSpeechRecognize()
{
    const auto *attrib = getAttrib<Record>();
    // No record, or a closed widget, is not reported as a failure: true keeps execute() from
    // returning an error text.
    if (!attrib || hasClosed())
        return true;
    // A repeat may still be waiting from the last command. Without this it would start listening a
    // second time.
    m_calls.cancel(nextCycle);
    SpeechRecognize &recognizer = initSpeechRecognize();
    const QString path = attrib->inputMethod() == Record::FromFile ? getFilePath(attrib->strInputValue()) : "";
    bool listens = false;
    if (attrib->inputMethod() != Record::FromFile)
        listens = recognizer.startRecognize();
    else if (FileLib::exists(path))
        listens = recognizer.audioRecongize(path);
    else
        VxLog::error("VarbalSTT startSpeechRecognize no file : " + path);
    // When listening has begun, the action is completed later, by responseToFinalData() or
    // translate(). Here nothing will call back, so it has to be completed at once.
    if (!listens)
        atomExecuteComplte();
    return listens;
}

void VerbalSTT::endOfCycle()
{
    VxLog::debug("[VerbalSTT] endOfCycle");
    // Does not pass the message on as the base class does: this widget starts the row again.
    startSpeechRecognize();
}

void VerbalSTT::closeAtom()
{
    m_calls.cancel(nextCycle);
    m_calls.cancel(translation);
    endDecibel();
    if (m_pSpeechRecognize)
        m_pSpeechRecognize->cancel();
}

void VerbalSTT::stopSpeechRecognize()
{
    // Drops the coming repeat, but a translation that is already waiting still runs; closeAtom()
    // cancels that too.
    m_calls.cancel(nextCycle);
    endDecibel();
    if (m_pSpeechRecognize)
        m_pSpeechRecognize->stopRecognize();
}

const ScriptAction<VerbalSTT> VerbalSTT::s_actions[] = {
    {2, 2020, &VerbalSTT::raw_Execute}, // listen
    {3, 2004, &VerbalSTT::raw_Stop},    // stop
    {4, Configure, &VerbalSTT::rawConfigSpeechRecognize},
};

ScriptResult VerbalSTT::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void VerbalSTT::sendDecibel(double level)
{
    // The ring is made at the first reading, and again if readings come after endDecibel().
    // Without an icon there is no ring and the level is ignored.
    if (!m_pRing && control())
        m_pRing = control()->add<LevelRing>();
    if (m_pRing)
        m_pRing->setLevel(level);
}

void VerbalSTT::responseToRecognizingData(const QString &text)
{
    receiveTextBox(text);
}

void VerbalSTT::responseToFinalData(const QString &text)
{
    // An empty final text raises no event and changes no input; it just completes the action.
    if (!text.isEmpty()) {
        endDecibel();
        raiseEvent(WidgetEvent::SpeechRecognized, CVarArrayX::arguments({text}));
        receiveTextBox(text);
        // The event may have run a script that closed the widget, so the record and the state are
        // read after it. If handOn() returns true, translate() completes the action later.
        if (const auto *attrib = getAttrib<Record>(); attrib && !hasClosed() && handOn(*attrib, text))
            return;
    }
    atomExecuteComplte();
}

SpeechRecognize &VerbalSTT::initSpeechRecognize()
{
    if (m_pSpeechRecognize)
        return *m_pSpeechRecognize;
    m_pSpeechRecognize = std::make_shared<SpeechRecognize>();
    m_pSpeechRecognize->delegate = this;
    // The record's language is read once, when the recognizer is made. A language set later by
    // rawConfigSpeechRecognize() therefore lasts.
    if (const auto *attrib = getAttrib<Record>())
        m_pSpeechRecognize->languageCode = attrib->strLanguageCode();
    if (m_objDoc)
        m_objDoc->setSpeechRecognize(m_pSpeechRecognize);
    return *m_pSpeechRecognize;
}

void VerbalSTT::endDecibel()
{
    // The member is emptied before the ring goes, so a later reading makes a new one.
    if (const QPointer<LevelRing> ring = std::exchange(m_pRing, nullptr))
        ring->remove();
}

VerbalTranslate *VerbalSTT::linkTranslateAtom()
{
    const auto *attrib = getAttrib<Record>();
    const bool translates = attrib && attrib->outputMethod() == Record::ToInputAndTranslation;
    // The translator is looked up by name at each call and never stored, so the answer is right
    // even if the widgets have changed. Becoming its delegate is what brings endOfCycle() back
    // here.
    auto *translator = translates ? findExactly<VerbalTranslate>(attrib->strOutputTrans()) : nullptr;
    if (translator)
        translator->setDelegate(this);
    return translator;
}

void VerbalSTT::receiveTextBox(const QString &text)
{
    linkTranslateAtom();
    const auto *attrib = getAttrib<Record>();
    const bool writes = attrib && (attrib->outputMethod() == Record::ToInput ||
                                   attrib->outputMethod() == Record::ToInputAndTranslation);
    // The input gets the text in lower case; the event and the command table get it as it was
    // heard.
    if (Input *input = writes ? findExactly<Input>(attrib->strOutputValue()) : nullptr)
        input->setContentString(text.toLower(), true);
}

bool VerbalSTT::handOn(const Record &attrib, const QString &text)
{
    // False lets the caller complete the action at once. That holds for a repeated command too:
    // the action is over, and listening starts again a second later. An unknown output method does
    // nothing.
    switch (attrib.outputMethod()) {
    case Record::ToInput:
        endOfRecognize();
        break;
    case Record::ToCommand:
        endOfRecognize();
        sttCommand(attrib.voiceCommandTable().commandFor(text));
        if (attrib.isRepeatRecognize())
            m_calls.after(
                breathingTime, [this] { startSpeechRecognize(); }, nextCycle);
        break;
    case Record::ToInputAndTranslation:
        if (!linkTranslateAtom())
            break;
        endOfRecognize();
        // The text is captured by value, since the caller's string may be gone when the second is
        // over.
        m_calls.after(
            breathingTime, [this, text] { translate(text); }, translation);
        return true;
    }
    return false;
}

void VerbalSTT::translate(const QString &text)
{
    // Looked up again, because the widget may have vanished during the delay. The action is
    // completed either way.
    if (VerbalTranslate *translator = linkTranslateAtom())
        translator->startTranslate(text);
    atomExecuteComplte();
}

void VerbalSTT::endOfRecognize()
{
    VxLog::debug("[VerbalSTT] recognizeServiceEnd");
    setIndicatorImage("z_change");
    endDecibel();
    // Reached from the recognizer's own callback, so the pointer is set.
    m_pSpeechRecognize->cancel();
}

void VerbalSTT::sttCommand(const QString &command)
{
    VxLog::debug("voiceCommandString : " + command);
    const AnimationManager *manager = m_objDoc ? m_objDoc->animationManager() : nullptr;
    if (!manager || command.isEmpty())
        return;
    for (const auto &animation : AnimationManager::AniList(manager->aniList())) { // a copy: scripts may run
        const QString name = animation->toString();
        // The replacement is made in the animation's name, not in the command: an animation "表示1"
        // answers to both "表示1" and "見え1".
        if (name != command && QString(name).replace(showInNames, showInCommands) != command)
            continue;
        VxLog::debug(
            QStringLiteral("[VerbalSTT] sttCommand : voiceCommandString: %1 ,strAnimationName :%2").arg(command, name));
        // The first match wins; later animations with the same name do not start.
        return animation->start();
    }
}

ScriptResult VerbalSTT::raw_Stop(const CVarArrayX &, VariantX &)
{
    stopSpeechRecognize();
    return ScriptResult::Done;
}

// Arguments: the language, and a delay that changes nothing.
ScriptResult VerbalSTT::rawConfigSpeechRecognize(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    // Arguments count from 1. The recognizer is created here if need be, so a script can set the
    // language before the first listening.
    initSpeechRecognize().languageCode = args[1].toStringX();
    linkTranslateAtom();
    return ScriptResult::Done;
}
