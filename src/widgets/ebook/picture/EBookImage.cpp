/*
 * Runs what picture widgets have in common: laying out, touches, voices, GIF play and script
 * members. Drawing builds the content view once, and subclasses fill it through setItems; the
 * content pointer doubles as the sign that this is done. A script that changes the pictures first
 * changes the record, then redrawAll clears the old state and draws anew. A click passes from
 * hitTestEnded to the voice of the shown picture, then to the GIF, the click event and the tap
 * animation.
 */
#include "widgets/ebook/picture/EBookImage.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/Bindatom.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/ServerImage.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/ebook/picture/EBookImageAttrib.h"
#include "widgets/ebook/picture/ImageEntryView.h"

#include <QFileInfo>
#include <QScopedValueRollback>

namespace {

constexpr int PictureAddress = 281;
constexpr int FromServer = 1084; // as the argument of Picture
constexpr auto DragRefused = ScriptResult(1);

} // namespace

// A -1 stands where a row lacks that kind of number, and nullptr where there is no reader or
// writer. So the slide is read by 6 or 483 and written by 6 or 486.
const ScriptMember<EBookImage> EBookImage::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Picture, nullptr, &EBookImage::set_ImagetProperty},
    {1, PictureAddress, nullptr, &EBookImage::set_ImagetProperty},
    {2, MemberId::Hidden, &EBookImage::get_GdiProperty, &EBookImage::set_HiddenProperty},
    {6, -1, &EBookImage::get_ImageProperty, &EBookImage::set_SlideProperty}, // the slide has two ids
    {-1, 483, &EBookImage::get_ImageProperty, nullptr},
    {-1, 486, nullptr, &EBookImage::set_SlideProperty},
    {7, MemberId::Value, &EBookImage::get_ImageProperty, &EBookImage::set_ImagetProperty},
    {10, MemberId::Draggable, &EBookImage::get_BaseProperty, &EBookImage::set_DragProperty},
};

const ScriptAction<EBookImage> EBookImage::s_actions[] = {
    {4, MemberId::Play, &EBookImage::startPlaySound},
    {5, MemberId::Stop, &EBookImage::stopPlaySound},
    {8, MemberId::PlayEmphasis, &EBookImage::raw_Emphasis},
    {9, MemberId::StopEmphasis, &EBookImage::raw_Emphasis},
};

EBookImage::EBookImage() : m_gif([this] { gifEnded(); }) {}

EBookImage::~EBookImage()
{
    // The content is a child of the widget's view and not owned by the pointer, so it has to be
    // removed explicitly.
    removeContent();
}

void EBookImage::serialize(CArchiveX &archive)
{
    EBookTouch::serialize(archive);
    if (const auto *attrib = getAttrib<EBookImageAttrib>()) // a hidden widget may be asked to sound before it is drawn
        soundManager().setDictionarySound(attrib->m_VoiceInfoDic);
}

void EBookImage::closeAtom()
{
    m_gif.close();
}

void EBookImage::stopSounds()
{
    stopVoices();
    m_gif.stopGif(false);
}

void EBookImage::drawItem()
{
    EBookTouch::drawItem();
    // Later draws neither rebuild the content nor start the GIF again, until removeContent has
    // cleared the pointer.
    if (!isLaidOut() && layOut())
        gifAnimationWhenOpenForm();
}

// Drawing comes first because it may create the content. The content is shown before the hidden
// state is applied, since for a scroll-bound widget both steps act on the same view; the other way
// round, a hidden widget would reappear.
void EBookImage::refreshControl()
{
    drawItem();
    if (m_pContent) // a course hides the content along with the widget's view
        m_pContent->setHidden(false);
    if (plat::View *view = isScrollBinded() ? m_pContent : m_atomView)
        view->setHidden(m_pAttrib && m_pAttrib->isHidden());
}

bool EBookImage::hitTestEnded(const plat::Fingers &touches)
{
    const auto *attrib = getAttrib<EBookImageAttrib>();
    plat::View *view = isScrollBinded() ? m_pContent : m_atomView;
    // The first finger alone decides, measured in the coordinates of the parent of the view that
    // is tested.
    if (!attrib || !takesClicks() || touches.isEmpty() || !view || !view->hit(touches.first().in(view->parentView())))
        return false;
    VxLog::debug("EBookImage Touch");
    // Voices are numbered from 1 and slides from 0, so slide index 2 plays voice 3.
    const int shown = attrib->nImageViewType == EBookImageAttrib::Slides ? m_nSlideIndex + 1 : 1;
    if (attrib->nImageViewType != EBookImageAttrib::Grid && attrib->hasRecording(shown)) // a grid has several pictures
        playStopSound(shown);
    atomAnimationTouchEvent();
    return true;
}

