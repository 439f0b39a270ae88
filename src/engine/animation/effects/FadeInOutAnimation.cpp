/*
 * Fades a widget in or out, or switches its alpha at once, as the record's fade number and major
 * type choose. The end step is put off until after the sound. A picture that does not end hidden
 * has its GIF stopped when the targets end.
 */
#include "engine/animation/effects/FadeInOutAnimation.h"

#include "engine/roles/AnimatedPicture.h"
#include "engine/widget/AtomKind.h"
#include "foundation/io/VxLog.h"

namespace {

enum Fade { AtOnce, In, Out };

constexpr char fadesInLine[] = "나타나기 보이기";
constexpr char fadesOutLine[] = "사라지기 숨기기";
constexpr char showsAtOnceLine[] = "없음이지만 나타나기 보이기";
constexpr char hidesAtOnceLine[] = "없음이지만 사라지기 숨기기";

} // namespace

FadeInOutAnimation::FadeInOutAnimation(std::shared_ptr<FadeInOutAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "FadeInOutAnimation", "FadeInOut")
{}

void FadeInOutAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const int fade = record<FadeInOutAnimationAttrib>().m_nFadeInOut;
    if (fade == In || fade == Out) {
        VxLog::info(fade == In ? fadesInLine : fadesOutLine);
        motion.key = plat::Key::Alpha;
        motion.from = fade == In ? 0.0 : 1.0;
        motion.to = fade == In ? 1.0 : 0.0;
    } else if (fade == AtOnce && attrib().animationMajorType == Disappears) {
        VxLog::info(hidesAtOnceLine);
        view.setAlpha(0);
    } else if (fade == AtOnce && attrib().animationMajorType == Appears) {
        VxLog::info(showsAtOnceLine);
        view.setAlpha(1);
    }
}

void FadeInOutAnimation::removeFrom(plat::View &view)
{
    LayerAnimation::removeFrom(view);
    // Hiding at once wrote 0 into the view's own alpha, so it is set back to 1. An alpha that is
    // no longer 0 is left alone.
    if (record<FadeInOutAnimationAttrib>().m_nFadeInOut == AtOnce && view.state().alpha == 0)
        view.setAlpha(1);
}

QString FadeInOutAnimation::zeroSpeedLogLine() const
{
    return "FadeInOut: runZeroSpeedAnimation";
}

void FadeInOutAnimation::animationEndProcess()
{
    afterSound(duringThisPlay([this] { LayerAnimation::animationEndProcess(); }));
}

void FadeInOutAnimation::targetsDidEnd()
{
    auto *picture = dynamic_cast<AnimatedPicture *>(attrib().pTargetAtom);
    // The cast also gives null when there is no target atom.
    if (!picture || endsHidden())
        return;
    VxLog::info(isA(attrib().pTargetAtom, AtomKind::EBookAvatar) ? "It is Avatar" : "It is EBookImage");
    picture->stopGifAfterFade();
}
