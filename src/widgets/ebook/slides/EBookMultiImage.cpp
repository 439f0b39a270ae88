/*
 * Lays pictures out in a grid between a title and a caption, and for a quiz adds check boxes, a
 * button and a strip for the result. setItems() builds the content anew: addPictures() fills
 * m_pictures, from which addQuiz() then makes the boxes, so the order of the two matters. A
 * picture, its box and m_nPicked share the same number, counted from 1. Taps on the boxes change
 * m_nPicked, and tapCheckAnswer() compares it with the record.
 */
#include "widgets/ebook/slides/EBookMultiImage.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "widgets/ebook/picture/ImageEntryView.h"
#include "widgets/ebook/slides/EBookMultiImageAttrib.h"

namespace {

// The room on each side of a cell.
QSizeF gapOf(const EBookMultiImageAttrib &attrib, QSizeF size)
{
    const int columns = attrib.nMultiModeColumnCount;
    // A quiz reserves the height of the caption twice, to have room for its button above the
    // caption.
    QSizeF used(0, attrib.nTitleHeight + (attrib.isQuiz() ? 2.0 : 1.0) * attrib.nContentHeight);
    for (int number = 1; number <= attrib.imageInfoDic.size(); ++number) {
        const EBookImageInfo info = attrib.entry(number);
        // The first row gives the width used, and the last picture of each full row gives the
        // height of that row.
        used += QSizeF(number <= columns ? info.nWidth : 0, number % columns == 0 ? info.nHeight : 0);
    }
    const QSizeF room = size - used;
    // With a width of 400 and two pictures of 150, 100 are left, and each of the four sides gets
    // 25.
    return {room.width() / (2.0 * columns), room.height() / (2.0 * attrib.nMultiModeRowCount)};
}

plat::Label *addLabel(plat::View &parent, const QString &text, double points, const QColor &colour)
{
    auto *label = parent.add<plat::Label>(QRectF(), text);
    label->setFont(plat::systemFont(points));
    label->setColour(colour);
    label->fit();
    return label;
}

} // namespace

bool EBookMultiImage::hitTestEnded(const plat::Fingers &touches)
{
    // The answer of the base class is not used: this method returns false with or without a voice.
    EBookImage::hitTestEnded(touches);
    const auto *attrib = getAttrib<EBookImageAttrib>();
    if (!attrib || attrib->nImageViewType != EBookImageAttrib::Grid)
        return false;
    // The position is asked for in the coordinates of each picture. A pointer may be null, since
    // the content owns the pictures. The first match is the one that plays for this finger.
    for (const plat::Finger &touch : touches) {
        const auto sounding = std::ranges::find_if(m_pictures, [&](const plat::View *picture) {
            return picture && picture->bounds().contains(touch.in(picture)) && attrib->hasVoice(picture->tag);
        });
        if (sounding != m_pictures.end())
            playVoice((*sounding)->tag);
    }
    return false;
}

void EBookMultiImage::setItems(plat::View &content)
{
    // Reset before the early return, so that neither pictures nor a choice of the former content
    // are left behind.
    m_pictures.clear();
    m_checkBoxes.clear();
    m_nPicked = 0;
    const auto *attrib = getAttrib<EBookMultiImageAttrib>();
    if (!attrib)
        return;
    const QSizeF size = content.bounds().size();
    ImageEntryView::addText(content, attrib->rtfMultiTitleData, attrib->nMainTitleVertAlign,
                            QRectF(0, 0, size.width(), attrib->nTitleHeight));
    ImageEntryView::addText(content, attrib->rtfMultiContentData, attrib->nMainContentVertAlign,
                            QRectF(0, size.height() - attrib->nContentHeight, size.width(), attrib->nContentHeight));
    // gapOf() divides by both counts and addPictures() takes a remainder by the columns, so a zero
    // must not get through.
    if (attrib->nMultiModeRowCount > 0 && attrib->nMultiModeColumnCount > 0)
        addPictures(content, *attrib);
    if (attrib->isQuiz())
        addQuiz(content, *attrib);
}

void EBookMultiImage::addPictures(plat::View &content, const EBookMultiImageAttrib &attrib)
{
    const QSizeF gap = gapOf(attrib, content.bounds().size());
    QPointF place(gap.width(), gap.height() + attrib.nTitleHeight);
    QList<GifPlayer::Gif> gifs;
    for (int number = 1; number <= attrib.imageInfoDic.size(); ++number) {
        const EBookImageInfo info = attrib.entry(number);
        ImageEntryView *picture = addEntry(content, number, QSizeF(info.nWidth, info.nHeight));
        if (!picture->gif().frames.isEmpty())
            gifs.append(picture->gif());
        const QSizeF size = picture->bounds().size();
        picture->setFrame({place, size});
        m_pictures.append(picture);
        // Two gaps lie between neighbours, one from each. With gaps of 25 and widths of 150 the
        // left edges are at 25 and 225. After the last column x returns to 25, and y moves down by
        // the height of this picture and two gaps.
        if (number % attrib.nMultiModeColumnCount != 0)
            place.rx() += size.width() + 2 * gap.width();
        else
            place = {gap.width(), place.y() + size.height() + 2 * gap.height()};
    }
    m_gif.setGifs(gifs);
}

