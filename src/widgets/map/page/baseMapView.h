#pragma once

#include "widgets/map/MapView.h"
#include "widgets/map/page/MapVendor.h"

#include <QUrl>

// A vendor's map in a web page, which is built anew whenever markers, path or centre change. The page reports by
// going to addresses such as "jscall://getClickPos?lat=37.5&lng=127.0".
class baseMapView : public MapView
{
    STORED_CLASS(baseMapView, MapView)
public:
    void initControl() override;

protected:
    virtual const MapVendor &vendor() const = 0;
    void setMarkers() override;
    void setPathData() override;
    void setSeoPoint(Coordinate centre) override;

private:
    void loadHtml();
    QUrl pageBase() const;
    void answerCall(const QString &address);

    QString m_strMarkers = ""; // markers and path as script of the page; both stay until they are written again
    QString m_strPathData = "";
    bool m_bHasLoaded = false;
};

class KakaoMapView : public baseMapView
{
    STORED_CLASS(KakaoMapView, baseMapView)
protected:
    const MapVendor &vendor() const override { return MapVendor::Kakao; }
};

class NaverMapView : public baseMapView
{
    STORED_CLASS(NaverMapView, baseMapView)
protected:
    const MapVendor &vendor() const override { return MapVendor::Naver; }
};

class TMapView : public baseMapView
{
    STORED_CLASS(TMapView, baseMapView)
protected:
    const MapVendor &vendor() const override { return MapVendor::TMap; }
};
