/*
 * Lays out a text as one label per word segment and colours the words in time with a voice. The
 * constructor places the labels once; textMasking then lays an overlay over them in which wipe
 * opens a coloured copy of each spoken segment. When a copy is fully open, the label beneath fades
 * out, and the end of the last fade removes the overlay and so restores the plain text.
 */
#include "widgets/ebook/text/ReadAlong.h"

#include "widgets/ebook/text/WordLines.h"

#include <cmath>

namespace {

const char *const fadeMotion = "fade";

QColor paletteColour(int index)
{
    static const QList<QColor> palette{Qt::red, QColor(144, 238, 144), Qt::blue, QColor(255, 105, 180), Qt::black};
    // An index outside the list gives red.
    return palette.value(index, Qt::red);
}

double seconds(double time) // from a file: it may be no number
{
    // The comparison is false for NaN, so that becomes 0 just as negative times do; infinity is
    // cut to the upper limit.
    return time > 0 ? std::min(time, 1e6) : 0;
}

} // namespace

ReadAlong::ReadAlong(const QRectF &frame, const RichText &text, const EBookMaskingInfo &masking, int fontSize)
    : ScrollView(frame),
      m_text(text),
      m_words(masking.m_listMaskingWord),
      m_maskingColor(paletteColour(masking.m_nMaskPalette))
{
    tag = DisplayTag;
    // The words may need more height than the frame offers, but the view never becomes lower than
    // the frame.
    const double height = std::max(frame.height(), std::ceil(placeWords(fontSize)));
    ScrollView::setFrame({frame.topLeft(), QSizeF(frame.width(), height)});
    setContent(bounds().size());
}

LetterEffects::Labels ReadAlong::labels() const
{
    LetterEffects::Labels labels;
    for (const Segment &segment : m_segments)
        labels << segment.label;
    return labels;
}

void ReadAlong::textMasking()
{
    removeTextMasking();
    QList<qsizetype> spoken; // the segments that have a word
    // Segments and words are paired by order, not by spelling. Segments of spaces alone are passed
    // over, and the search ends when each word has its segment, so m_words[word] below stays in
    // range.
    for (qsizetype index = 0; index < m_segments.size() && spoken.size() < m_words.size(); ++index) {
        if (!m_segments[index].label->text().remove(u' ').isEmpty())
            spoken << index;
    }
    if (spoken.isEmpty())
        return;
    m_pOverlay = add(QRectF({}, content()));
    m_pOverlay->tag = OverlayTag;
    // If the first word starts after more than 4 seconds, all words open 2 seconds early: a start
    // of 5 gives a delay of 3. The durations stay the same.
    const double offset = m_words.first().m_dStartTime > 4 ? 2 : 0;
    for (qsizetype word = 0; word < spoken.size(); ++word) {
        const qsizetype index = spoken[word];
        const bool isLast = word == spoken.size() - 1;
        wipe(index, m_words[word], offset, [this, index, isLast] { fadeOut(index, isLast); });
        if (isLast && index + 1 < m_segments.size()) // a last word that was broken has one more segment
            wipe(index + 1, m_words[word], offset, {});
    }
}

void ReadAlong::removeTextMasking()
{
    m_bPaused = false;
    if (!m_pOverlay)
        return;
    // Windows and fades are stopped before the overlay goes. The fades keep their end value, so
    // without the stop the labels would stay invisible.
    for (plat::View *window : m_pOverlay->views())
        window->stopAll();
    for (const Segment &segment : std::as_const(m_segments))
        segment.label->stop(fadeMotion);
    std::exchange(m_pOverlay, nullptr)->remove();
}

void ReadAlong::pauseTextMasking()
{
    // The exchange makes a second pause do nothing, and resumeTextMasking acts only after a pause.
    if (m_pOverlay && !std::exchange(m_bPaused, true))
        m_pOverlay->pause();
}

void ReadAlong::resumeTextMasking()
{
    if (m_pOverlay && std::exchange(m_bPaused, false))
        m_pOverlay->resume();
}

double ReadAlong::placeWords(int fontSize)
{
    QStringList words;
    for (const MaskingWord &word : std::as_const(m_words))
        words << word.m_strWord;
    const double width = bounds().width();
    double top = 0;
    double heights = 0; // of the lines, without the gaps
    double bottom = 0;
    for (const LetterLine &line : breakIntoWordLines(m_text.letters, words, width, 2 * StyledLetters::Margin)) {
        double left = m_text.leftEdge(line, width);
        for (const QList<int> &places : wordSegments(m_text.letters, line)) {
            auto *label = add<LettersLabel>(m_text, places);
            const QSizeF size = label->bounds().size();
            // Labels stand on the bottom of their line: one of height 24 in a line of 32 begins 8
            // lower.
            label->setFrame({{left, top + line.height - size.height()}, size});
            m_segments.append({places, label});
            left += size.width();
            bottom = top + line.height;
        }
        const double gap = line.height / fontSize;
        // With a line height of 32 and a font size of 16 the gap is 2. A line that ends in a word
        // advances by 34, another by 32, and an empty one by 16 - 2 = 14.
        top += line.letters.isEmpty() ? fontSize - gap : line.height + (endsInWord(m_text.letters, line) ? gap : 0);
        heights += line.height;
    }
    // Two such lines that end in words have heights of 64, but the second one's bottom lies at 34
    // + 32 = 66, so the larger value counts.
    return std::max(heights, bottom);
}

// The coloured copy shows through a window that opens from the left.
void ReadAlong::wipe(qsizetype index, const MaskingWord &word, double offset, std::function<void()> onEnd)
{
    const QRectF frame = m_segments[index].label->frame();
    plat::View *window = m_pOverlay->add();
    // With the anchor at the top left the left edge stays put while the width grows from 0;
    // clipping hides the rest of the copy.
    window->setAnchor({0, 0});
    window->setFrame({frame.topLeft(), QSizeF(0, frame.height())});
    window->setClips(true);
    window->add<LettersLabel>(m_text, m_segments[index].places, m_maskingColor);

    plat::Animation opening;
    opening.key = plat::Key::Bounds;
    opening.to = QRectF({}, frame.size());
    opening.delay = seconds(word.m_dStartTime - offset);
    // An end before the start gives a duration of 0, not a negative one.
    opening.duration = seconds(word.m_dEndTime - word.m_dStartTime);
    opening.curve = plat::Curve::EaseInOut;
    opening.keep = plat::Keep::End;
    opening.onEnd = std::move(onEnd);
    window->animate("wipe", std::move(opening));
}

void ReadAlong::fadeOut(qsizetype index, bool isLast)
{
    plat::Animation fade;
    fade.key = plat::Key::Alpha;
    fade.to = 0.0;
    fade.duration = 0.3;
    fade.curve = plat::Curve::EaseInOut;
    fade.keep = plat::Keep::End;
    // Only the last word clears up; the others leave their coloured copies standing until then.
    if (isLast)
        fade.onEnd = [this] { removeTextMasking(); };
    m_segments[index].label->animate(fadeMotion, std::move(fade));
}
