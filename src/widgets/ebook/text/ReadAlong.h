#pragma once

#include "engine/animation/effects/LetterEffects.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/ebook/rich/StyledLetters.h"
#include "widgets/ebook/text/EBookMaskingInfo.h"

// Shows a text word by word, and wipes a coloured copy over each word at the time when the voice speaks it.
// It takes the height of its lines when they need more than its frame has.
class ReadAlong : public plat::ScrollView
{
public:
    static constexpr int DisplayTag = 10, OverlayTag = 11;

    ReadAlong(const QRectF &frame, const RichText &text, const EBookMaskingInfo &masking, int fontSize);

    LetterEffects::Labels labels() const;
    void textMasking(); // from the first word; the times count from now
    void removeTextMasking();
    void pauseTextMasking();
    void resumeTextMasking();
    bool isPaused() const { return m_bPaused; }

private:
    struct Segment
    {
        QList<int> places;
        plat::Label *label; // belongs to the view
    };

    double placeWords(int fontSize); // answers the height of the lines
    void wipe(qsizetype index, const MaskingWord &word, double offset, std::function<void()> onEnd);
    void fadeOut(qsizetype index, bool isLast);

    StyledLetters m_text;
    QList<MaskingWord> m_words;
    QColor m_maskingColor;
    QList<Segment> m_segments;
    QPointer<plat::View> m_pOverlay; // while the text is read
    bool m_bPaused = false;
};
