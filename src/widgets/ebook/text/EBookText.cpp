/*
 * Shows a rich text, speaks it and colours its words in time with the voice. initControl builds
 * the views when none exist or the rectangle's size has changed, and drawing, playing and course
 * steps call it first. Record, script text and scale meet in textToShow; buildText then shows
 * either the text view or, if the record has timed words, a ReadAlong in its place. Taps, scripts
 * and course steps reach the voice through startVoice, and voice and colouring are started, paused
 * and stopped together.
 */
#include "widgets/ebook/text/EBookText.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/BoundsStatusManager.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "engine/widget/MemberId.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VariantX.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/rich/RichTextView.h"
#include "widgets/ebook/rich/RtfToAttributedString.h"
#include "widgets/ebook/text/EBookTextAttrib.h"
#include "widgets/ebook/text/ReadAlong.h"
#include "widgets/ebook/text/RtfRewriting.h"
#include "widgets/ebook/text/TextBorderView.h"

namespace {

// On the screen the letters have the sizes that the RTF names, however its form is scaled. First lines start at the
// edge, and lines take their height from the letters.
RichText forScale(RichText text, double scale)
{
    // The form enlarges what it shows, so sizes are divided first: at a scale of 1.5 a size of 18
    // becomes 12 and appears as 18 again.
    text.dropLastLineBreak();
    for (RichText::Paragraph &paragraph : text.paragraphs) {
        for (RichText::Run &run : paragraph.runs)
            run.style.size /= scale;
        paragraph.endStyle.size /= scale;
        paragraph.layout.firstLineIndent = -paragraph.layout.headIndent;
        paragraph.layout.lineHeight = 0;
    }
    return text;
}

// ReadAlong derives the gaps between its lines from this size. The rewriting for XAML data works
// on a local copy; the record keeps its RTF.
int fontSizeOf(const EBookTextAttrib &attrib)
{
    using namespace RtfRewriting;
    QByteArray rtf = attrib.rtfData();
    if (!attrib.xamlData.isNull())
        rtf = remakeRTFData(remakeRTFData(rtf, "fs", -1), "sl", int(getLineHeightFromXAMLData(attrib.xamlData)));
    return RtfToAttributedString::getFontSize(rtf);
}

// Keeps the place and the width. A null view is allowed, and an equal height sets no frame.
void resize(plat::View *view, double height)
{
    if (view && view->frame().height() != height)
        view->setFrame({view->frame().topLeft(), QSizeF(view->frame().width(), height)});
}

} // namespace

const ScriptMember<EBookText> EBookText::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Hidden, nullptr, &EBookText::set_Hidden},
    {4, MemberId::Value, nullptr, &EBookText::set_Text},
};

const ScriptAction<EBookText> EBookText::s_actions[] = {
    {1, MemberId::Play, &EBookText::raw_Voice},
    {2, MemberId::Stop, &EBookText::raw_Voice},
    {3, 499, &EBookText::raw_Voice},  // does nothing
    {5, 2034, &EBookText::raw_Voice}, // does nothing
    {6, MemberId::PlayEmphasis, &EBookText::raw_Emphasis},
    {7, MemberId::StopEmphasis, &EBookText::raw_Emphasis},
    {9, MemberId::Pause, &EBookText::raw_Voice},
    {10, MemberId::Replay, &EBookText::raw_Voice},
};

void EBookText::playSounds()
{
    // Building comes first: it registers the voice and makes the read-along that is asked below.
    initControl();
    autoDisableMediaAtom(this);
    soundManager().setExecuteAtom(this);
    // After a pause the voice and the colours go on where they stopped; without a read-along the
    // voice is started anew.
    if (m_pReadAlong && m_pReadAlong->isPaused())
        resumeSounds();
    else
        startVoice(nullptr);
}

void EBookText::pauseSounds()
{
    soundManager().pause();
    if (m_pReadAlong)
        m_pReadAlong->pauseTextMasking();
}

void EBookText::resumeSounds()
{
    soundManager().resume();
    if (m_pReadAlong)
        m_pReadAlong->resumeTextMasking();
}

QString EBookText::plainText() const
{
    return m_pTextView ? m_pTextView->text().string() : QString();
}

void EBookText::serialize(CArchiveX &archive)
{
    EBookTouch::serialize(archive);
    // Read although it is dropped, since the archive would otherwise stand at the wrong place for
    // whatever is read next.
    if (archive.getVersion("__CAtom") >= 105)
        archive.toRectangle(); // of the text, which always fills the widget
}

// A page is drawn while it slides in, before it runs; a hidden text runs without having been drawn.
void EBookText::initControl()
{
    // An empty m_builtFor equals no size and so forces a build. The size compared is the
    // rectangle's, not that of the views, which buildText may make taller.
    if (!control() || m_builtFor != getRectangle().getRect().size())
        build();
}

void EBookText::stopSounds()
{
    EBookTouch::stopSounds();
    if (m_pReadAlong)
        m_pReadAlong->removeTextMasking();
}

bool EBookText::actionAtomExecute(CAtom *)
{
    playSounds();
    return false;
}

