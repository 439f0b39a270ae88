/*
 * Connects a map control to the form and its script. initControl makes the control and ties its
 * callbacks to widget events and to moveForm. A script's writes go through s_members to the raw_
 * handlers, which rebuild m_markers and then hand it to the control through setMarkers or
 * setPathData. Markers and path points share that one list, so writing either replaces the other.
 * The control is looked up anew at each use, because there may be none.
 */
#include "widgets/map/MapView.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormOpener.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/objects/AnnotationServer.h"
#include "engine/script/objects/GeoPointServer.h"
#include "engine/script/objects/PathServer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/map/MapViewAttrib.h"
#include "widgets/map/native/VxMapView.h"

namespace {

constexpr int MoveNumber = 22;

// 0, 0 for a value that holds no point.
Coordinate pointIn(const VariantX &value)
{
    // Both kinds of object carry a position, so a script may use either for a centre or a path
    // point.
    if (const auto *point = value.objectAs<GeoPointServer>())
        return {point->latitude(), point->longitude()};
    if (const auto *point = value.objectAs<PathServer>())
        return {point->latitude(), point->longitude()};
    return {};
}

// The names and values of "NAME$value,OTHER$value". A value may hold one comma.
QList<std::pair<QString, QString>> parameterItems(const QString &parameter)
{
    QList<std::pair<QString, QString>> items;
    const QStringList pieces = parameter.split(u',');
    for (int i = 0; i < pieces.size(); ++i) {
        QString item = pieces[i];
        // A piece without $ cannot start an item, so it is taken as the rest of the value before
        // it. "A$1,2,B$3" gives A with "1,2" and B with "3"; in "A$1,2,3" the last piece stands
        // alone and is dropped below.
        if (i + 1 < pieces.size() && !pieces[i + 1].contains(u'$'))
            item += u',' + pieces[++i];
        const QStringList sides = item.split(u'$');
        const QString name = StringLib::trimAll(sides[0]);
        // value(1) gives an empty text where there is no second side, while sides[0] exists even
        // for an empty item.
        const QString value = StringLib::trimAll(sides.value(1));
        // An item needs exactly one $ with text on both sides: "A$", "$1" and "A$1$2" are all left
        // out.
        if (sides.size() == 2 && !name.isEmpty() && !value.isEmpty())
            items.append({name, value});
    }
    return items;
}

} // namespace

const ScriptMember<MapView> MapView::s_members[] = {
    // short number, id, read, write
    {11, MemberId::Hidden, &MapView::get_GdiProperty, &MapView::set_GdiProperty},
    {25, 806, &MapView::get_Nothing, nullptr},
    {26, 807, &MapView::raw_GetGeoPoint, &MapView::raw_SetGeoPoint},
    {27, 808, &MapView::raw_GetMarkers, &MapView::raw_SetMarkers},
    {28, 829, nullptr, &MapView::raw_SetPath},
};

void MapView::initControl()
{
    const auto *attrib = getAttrib<MapViewAttrib>();
    const AppSetting *setting = appSetting();
    // When the map already hangs in this widget's view, fitControl has resized it and the work is
    // done; m_markers stays as it was.
    if (!attrib || fitControl())
        return;
    // A new control starts without markers, so the list is emptied to agree with it.
    m_markers.clear();
    // A map type other than 0 gets no control here. Missing settings count as type 0.
    auto *map = setting && setting->mapType() != 0 ? nullptr : makeControl<VxMapView>(attrib->displayKind(), appId());
    if (!map)
        return;
    map->showRegion(attrib->centre(), attrib->zoomLevel());
    // The callbacks hold a bare this, so the control must not call them after the widget is gone.
    map->onLoaded = [this] { raiseEvent(WidgetEvent::MapLoaded); };
    map->onClick = [this](Coordinate place) {
        raiseWithTexts(WidgetEvent::Click, {place.latitudeText(), place.longitudeText()});
    };
    map->onMarkerClick = [this](const VxMarker &marker) {
        raiseWithTexts(WidgetEvent::MarkerClicked,
                       {marker.place.latitudeText(), marker.place.longitudeText(), marker.parameter});
    };
    map->onOpenForm = [this](const VxMarker &marker) { moveForm(marker.formPath, marker.parameter); };
}

void MapView::closeAtom()
{
    if (auto *map = control<VxMapView>())
        map->cancelEvent();
}

void MapView::drawItem()
{
    Label::drawItem();
    // The control is a view of its own, so the widget's disabled state has to be passed on to it
    // at each drawing.
    if (plat::View *map = control(); map && m_pAttrib)
        map->takesTouches = !m_pAttrib->isDisabled();
}

ScriptResult MapView::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ScriptMember<MapView> *member = findMember(s_members, id);
    // A member without a read function, such as 829, goes to Label just like an unknown id.
    return member && member->read ? readMember(*this, s_members, id, args, value) : Label::getProperty(id, args, value);
}

ScriptResult MapView::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return findMember(s_members, id) ? writeMember(*this, s_members, id, args, value)
                                     : Label::setProperty(id, args, value);
}

