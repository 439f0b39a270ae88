/*
 * Builds a web page around a video player and steers it by running script calls in it. initControl
 * makes the page's control once and loads the list of ids from the record. Play, pause, stepping
 * and seeking call functions of the page, while the times are read back from it through
 * readSeconds. The list itself lives in the record, so a script that sets new ids must also run
 * the load action before the page uses them. Without a web view these calls do nothing and the
 * times are 0.
 */
#include "widgets/device/media/YouTubeAtom.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/WidgetPage.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/PageTemplate.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "widgets/device/media/YouTubeAttrib.h"

#include <QRegularExpression>

namespace {

constexpr int Load = 306;
// The first argument of the load action: with one of these it steps through the list instead of
// loading the page.
enum Direction { Previous = 1154, Next = 1155 };

constexpr char userAgent[] =
    "Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/64.0.3282.137 Safari/537.36";

// Fills the page's placeholders. The flags become 0 or 1, and "playsinline: false" is no
// placeholder but text of the page that is swapped.
QString playerPage(const YouTubeAttrib &attrib, const QString &script)
{
    // The anchors make the whole id match, so one with a quote or a space is dropped from the list
    // instead of ending the string in the script.
    static const QRegularExpression videoId(R"(\A[A-Za-z0-9_-]*\z)"); // the ids become part of the page's script
    const QStringList ids = attrib.saVideoID().filter(videoId);
    // The ids a and b become two quoted strings with a comma between for the first placeholder,
    // but the single string "a,b" for the second. With no ids the first is empty and the second is
    // a pair of quotes.
    return PageTemplate::load("YouTubeVideoPlayer",
                              {{"#PLAYLIST#", ids.isEmpty() ? QString() : u'"' + ids.join("\"\r\n,\"") + "\"\r\n"},
                               {"#PLAYLIST2#", u'"' + ids.join(u',') + u'"'},
                               {"#AUTOPLAY#", QString::number(attrib.autoPlay())},
                               {"#LOOP#", QString::number(attrib.repeatPlay())},
                               {"#SHOWCONTROLS#", QString::number(attrib.showControlBar())},
                               {"playsinline: false", "playsinline: true"},
                               {"#SCRIPT#", PageTemplate::scriptText(script)},
                               {"#NOPLAYER#", PageTemplate::scriptText(plat::Bundle::text("No video player"))}});
}

} // namespace

void YouTubeAtom::initControl()
{
    if (plat::View *shown = control()) { // the video plays on in its new size
        shown->setFrame(getRectangle().getRect().normalized());
        refresh();
        return;
    }
    // Reached on the first call, or after closeAtom removed the control. Without a web view
    // m_webView stays null, which the other methods test.
    const auto *page = makeControl<WidgetPage>(WidgetPage::Silent);
    if (!page || !page->web())
        return;
    m_webView = page->web();
    // Set before loadHTML, so that the page already loads with this agent.
    m_webView->setAgent(userAgent);
    loadHTML();
}

void YouTubeAtom::closeAtom()
{
    // Cleared before the control that owns the view goes, so that no call reaches it during the
    // removal.
    m_webView = nullptr;
    removeControl();
}

// An empty page replaces the player, which ends the sound and also removes the functions that the
// other calls use.
void YouTubeAtom::stopSounds()
{
    if (m_webView)
        m_webView->openText("<html><head></head><body></body></html>");
}

// Value and the times share a pair of methods that tell them apart by id. End has no writer, as
// the length belongs to the video.
const ScriptMember<YouTubeAtom> YouTubeAtom::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &YouTubeAtom::get_VideoProperty, &YouTubeAtom::set_VideoProperty},
    {1, MemberId::Hidden, &YouTubeAtom::get_GdiProperty, &YouTubeAtom::set_GdiProperty},
    {2, MemberId::Place, &YouTubeAtom::get_AtomProperty, &YouTubeAtom::set_AtomProperty},
    {3, MemberId::Width, &YouTubeAtom::get_AtomProperty, &YouTubeAtom::set_AtomProperty},
    {4, MemberId::Height, &YouTubeAtom::get_AtomProperty, &YouTubeAtom::set_AtomProperty},
    {9, MemberId::Position, &YouTubeAtom::get_VideoProperty, &YouTubeAtom::set_VideoProperty}, // seconds
    {10, MemberId::End, &YouTubeAtom::get_VideoProperty, nullptr},
};