void EBookText::onCheckTap()
{
    EBookTouch::onCheckTap();
    actionSingleTap();
}

void EBookText::drawItem()
{
    initControl();
    EBookTouch::drawItem();
    const auto *attrib = getAttrib<EBookTextAttrib>();
    if (!control() || !attrib)
        return;
    if (m_atomView) // m_atomView alone is hidden or shown; a course does so without the record
        control()->setHidden(false);
    // Without a text view there is no fill, and the background stays transparent.
    const bool isFilled = m_pTextView && attrib->getBrushFill();
    const ObjectBrush *brush = isFilled ? attrib->getBrush(attrib->getBrushKey()) : nullptr;
    control()->setBackground(brush ? brush->getColor().getColor() : QColor(Qt::transparent));
    changeBoundStatus();
}

ScriptResult EBookText::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult EBookText::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

bool EBookText::courseStudyExecute(CAtom *button)
{
    initControl();
    EBookTouch::courseStudyExecute(button);
    // "a step of the course runs"
    VxLog::info(QStringLiteral("이수실행 : ") + (button ? button->getProperVar() : QString()));
    autoDisableMediaAtom(this);
    const auto *attrib = getAttrib<EBookTextAttrib>();
    // A course step sounds only if the record has timed words. The button goes along to the sound
    // manager.
    if (attrib && !attrib->m_MaskingInfo.m_listMaskingWord.isEmpty())
        startVoice(button);
    return false;
}

void EBookText::initDrawItem()
{
    // The next drawing builds again, from the record's own text. m_dBoundHeight stays, because the
    // bound widgets have already moved by that much.
    m_builtFor.reset();
    m_strScriptText.reset();
}

void EBookText::audioPlayerDidFinish()
{
    raiseNestedEvent(WidgetEvent::PlaybackEnded);
}

QString EBookText::ttsString() const
{
    // The record's text, even when a script has replaced the shown one; plainText() gives what is
    // shown.
    const auto *attrib = getAttrib<EBookTextAttrib>();
    return attrib ? attrib->ttsString() : QString();
}

// The views

void EBookText::build()
{
    const auto *attrib = getAttrib<EBookTextAttrib>();
    if (!attrib)
        return;
    // The record's voice gets the key 1, under which startVoice plays it.
    soundManager().setDictionarySound({{1, attrib->m_VoiceInfo}});
    // The colouring must end while the pointer still leads to the old read-along. The pointers are
    // then cleared, so that a build that stops early leaves none to old views.
    if (m_pReadAlong)
        m_pReadAlong->removeTextMasking();
    m_pTextView = nullptr;
    m_pReadAlong = nullptr;
    setStage({this, nullptr, {}, 0});
    auto *box = makeControl<plat::View>();
    if (!box)
        return;
    // Noted only once there is a box, so a failed attempt is repeated at the next call of
    // initControl.
    m_builtFor = getRectangle().getRect().size();
    box->setAlpha(1); // the opacity is not for the fill
    if (!attrib->rtfData().isNull())
        buildText(*box, *attrib);
}

void EBookText::buildText(plat::View &box, const EBookTextAttrib &attrib)
{
    QRectF rtfRect = box.bounds();
    // Made before the text because the text needs its insets. It joins the box only when there are
    // no timed words; otherwise it is deleted at the end of the method.
    auto border = std::make_unique<TextBorderView>(attrib.getPen(attrib.getPenKey()));
    m_pTextView = box.add<RichTextView>(rtfRect, textToShow(attrib), border->textInsets());
    const double textHeight = m_pTextView->textHeight();
    if (textHeight >= rtfRect.height())
        VxLog::debug("view is smaller");
    // In a box 100 high, a text of 140 grows the frame to 140 under either setting. A text of 60
    // leaves it at 100 with isAutoHight alone, but shrinks it to 60 if bound widgets are to move.
    const bool grows = attrib.isAutoHight && textHeight >= rtfRect.height();
    if (grows || attrib.m_ParagraphInfo.movesBoundWidgets())
        rtfRect.setHeight(textHeight);
    m_pTextView->setFrame(rtfRect);
    m_pTextView->alignVertically(attrib.nVerticalAlign);
    const double alpha = attrib.getOpacity() / 100.0;
    VxLog::debug(QString::asprintf("alpha : %f", alpha));
    m_pTextView->setAlpha(alpha);
    // The widget is held weakly, so a tap that arrives after its end does nothing.
    m_pTextView->addGesture<plat::Tap>()->onChange = [self = WeakPointer<EBookText>(this)](plat::Gesture &) {
        if (self)
            self->onCheckTap();
    };

    std::optional<LetterEffects::Labels> labels;
    if (attrib.m_MaskingInfo.m_listMaskingWord.isEmpty()) {
        border->setFrame(rtfRect);
        border->setAlpha(alpha);
        box.insert(border.release());
    } else {
        addReadAlong(box, rtfRect, attrib);
        // The read-along may have become taller than the frame it was given, so its own frame
        // counts from here on.
        rtfRect = m_pReadAlong->frame();
        labels = m_pReadAlong->labels();
    }
    // The box and the widget's view both take the final height, which changeBoundStatus later
    // reads from the control.
    resize(&box, rtfRect.height());
    resize(m_atomView, rtfRect.height());
    setStage({this, m_pTextView, rtfRect, attrib.nVerticalAlign}, labels);
}