void EBookImage::longPressGesture(plat::Gesture &gesture)
{
    // Later phases of the same press are ignored, so one press gives one event and one animation.
    if (gesture.phase != plat::Gesture::Began)
        return;
    m_calls.after(0.1, [this] {
        raiseEvent(WidgetEvent::LongPressed);
        playAnimation(AnimationTrigger::LongPress);
    });
}

ScriptResult EBookImage::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult EBookImage::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult EBookImage::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

// Returns the widget to its state before the first draw. Removing the content is what makes the
// next drawItem lay it out again; called alone, this leaves the widget empty.
void EBookImage::initDrawItem()
{
    stopVoices();
    m_gif.stopGif();
    m_gif.setGif({});
    m_gif.rewind();
    m_nSlideIndex = 0;
    removeContent();
}

void EBookImage::gifAnimationWhenOpenForm()
{
    m_gif.gifAnimationWhenOpenForm(getAttrib<EBookImageAttrib>()->gifPlay);
}

// Changes the record and redraws if that succeeded. A value that cannot be used leaves the
// pictures as they are, yet the script still gets Done; NoRecord is the one other answer here.
ScriptResult EBookImage::set_ImagetProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    auto *attrib = getAttrib<EBookImageAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const bool isOnServer = id == MemberId::Picture && args.argCount() >= 1 && args[1].toInt() == FromServer;
    // This id is tested before the type of the value, or its text would fall into the string
    // branch and replace the picture.
    if (id == PictureAddress) { // fetched, but not shown
        const QString text = value.toStringX();
        if (StringLib::isUrlString(text))
            m_unseen.getAsynchronous(text, "", HttpLib::Bytes, 0);
        else
            readFile(getFullPath(text));
    } else if (id == MemberId::Picture && value.isVarArray()) {
        QStringList sources;
        for (const QString &name : value.toArray())
            sources.append(sourceOf(name, isOnServer));
        // The record refuses a list unless the widget is a slide show, so nothing is redrawn for a
        // single picture or a grid.
        if (attrib->changeImagesValue(sources))
            redrawAll();
    } else if (value.type() == VariantX::String) {
        const QString source = sourceOf(value.toStringX(), isOnServer);
        if (!isOnServer) {
            // A local path must name an existing file. A server address would fail that test, so
            // the branch below hands it to the record directly.
            showFile(source);
        } else if (!source.isEmpty() && attrib->changeImageValue(source)) {
            redrawAll();
        }
    }
    return ScriptResult::Done;
}

bool EBookImage::layOut()
{
    // The old content goes even if the tests below then fail, so false also means that nothing is
    // laid out.
    removeContent();
    const auto *attrib = getAttrib<EBookImageAttrib>();
    plat::View *view = getAtomView();
    if (!attrib || !view || isShownByCopies(*this))
        return false;
    soundManager().setDictionarySound(attrib->m_VoiceInfoDic);
    m_pContent = view->add(getRectangle().getRect().normalized());
    setItems(*m_pContent);
    m_drag.setEnabled(m_Enabledrag);
    return true;
}

// Needs a record. A number without an entry still gets a view, built from the entry that shows no
// image. The tag carries the picture's number, counted from 1.
ImageEntryView *EBookImage::addEntry(plat::View &parent, int number, QSizeF cell)
{
    const auto &attrib = *getAttrib<EBookImageAttrib>();
    auto *view = parent.add<ImageEntryView>(attrib.entry(number), cell, attrib, !m_bMultiMediaMode);
    view->tag = number;
    return view;
}

bool EBookImage::takesClicks() const
{
    return isInBook() && m_pAttrib && !m_pAttrib->isDisabled();
}

// Needs a record, which hitTestEnded has checked. The popup is dealt with and its flag cleared
// before the click event, so handlers run after that change.
void EBookImage::atomAnimationTouchEvent()
{
    if (popupAutoClose()) {
        courseStudyVisible(true);
        setPopupAutoClose(false);
    }
    m_gif.tapGifImage(getAttrib<EBookImageAttrib>()->gifPlay);
    raiseEvent(WidgetEvent::Click);
    playAnimation(AnimationTrigger::Tap);
}

