#include "widgets/ebook/figure/EBookFigure.h"

#include "engine/widget/Events.h"
#include "engine/widget/Information.h"
#include "engine/widget/MemberId.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/io/VxLog.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/figure/EBookFigureAttrib.h"
#include "widgets/ebook/figure/FigureModel.h"
#include "widgets/ebook/rich/RichTextView.h"
#include "widgets/shape/RecordPen.h"

#include <QPainter>
#include <QtMath>

namespace {

// Paints the shape, and is as large as the shape needs.
class FigureView : public plat::View
{
public:
    FigureView(const EBookFigureAttrib &attrib, const QRectF &rect) : m_pModel(attrib.figureModel), m_rect(rect)
    {
        const ObjectBrush *brush = attrib.getBrush(attrib.getBrushKey());
        m_look = {linePen(attrib), brush ? brush->getColor().getColor() : QColor(), attrib.getBrushFill()};
        if (!attrib.getPenFill())
            m_look.pen.color = QColor(); // `{}` is a white here; the pen's width still places the tail of a balloon
        takesTouches = false;
        View::setFrame(m_pModel->extent(rect, m_look));
    }

    void paint(QPainter &painter) override
    {
        painter.save();
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setClipRect(bounds(), Qt::IntersectClip);
        painter.translate(-frame().topLeft());
        m_pModel->draw(painter, m_rect, m_look);
        painter.restore();
    }

private:
    std::shared_ptr<const FigureModel> m_pModel;
    QRectF m_rect;
    FigureModel::Look m_look;
};

} // namespace

const ScriptMember<EBookFigure> EBookFigure::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Hidden, nullptr, &EBookFigure::set_Hidden},
};

const ScriptAction<EBookFigure> EBookFigure::s_actions[] = {
    {8, MemberId::PlayEmphasis, &EBookFigure::raw_Emphasis},
    {9, MemberId::StopEmphasis, &EBookFigure::raw_Emphasis},
};

void EBookFigure::playSounds()
{
    if (soundManager().isSpeaking()) { // the player does the same for a recording
        stopSounds();
        return;
    }
    initControl();
    soundManager().setExecuteAtom(this);
    playStopSound(1, m_pTextView ? m_pTextView->text().string() : QString());
}

void EBookFigure::serialize(CArchiveX &archive)
{
    EBookTouch::serialize(archive);
    if (archive.getVersion("__CAtom") < 105)
        return;
    const QRectF rtfRect = archive.toRectangle().getRect().normalized();
    if (auto *attrib = getAttrib<EBookFigureAttrib>())
        attrib->rtfRect = rtfRect;
}

// A page is drawn while it slides in, before it runs; a hidden figure runs without having been drawn.
void EBookFigure::initControl()
{
    if (!control() || m_builtFor != getRectangle().getRect().size())
        build();
}

bool EBookFigure::actionAtomExecute(CAtom *)
{
    playSounds();
    return false;
}

void EBookFigure::drawItem()
{
    initControl();
    EBookTouch::drawItem();
    if (control() && m_atomView) // m_atomView alone is hidden or shown; a course does so without the record
        control()->setHidden(false);
}

bool EBookFigure::hitTestEnded(const plat::Fingers &touches)
{
    EBookTouch::hitTestEnded(touches);
    if (!narratesAtTap() || !isTouched(touches))
        return false;
    VxLog::debug("EBookFigure Touch");
    playSounds();
    return true;
}

void EBookFigure::onCheckTap()
{
    EBookTouch::onCheckTap();
    if (m_pInformation)
        m_pInformation->executeParentScriptEvent(this, WidgetEvent::Click);
    if (narratesAtTap())
        playSounds();
}

ScriptResult EBookFigure::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult EBookFigure::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

QString EBookFigure::ttsString() const
{
    const auto *attrib = getAttrib<EBookFigureAttrib>();
    return attrib ? attrib->getTitle() : QString();
}

void EBookFigure::build()
{
    const auto *attrib = getAttrib<EBookFigureAttrib>();
    if (!attrib)
        return;
    soundManager().setDictionarySound({{1, attrib->m_VoiceInfo}});
    m_pTextView = nullptr;
    setStage({this, nullptr, {}, 0});
    auto *box = makeControl<plat::View>();
    m_builtFor = getRectangle().getRect().size();
    if (!box || !attrib->figureModel)
        return;
    box->setAlpha(1); // the opacity is for the text alone
    box->add<FigureView>(*attrib, box->bounds());
    if (plat::View *own = getOwnView(); own && attrib->nRotateAngle != 0)
        own->setPose({.turnZ = qDegreesToRadians(double(attrib->nRotateAngle))});
    if (attrib->rtfData.isEmpty())
        return;

    const QRectF rtfRect = attrib->rtfRect.value_or(box->bounds());
    m_pTextView = RichTextView::addRTFView(*box, attrib->rtfData, attrib->nVerticalAlign, rtfRect);
    m_pTextView->setAlpha(attrib->getOpacity() / 100.0);
    m_pTextView->addGesture<plat::Tap>()->onChange = [self = WeakPointer<EBookFigure>(this)](plat::Gesture &) {
        if (self)
            self->onCheckTap();
    };
    setStage({this, m_pTextView, rtfRect, attrib->nVerticalAlign});
}

bool EBookFigure::narratesAtTap() const
{
    const auto *attrib = getAttrib<EBookFigureAttrib>();
    return attrib && !attrib->isDisabled() && !attrib->isHidden() &&
           !(attrib->m_VoiceInfo.m_strVoiceMediaFile.isEmpty() && attrib->m_VoiceInfo.m_strVoiceText.isEmpty());
}
