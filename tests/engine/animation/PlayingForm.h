#pragma once

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationKinds.h"
#include "engine/animation/AnimationManager.h"
#include "engine/roles/AnimationAvatar.h"
#include "engine/roles/AnimationVoice.h"
#include "engine/widget/TestWidgets.h"
#include "platform/services/Speech.h"
#include "samples/writer/Wav.h"

// Stands in for the widgets of books: it can be an avatar and a voice, and has a job that animations can give it.
class Actor : public Card, public AnimationAvatar, public AnimationVoice
{
    STORED_CLASS(Actor, Card)
public:
    void setAvatarGIF(const QString &name) override { avatar = name; }
    Source voiceSource() const override { return voice; }
    bool actionAtomExecute(CAtom *) override
    {
        if (job)
            job();
        return true;
    }

    QString avatar;
    Source voice;
    std::function<void()> job;
};

// A kind without motion that ends after its duration, and inside play() when it has none.
class Plain : public AnimationBase
{
public:
    Plain() : AnimationBase(std::make_shared<AnimationBaseAttrib>()) {}
    void play() override
    {
        AnimationBase::play();
        if (attrib().nAnimationSpeed == 0)
            return finishAndChain();
        m_calls.after(attrib().nAnimationSpeed / 1000, [this] { finishAndChain(); });
    }

    using AnimationBase::adoptHelper;
    using AnimationBase::afterSound;
};

// The device's silent voice, which takes some 0.11 seconds for a letter. It notes the texts that it begins.
class NotedSpeech : public plat::Speech
{
public:
    void speak(const Words &words) override
    {
        Words noted = words;
        noted.onStart = [this, words] {
            spoken << words.text;
            last = words;
        };
        m_voice->speak(noted);
    }
    void pause() override { m_voice->pause(); }
    void resume() override { m_voice->resume(); }
    void stop() override { m_voice->stop(); }
    bool isSpeaking() const override { return m_voice->isSpeaking(); }
    bool hear(const QString &, const QString &, std::function<void(const QString &, bool)>) override { return false; }
    void finishHearing() override {}
    void stopHearing() override {}

    QStringList spoken;
    Words last;

private:
    std::unique_ptr<Speech> m_voice = Speech::make();
};

// A form with the actors A and B, which have their names as titles. Its script notes the name of each animation that ends.
struct PlayingForm : TestForm
{
    explicit PlayingForm(sample::Form form = described("")) : TestForm(std::move(form))
    {
        appSetting->setAppId("Show");
        plat::slot<plat::Speech>().reset(speech);
    }

    static sample::Form described(const QString &script = {})
    {
        RuntimeClasses::add<Actor>(9101);
        sample::Form form("Show");
        for (const auto &[name, top] : {std::pair{"A", 20}, std::pair{"B", 120}}) {
            const auto actor = std::make_shared<sample::WidgetOf<sample::ActionAttrib>>(9101);
            actor->attrib.name = actor->attrib.title = name;
            actor->rect = {20, top, 200, 60};
            form.add(actor);
        }
        form.script.text = R"(var log = ""; on 36(name) { log = log & name & " "; } )" + script;
        return form;
    }

    // The next of the form's animations: on A, one run, no sound effect, and no trigger.
    template <class Kind> Kind &animate(std::shared_ptr<Kind> animation)
    {
        AnimationManager::AniList all = manager().aniList();
        AnimationBaseAttrib &record = animation->attrib();
        record.doc = document.get();
        record.pTargetAtom = &a();
        record.nAnimationIndex = int(all.size());
        record.triggerDetailType = -1;
        record.nSoundIndex = -1;
        record.nPlayCount = 1;
        animation->setAnimationManager(&manager());
        all.push_back(animation);
        manager().setAniList(all);
        return *animation;
    }
    AnimationBase &animate(AnimationKind kind) { return animate(makeAnimation(int(kind))); }
    Plain &animate(double seconds = 0)
    {
        Plain &plain = animate(std::make_shared<Plain>());
        plain.attrib().nAnimationSpeed = 1000 * seconds;
        return plain;
    }
    static void follow(AnimationBase &animation, const AnimationBase &previous)
    {
        animation.attrib().triggerDetailType = 0;
        animation.attrib().nTriggerAnimationIndex = previous.attrib().nAnimationIndex;
    }

    Actor &a() const { return *find<Actor>("A"); }
    Actor &b() const { return *find<Actor>("B"); }
    AnimationManager &manager() const { return *document->animationManager(); }
    QString log() const { return value("log").trimmed(); }

    NotedSpeech *speech = new NotedSpeech; // belongs to the platform
};