void EBookImage::playVoice(int number)
{
    stopVoices();
    playStopSound(number);
}

QString EBookImage::getFullPath(const QString &relativePath) const
{
    return pathInApp(relativePath);
}

void EBookImage::showFile(const QString &path)
{
    // Both the file test and the loading must succeed before anything is redrawn; otherwise the
    // former picture stays on screen.
    if (QFileInfo(path).isFile() && getAttrib<EBookImageAttrib>()->changeImageValue(path))
        redrawAll();
}

void EBookImage::readFile(const QString &path)
{
    if (QFile file(path); path.isEmpty() || !file.open(QIODevice::ReadOnly))
        VxLog::error("Failed to read file, error : " + file.errorString());
}

void EBookImage::gifEnded()
{
    if (m_bTellsGifEnd) // a handler that sets the next picture would be called without end
        return;
    // The flag drops back when the function is left, so ends that come while the handler runs are
    // swallowed and later ones are told again.
    const QScopedValueRollback telling(m_bTellsGifEnd, true);
    tellEvent(WidgetEvent::AnimationEnded);
}

void EBookImage::removeContent()
{
    if (m_pContent)
        m_pContent->remove();
    // Cleared at once, because isLaidOut goes by this pointer.
    m_pContent = nullptr;
}

void EBookImage::redrawAll()
{
    // The order matters: refreshControl draws, and drawItem would skip the layout while the old
    // content is there.
    initDrawItem();
    refreshControl();
}

// A file of the app, or the address of one on the app server; "": there can be none.
QString EBookImage::sourceOf(const QString &name, bool isOnServer) const
{
    if (!isOnServer)
        return getFullPath(name);
    const AppSetting *setting = appSetting();
    if (!setting || !setting->serverUri().startsWith(u"http", Qt::CaseInsensitive))
        return "";
    // What follows the first $ is cut off: "tiger.png$12" asks for "tiger.png", and a name without
    // $ is used whole.
    return ServerImage::downloadServerImageUrl(setting->serverUri(), name.section(u'$', 0, 0));
}

ScriptResult EBookImage::get_ImageProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<EBookImageAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // Value gives the path of picture 1, whichever slide is showing. The other ids give the slide
    // counted from 1, so index 2 reads as 3.
    if (id == MemberId::Value)
        value.setValueWithString(attrib->entry(1).imagePath);
    else
        value.setValueWithInt(m_nSlideIndex + 1);
    return ScriptResult::Done;
}

ScriptResult EBookImage::set_SlideProperty(int, const CVarArrayX &args, const VariantX &value)
{
    setSlideImageIndex(getRealIndex(value.toInt()));
    // The value is passed on as a picture too. In this class a number changes nothing there, while
    // a string names a new first picture.
    return set_ImagetProperty(MemberId::Value, args, value);
}

ScriptResult EBookImage::set_HiddenProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    // The result is dropped and scripts get Done. The redraw then carries the new state over to
    // the view.
    set_GdiProperty(id, args, value);
    refreshControl();
    return ScriptResult::Done;
}

ScriptResult EBookImage::set_DragProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = set_BaseProperty(id, args, value);
    // The drag follows the flag whether or not the write succeeded; a result other than Done is
    // turned into the one refusal code.
    m_drag.setEnabled(m_Enabledrag);
    return result == ScriptResult::Done ? result : DragRefused;
}

ScriptResult EBookImage::startPlaySound(const CVarArrayX &, VariantX &)
{
    // A grid plays nothing, as no single picture is meant, but still answers Done. A slide goes
    // through playVoice, which first stops what is sounding.
    const auto *attrib = getAttrib<EBookImageAttrib>();
    if (attrib && attrib->nImageViewType == EBookImageAttrib::Single)
        playStopSound(1);
    else if (attrib && attrib->nImageViewType == EBookImageAttrib::Slides && m_nSlideIndex >= 0)
        playVoice(m_nSlideIndex + 1);
    return ScriptResult::Done;
}

ScriptResult EBookImage::stopPlaySound(const CVarArrayX &, VariantX &)
{
    stopVoices();
    return ScriptResult::Done;
}