ScriptResult MapView::action(int id, const CVarArrayX &args, VariantX &value)
{
    // Any id but the two for a move is answered as a read, so a script can also call a property as
    // a method: 808 gives the markers.
    if (id != MoveNumber && id != MemberId::Move)
        return getProperty(id, args, value);
    raw_MoveAtom(args, value);
    return ScriptResult::Done;
}

void MapView::setMarkers()
{
    if (auto *map = control<VxMapView>())
        map->setMarkers(m_markers);
}

void MapView::setPathData()
{
    if (auto *map = control<VxMapView>())
        map->setPathData(m_markers);
}

void MapView::setSeoPoint(Coordinate centre)
{
    if (auto *map = control<VxMapView>())
        map->centerCoord(centre, true);
}

bool MapView::fitControl()
{
    plat::View *map = control();
    // A control in some other view does not count. The false makes initControl build a new one for
    // the present view.
    if (!map || map->parentView() != getAtomView())
        return false;
    map->setFrame(getRectangle().getRect().normalized());
    refresh();
    return true;
}

QString MapView::appId() const
{
    return appSetting() ? appSetting()->appId() : QString();
}

void MapView::raiseWithTexts(int eventId, const QStringList &texts)
{
    selectTouchedRow(*this);
    CVarArrayX args;
    // The number of texts goes first: a tap at 37.5, 127 raises the event with 2, "37.500000" and
    // "127.000000".
    args.add(int(texts.size()));
    for (const QString &text : texts)
        args.add(text);
    raiseEvent(eventId, args);
}

void MapView::moveForm(const QString &formPath, const QString &parameter)
{
    QStringList names;
    // The marker's values are put into this form's widgets before the next form opens, because the
    // opener is handed these widgets and should find the new texts in them. A name goes into the
    // list even when no widget has it.
    for (const auto &[name, text] : parameterItems(parameter)) {
        if (CAtom *target = m_objDoc ? m_objDoc->getAtomByVaName(name) : nullptr)
            target->setContentString(text, true);
        names << name;
    }
    FormOpener *opener = FormOpener::sharedInstance();
    // Without an opener no form opens, but the widgets filled above keep their new texts.
    if (!opener || !m_objDoc)
        return;
    opener->openModel({.model = formPath,
                       .appSetting = m_objDoc->sharedAppSetting(),
                       .refAtomList = collectRefAtom(names.join(u',')),
                       .parentDoc = shared(m_objDoc),
                       .fromView = m_mainView,
                       .fromController = screen()});
}

ScriptResult MapView::get_Nothing(int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult MapView::raw_GetGeoPoint(int, const CVarArrayX &, VariantX &value)
{
    const auto *map = control<VxMapView>();
    // Without a map the script gets a point at 0, 0, not an empty value.
    const Coordinate centre = map ? map->centerCoord() : Coordinate();
    value.setValueWithCObjectX(std::make_shared<GeoPointServer>(centre.latitude, centre.longitude));
    return ScriptResult::Done;
}

ScriptResult MapView::raw_SetGeoPoint(int, const CVarArrayX &, const VariantX &value)
{
    setSeoPoint(pointIn(value));
    return ScriptResult::Done;
}

ScriptResult MapView::raw_GetMarkers(int, const CVarArrayX &, VariantX &value)
{
    CVarArrayX all;
    // The script gets new objects built from the list, so changing one has no effect on the map
    // until the array is written back. After a path was written, its points come out here as
    // markers with empty texts.
    for (const VxMarker &marker : std::as_const(m_markers)) {
        VariantX element;
        element.setValueWithCObjectX(std::make_shared<AnnotationServer>(marker.place.latitude, marker.place.longitude,
                                                                        marker.markerImage, marker.title,
                                                                        marker.formPath, marker.parameter));
        all.add(std::move(element));
    }
    value.setValueWithCVarArrayX(all);
    return ScriptResult::Done;
}

ScriptResult MapView::raw_SetMarkers(int, const CVarArrayX &, const VariantX &value)
{
    const CVarArrayX *all = value.pvaArray();
    // A value that is no array leaves the present markers alone, while an empty array removes
    // them.
    if (!all)
        return ScriptResult::Done;
    m_markers.clear();
    for (int i = 0; i < all->getCount(); ++i) {
        // Entries of another type are skipped, so positions can shift: if the second of three is
        // no marker, the third lands at index 1.
        if (const auto *marker = (*all)[i].objectAs<AnnotationServer>())
            m_markers.append({{marker->latitude(), marker->longitude()},
                              marker->markerImage(),
                              marker->title(),
                              marker->formPath(),
                              marker->parameter()});
    }
    setMarkers();
    return ScriptResult::Done;
}

ScriptResult MapView::raw_SetPath(int, const CVarArrayX &, const VariantX &value)
{
    const CVarArrayX *all = value.pvaArray();
    if (!all)
        return ScriptResult::Done;
    m_markers.clear();
    for (int i = 0; i < all->getCount(); ++i) {
        const Coordinate point = pointIn((*all)[i]);
        // pointIn gives 0, 0 for an entry that is no point, so that pair is left out. A point with
        // one zero, such as 0, 127, stays.
        if (point.latitude != 0 || point.longitude != 0)
            m_markers.append({point});
    }
    setPathData();
    return ScriptResult::Done;
}
