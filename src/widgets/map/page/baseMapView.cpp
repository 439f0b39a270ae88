#include "widgets/map/page/baseMapView.h"

#include "engine/widget/Events.h"
#include "engine/widget/WidgetPage.h"
#include "foundation/text/StringLib.h"
#include "platform/touch/Pan.h"
#include "widgets/map/MapViewAttrib.h"

namespace {

constexpr int OpensForm = 0;

constexpr struct
{
    const char *name;
    int eventId;
    int valueCount;
} BridgeCalls[] = {
    {"callOpenForm", OpensForm, 2},
    {"clickMaker", WidgetEvent::MarkerClicked, 3},
    {"getClickPos", WidgetEvent::Click, 2},
    {"getDragCenterPos", WidgetEvent::MapDragged, 2},
    {"getPinchendCenterPos", WidgetEvent::MapPinched, 2},
};

// The values by their position, whatever their keys. What is missing or cannot be decoded is "".
QStringList getPaserData(const QString &arguments, int count)
{
    const QStringList parts = arguments.split(u'&');
    QStringList values;
    for (int i = 0; i < count; ++i)
        values << StringLib::nonString(StringLib::stringByRemovingPercentEncoding(parts.value(i).section(u'=', -1)));
    return values;
}

} // namespace

void baseMapView::initControl()
{
    if (fitControl())
        return;
    auto *page = makeControl<WidgetPage>(WidgetPage::Silent);
    if (!page || !page->web())
        return;
    page->web()->setClear(true);
    page->web()->addGesture<plat::Pan>()->cancelsTouches = false; // drags move the map, not the form around it
    page->web()->isMessage = [](const QString &address) { return address.startsWith("jscall:", Qt::CaseInsensitive); };
    page->web()->onMessage = [this](const QString &name, const QVariant &body, const QUrl &origin) {
        // A link may have led to another page. A long text is shown from a file.
        if (name.isEmpty() && (origin.isLocalFile() || origin.host() == pageBase().host()))
            answerCall(body.toString());
    };
    page->onLoaded = [this] {
        if (vendor().raisesLoaded && !std::exchange(m_bHasLoaded, true))
            raiseEvent(WidgetEvent::MapLoaded);
    };
    loadHtml();
}

void baseMapView::setMarkers()
{
    m_strMarkers = vendor().markerText(m_markers, appId());
    loadHtml();
}

void baseMapView::setPathData()
{
    m_strPathData = vendor().pathText(m_markers);
    loadHtml();
}

void baseMapView::setSeoPoint(Coordinate centre)
{
    if (auto *attrib = getAttrib<MapViewAttrib>())
        attrib->setCentre(centre);
    loadHtml();
}

// Loads the page once for all that a script writes in one go.
void baseMapView::loadHtml()
{
    const auto load = [this] {
        const auto *page = control<WidgetPage>();
        const auto *attrib = getAttrib<MapViewAttrib>();
        if (page && page->web() && attrib)
            page->web()->openText(vendor().pageText(*attrib, m_strMarkers, m_strPathData), pageBase());
    };
    m_calls.cancel("page");
    m_calls.after(0, load, "page");
}

QUrl baseMapView::pageBase() const
{
    return QUrl(vendor().scriptAddress()).adjusted(QUrl::RemoveQuery | QUrl::RemoveFilename);
}

void baseMapView::answerCall(const QString &address)
{
    const QStringList pieces = address.split(u'?');
    for (const auto &call : BridgeCalls) {
        if (!pieces.first().contains(call.name, Qt::CaseInsensitive))
            continue;
        const QStringList values = getPaserData(pieces.last(), call.valueCount);
        if (call.eventId == OpensForm)
            moveForm(values[0], values[1]);
        else
            raiseWithTexts(call.eventId, values);
        return;
    }
}
