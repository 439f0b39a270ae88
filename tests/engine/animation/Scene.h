#pragma once

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationManager.h"
#include "engine/document/page/LightDMTView.h"
#include "platform/core/Clock.h"
#include "samples/writer/Animation.h"
#include "support/TestForm.h"

// An open form of 480 by 800 points with the red buttons BOX, in the middle at 150, 230, and OTHER, at 350, 330.
// The animations are numbered from 0, and move BOX unless they name a target.
class Scene : public TestForm
{
public:
    static constexpr QRect boxRect{100, 200, 100, 60};

    explicit Scene(const QList<sample::Animation> &animations, const QString &script = {})
        : TestForm(describe(animations, script))
    {
        open();
    }

    AnimationBase &animation(int number = 0) const { return *document->animationManager()->aniList().at(number); }
    void play(int number = 0) const { animation(number).start(); }
    CAtom *atom(const QString &name = "BOX") const { return document->getAtomByVaName(name); }
    plat::View &view(const QString &name = "BOX") const { return *atom(name)->getAtomView(); }
    QString events() const { return value("events"); } // "T" for each end that the trigger heard, "F" for the form
    void removeWidget(const QString &name) const { document->getFirstView()->getAtomList()->remove(atom(name)); }

    // What differs from a widget at rest, such as "at 40 230, alpha 0.5".
    static QString look(const plat::State &shown, QPointF place);
    QString look(const QString &name = "BOX") const
    {
        const bool isHidden = view(name).isHidden();
        if (isHidden != atom(name)->getAttrib()->isHidden())
            return "the record and the view disagree";
        return isHidden ? "hidden" : look(view(name).shown(), name == "BOX" ? QPointF(150, 230) : QPointF(350, 330));
    }
    QString lookAfter(double seconds)
    {
        plat::Clock::step(seconds);
        return look();
    }

    // A widget of a class that no file can bring yet takes the place of the target.
    template <class Widget> std::shared_ptr<Widget> standIn(const QRect &rect = boxRect)
    {
        const auto widget = std::make_shared<Widget>();
        widget->setDocument(document.get());
        widget->setAtomView(bench.screen().add(rect));
        animation().attrib().pTargetAtom = widget.get();
        return widget;
    }

private:
    static sample::Form describe(QList<sample::Animation> animations, const QString &script);
};

// The animation with some of its settings changed.
inline sample::Animation with(sample::Animation animation, const std::function<void(sample::Animation &)> &change)
{
    change(animation);
    return animation;
}
