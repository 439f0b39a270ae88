/*
 * Animates the text of a RichTextView by typing it out or by sending a wave through its letters.
 * Typing moves the letter labels when there are some, and otherwise uncovers the text view itself
 * step by step. A wave needs labels, so m_effects is given makeWaveAnimationTextView() as the way
 * to get them: it builds one label for each letter from m_stage and hides the text view. Until
 * setStage() has been called there is nothing for either to work on.
 */
#include "widgets/ebook/rich/RichTextEffects.h"

#include "engine/animation/AnimationKinds.h"
#include "engine/animation/AnimationManager.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/rich/RichTextView.h"
#include "widgets/ebook/rich/StyledLetters.h"

namespace {

// False without an atom or while the atom has no document; playTypingAnimation() then leaves the
// text view as it is.
bool isTypedOnItsPage(const CAtom *atom)
{
    const VudirERer *document = atom ? atom->getDocument() : nullptr;
    return document && document->animationManager()->isExistAnimation(int(AnimationKind::TextTyping), atom);
}

// Answers the height of the lines. An underline stays where it is while its letter jumps.
double placeLetters(StyledLetters text, plat::View &container, LetterEffects::Labels &labels)
{
    constexpr double lineGap = 5;
    const double width = container.bounds().width();
    double top = 0;
    for (const LetterLine &line : breakIntoLines(text.letters, width, 2 * StyledLetters::Margin)) {
        double left = text.leftEdge(line, width);
        for (const int place : line.letters) {
            const QSizeF size = text.letters[place].size;
            StyledLetters::Look &look = text.looks[place];
            // The underline becomes a strip of its own. The look must lose it before the label is
            // made from that look, or the letter would carry a second line along as it jumps.
            if (look.font.underline()) {
                look.font.setUnderline(false);
                container.add(QRectF(left, top + line.height - 1, size.width(), 2))->setBackground(look.colour);
            }
            labels << container.add<LettersLabel>(text, QList<int>{place});
            // Letters stand on the bottom of their line: one that is 20 high in a line of 30
            // starts 10 below the top of the line.
            labels.last()->setFrame({{left, top + line.height - size.height()}, size});
            left += size.width();
        }
        top += line.height + lineGap;
    }
    return top;
}

} // namespace

RichTextEffects::RichTextEffects() : m_effects([this] { return makeWaveAnimationTextView(); }) {}

void RichTextEffects::playTypingAnimation(const Run &run)
{
    if (m_effects.hasLabels()) {
        m_effects.playTypingAnimation(run);
        return;
    }
    if (!m_stage.textView || !isTypedOnItsPage(m_stage.atom))
        return;
    QList<qsizetype> ends{0}; // where the text of each step ends
    // A letter can take several units of the string, so steps count letters while `ends` holds
    // places. "abc" gives 0, 1, 2, 3, which becomes 0, 1, 2, -1, since -1 uncovers everything. An
    // empty text leaves just -1 and no steps.
    for (const QString &letter : lettersOf(m_stage.textView->text().string()))
        ends << ends.last() + letter.size();
    ends.last() = -1;
    m_stage.textView->showUpTo(ends.first());
    // Typing that runs again hides nothing again.
    const auto reveal = [view = m_stage.textView, ends, done = 0](int step) mutable {
        if (view && step > done)
            view->showUpTo(ends[done = step]);
    };
    m_effects.playTypingSteps(run, int(ends.size() - 1), reveal);
}

void RichTextEffects::playWaveAnimation(const Run &run, int waveHeight, bool reverse)
{
    m_effects.playWaveAnimation(run, waveHeight, reverse);
}

void RichTextEffects::setStage(const Stage &stage, std::optional<LetterEffects::Labels> labels)
{
    m_stage = stage;
    m_effects.setLabels(std::move(labels));
}

LetterEffects::Labels RichTextEffects::makeWaveAnimationTextView()
{
    plat::View *parent = m_stage.textView ? m_stage.textView->parentView() : nullptr;
    if (!parent)
        return {};
    const QSizeF room = m_stage.rtfRect.size();
    auto *scroll = parent->add<plat::ScrollView>(m_stage.rtfRect);
    plat::View *container = scroll->add(QRectF({}, room));
    LetterEffects::Labels labels;
    const double height = placeLetters(StyledLetters(m_stage.textView->text()), *container, labels);
    // With 100 of room and 60 of text, 40 are spare: centred text starts at 20, text at the bottom
    // at 40. Text higher than the room starts at 0 and scrolls.
    const double spare = std::max(0.0, room.height() - height);
    const double top = m_stage.verticalAlign == RichTextView::Centre   ? spare / 2
                       : m_stage.verticalAlign == RichTextView::Bottom ? spare
                                                                       : 0;
    container->setFrame({0, top, room.width(), height});
    scroll->setContent(container->bounds().size());
    scroll->setClips(spare == 0); // the letters jump over the edge
    scroll->addGesture<plat::Tap>()->onChange = [atom = WeakPointer<CAtom>(m_stage.atom)](plat::Gesture &) {
        if (atom)
            atom->onCheckTap();
    };
    m_stage.textView->setHidden(true);
    m_stage.textView->setAlpha(0); // a course shows even the hidden views of a widget
    return labels;
}
