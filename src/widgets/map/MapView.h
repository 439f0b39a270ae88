#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Label.h"
#include "widgets/map/VxMarker.h"

// A map on which scripts put markers or a path. It reports taps, and opens the form that a marker names.
class MapView : public Label
{
    STORED_CLASS(MapView, Label)
public:
    void initControl() override;
    void closeAtom() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    // These three show what a script has just written.
    virtual void setMarkers();
    virtual void setPathData();
    virtual void setSeoPoint(Coordinate centre);

    bool fitControl(); // fits the map to a new size of the widget; false: there is none in the widget's view
    QString appId() const;
    void raiseWithTexts(int eventId, const QStringList &texts); // after a tap
    void moveForm(const QString &formPath, const QString &parameter);

    QList<VxMarker> m_markers; // or the points of the path, whichever was written last

private:
    ScriptResult get_Nothing(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_GetGeoPoint(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_SetGeoPoint(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_GetMarkers(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_SetMarkers(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_SetPath(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<MapView> s_members[];
};

// Another name under which forms store the same map.
class GoogleMapView : public MapView
{
    STORED_CLASS(GoogleMapView, MapView)
};