void EBookMultiImage::addQuiz(plat::View &content, const EBookMultiImageAttrib &attrib)
{
    const QImage off = plat::Bundle::image("button_check_off");
    const QImage on = plat::Bundle::image("button_check_on");
    for (const plat::View *picture : std::as_const(m_pictures)) {
        QRectF frame({}, off.deviceIndependentSize() / 1.5);
        // Picture and box are both children of the content, so the frame of the one serves to
        // place the other.
        frame.moveBottomLeft(picture->frame().bottomLeft());
        auto *box = content.add<plat::Button>(frame);
        box->tag = picture->tag;
        box->setBack(off);
        box->setBack(on, plat::Button::Selected);
        box->onTap = [this](plat::Button &tapped) { tapCheckBox(tapped.tag); };
        m_checkBoxes.append(box);
    }

    const QSizeF size = content.bounds().size();
    const double strip = attrib.nContentHeight;
    // The middle of the button lies on the upper edge of the double strip that gapOf() reserves:
    // with a height of 600 and strips of 50 it reaches from 480 to 520.
    auto *check = content.add<plat::Button>(QRectF(size.width() - 100, size.height() - 20 - 2 * strip, 100, 40),
                                            plat::Bundle::text("CorrectConfirmzgion"));
    check->setBackground(QColor(128, 128, 128));
    check->setTitleColour(Qt::white);
    check->onTap = [this](plat::Button &) { tapCheckAnswer(); };

    m_pCorrectView = content.add();
    // The anchor at the middle of the left side keeps that side in place while showResult() scales
    // the strip.
    m_pCorrectView->setAnchor({0, 0.5});
    m_pCorrectView->setFrame({0, size.height() - strip, size.width(), strip});
    m_pCorrectView->takesTouches = false;
}

void EBookMultiImage::tapCheckBox(int number)
{
    // A second tap on the same box takes the choice back: with 3 picked, a tap on 3 gives 0, a tap
    // on 2 gives 2. Tags start at 1, so 0 clears the boxes.
    m_nPicked = number == m_nPicked ? 0 : number;
    for (plat::Button *box : std::as_const(m_checkBoxes))
        box->setSelected(box->tag == m_nPicked);
}

void EBookMultiImage::tapCheckAnswer()
{
    if (m_nPicked == 0) {
        plat::show({.text = plat::Bundle::text("CheckAnswer"), .buttons = {plat::Bundle::text("OK")}});
        return;
    }
    const auto &attrib = *getAttrib<EBookMultiImageAttrib>();
    const bool isRight = m_nPicked == attrib.nRightAnswerIndex;
    showResult(isRight ? "O" : "X", isRight ? attrib.rightAnswerComment : attrib.wrongAnswerComment);
    if (m_objDoc)
        m_objDoc->playAnimationWithTriggerDetailType(isRight ? AnimationTrigger::RightAnswer
                                                             : AnimationTrigger::WrongAnswer);
    raiseEvent(WidgetEvent::QuizAnswered, CVarArrayX::arguments({isRight}));
}

void EBookMultiImage::showResult(const QString &mark, const QString &comment)
{
    plat::View &strip = *m_pCorrectView;
    // An earlier answer has left its labels here. The loop takes them from the end until the list
    // is empty.
    while (!strip.views().empty())
        strip.views().back()->remove();
    plat::Label *ox = addLabel(strip, mark, 40, Qt::blue);
    plat::Label *message = addLabel(strip, comment, 30, QColor(85, 85, 85));
    const QSizeF markSize = ox->bounds().size();
    const QSizeF textSize = message->bounds().size();
    ox->setFrame({{}, markSize});
    // Centres the comment on the height of the mark: 48 against 36 puts it 6 below the top.
    message->setFrame({QPointF(markSize.width() + 10, (markSize.height() - textSize.height()) / 2), textSize});
    strip.setFrame({0, strip.frame().y(), message->frame().right(), markSize.height()});

    const plat::Curve curve = plat::Curve::EaseInOut;
    strip.animate("fade", {.key = plat::Key::Alpha, .from = 0.0, .duration = 1, .curve = curve});
    strip.animate("shrink", {.key = plat::Key::Scale, .from = 2.0, .to = 1.0, .duration = 1, .curve = curve});
}