const ScriptAction<YouTubeAtom> YouTubeAtom::s_actions[] = {
    {5, Load, &YouTubeAtom::raw_VideoAction},
    {6, MemberId::Play, &YouTubeAtom::raw_VideoAction},
    {7, MemberId::Stop, &YouTubeAtom::raw_VideoAction},
    {8, MemberId::Pause, &YouTubeAtom::raw_VideoAction},
};

ScriptResult YouTubeAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult YouTubeAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult YouTubeAtom::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

// Takes the list and flags from the record at each call, which is how ids set by a script reach
// the page.
void YouTubeAtom::loadHTML()
{
    const auto *attrib = getAttrib<YouTubeAttrib>();
    if (!m_webView || !attrib)
        return;
    const QString script = plat::Bundle::property("device.videoPlayerScript").toString();
    // With a file as its base the page would open the device's files to that script.
    m_webView->openText(playerPage(*attrib, script), QUrl(script));
}

void YouTubeAtom::evaluateJavaScript(const QString &script)
{
    if (m_webView)
        m_webView->run(script);
}

// Runs the call in the page and waits for its answer. What is not a number, such as NaN, becomes 0
// within the page.
double YouTubeAtom::readSeconds(const QString &call)
{
    if (!m_webView)
        return 0;
    // An exception comes back as a string and a good result as a number, so the type tells them
    // apart. After stopSounds, for example, getCurrentTime is missing: the error is logged and the
    // result is 0.
    const QVariant answer = m_webView->read("try { Number(" + call + ") || 0 } catch (error) { String(error) }");
    if (answer.typeId() != QMetaType::QString)
        return answer.toDouble();
    VxLog::error("evaluateJavaScript error : " + answer.toString());
    return 0;
}

ScriptResult YouTubeAtom::get_VideoProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<YouTubeAttrib>();
    if (id == MemberId::Value)
        value.setValueWithCStringArray(CStringArray(attrib ? attrib->saVideoID() : QStringList()));
    else
        value.setValueWithDouble(readSeconds(id == MemberId::Position ? "getCurrentTime()" : "getDurationTime()"));
    return ScriptResult::Done;
}

ScriptResult YouTubeAtom::set_VideoProperty(int id, const CVarArrayX &, const VariantX &value)
{
    // The format 'f' keeps large numbers free of exponents: 90 gives setCurrentTime(90.000000).
    if (id == MemberId::Position)
        evaluateJavaScript("setCurrentTime(" + QString::number(value.toDouble(), 'f') + u')');
    else if (auto *attrib = getAttrib<YouTubeAttrib>())
        attrib->setSaVideoID(value.isVarArray() ? value.toArray() : QStringList{value.toStringX()});
    return ScriptResult::Done;
}

// The last branches belong to the load action. Without an argument it builds the page again;
// args[1] is the first argument, and a value other than the two directions does nothing.
ScriptResult YouTubeAtom::raw_VideoAction(int id, const CVarArrayX &args, VariantX &)
{
    if (id == MemberId::Play)
        evaluateJavaScript("play()");
    else if (id == MemberId::Pause)
        evaluateJavaScript("pause()");
    else if (id == MemberId::Stop)
        stopSounds();
    else if (args.argCount() < 1)
        loadHTML();
    else if (args[1].toInt() == Next)
        evaluateJavaScript("nextVideo()");
    else if (args[1].toInt() == Previous)
        evaluateJavaScript("prevVideo()");
    return ScriptResult::Done;
}