// The words that are read along take the place of the text view.
void EBookText::addReadAlong(plat::View &box, const QRectF &frame, const EBookTextAttrib &attrib)
{
    // Hidden but kept, since plainText() and the read-along take their text from it.
    m_pTextView->setHidden(true);
    m_pReadAlong = box.add<ReadAlong>(frame, m_pTextView->text(), attrib.m_MaskingInfo, fontSizeOf(attrib));
    m_pReadAlong->addGesture<plat::Tap>()->onChange = [self = WeakPointer<EBookText>(this)](plat::Gesture &) {
        if (self)
            self->onCheckTap();
    };
}

RichText EBookText::textToShow(const EBookTextAttrib &attrib) const
{
    FormController *form = getUIViewController();
    const plat::ScrollView *page = form ? form->scrollView() : nullptr;
    const double stretch = page ? page->state().pose.scaleX : 1; // a book fits its pages to the screen
    // An initial scale of 1.2 on a page stretched by 1.25 gives 1.5. The lower limit keeps
    // forScale from dividing by zero; without a form or a positive initial scale the sizes stay as
    // they are.
    const double scale = form && form->initialScale() > 0 ? std::max(form->initialScale() * stretch, 0.01) : 1;
    // Data from a multimedia field counts as RTF only if a group opens with a control word or
    // symbol. Plain text gets size 18, which is not divided by the scale.
    const bool isPlain = m_editInMultiMedia && !attrib.rtfData().contains("{\\");
    const RichText text = isPlain ? RichText::plain(QString::fromUtf8(attrib.rtfData()), {.size = 18})
                                  : forScale(attrib.rtfString(), scale);
    return m_strScriptText ? text.withString(*m_strScriptText) : text;
}

// The widget has taken the height of its text when that was built; the bound widgets follow once.
void EBookText::changeBoundStatus()
{
    const auto *attrib = getAttrib<EBookTextAttrib>();
    if (!m_pTextView || !control() || !attrib->m_ParagraphInfo.movesBoundWidgets())
        return;
    const double height = control()->bounds().height();
    // Measured from the height last followed, at first from the rectangle: 100 grown to 140 moves
    // the others by 40, a later 120 by -20, and a mere redraw by 0.
    const double diff = height - m_dBoundHeight.value_or(getRectangle().Height());
    m_dBoundHeight = height;
    if (diff == 0)
        return;
    if (appSetting() && appSetting()->isFolbry())
        BoundsStatusManager().changeBoundStatus(this, *attrib->oaBoundsStatus(), diff);
    else
        growBy(*this, *attrib->oaBoundsStatus(), diff);
}

// The voice

// A recording that sounds is stopped instead.
void EBookText::startVoice(CAtom *courseButton)
{
    if (m_pReadAlong && soundManager().isPlaying()) {
        stopSounds();
        return;
    }
    soundManager().playStopSelectedSound(1, courseButton, plainText());
    // Started right after the voice, because the word times count from its beginning.
    if (m_pReadAlong)
        m_pReadAlong->textMasking();
}

void EBookText::actionSingleTap()
{
    // Stopping first also drops a paused state, so a tap plays from the beginning instead of
    // resuming.
    stopSounds();
    const bool isHidden = m_atomView && m_atomView->isHidden(); // the tap may have closed a popup of the course
    if (isSounds() && !isHidden)
        playSounds();
    raiseEvent(WidgetEvent::Click);
    if (const auto edit = m_editInMultiMedia) // a copy, since the field may set another call-back
        edit(plainText());
}

bool EBookText::isSounds() const
{
    const EBookVoiceInfo &voice = getAttrib<EBookTextAttrib>()->m_VoiceInfo;
    // Speech needs some shown text, a recording needs a file name; if that is empty, a tap plays
    // nothing.
    return !(voice.isSpeech() ? plainText() : voice.m_strVoiceMediaFile).isEmpty();
}

// Scripts

ScriptResult EBookText::raw_Voice(int id, const CVarArrayX &, VariantX &)
{
    // Replay passes through this branch and the next, in this order: stopping ends the pause that
    // playSounds would otherwise resume. Ids without a branch change nothing and still report
    // Done.
    if (id == MemberId::Stop || id == MemberId::Replay)
        stopSounds();
    if (id == MemberId::Play || id == MemberId::Replay)
        playSounds();
    if (id == MemberId::Pause)
        pauseSounds();
    return ScriptResult::Done;
}

ScriptResult EBookText::set_Text(int, const CVarArrayX &, const VariantX &value)
{
    m_strScriptText = value.toStringX();
    // Called directly, since initControl would see an unchanged size and keep the old text.
    // drawItem then finds the new views and moves the bound widgets.
    build();
    drawItem();
    return ScriptResult::Done;
}
