#pragma once

#include "engine/script/objects/ExeServer.h"

// The script object of a marker on the map.
class AnnotationServer : public ExeServer
{
public:
    AnnotationServer() = default;
    AnnotationServer(double latitude, double longitude, const QString &markerImage, const QString &title,
                     const QString &formPath, const QString &parameter)
        : m_dLatitude(latitude),
          m_dLongitude(longitude),
          m_strMarkerImage(markerImage),
          m_strTitle(title),
          m_strFormPath(formPath),
          m_strParameter(parameter)
    {}

    double latitude() const { return m_dLatitude; } // degrees
    double longitude() const { return m_dLongitude; }
    const QString &markerImage() const { return m_strMarkerImage; }
    const QString &title() const { return m_strTitle; }
    const QString &formPath() const { return m_strFormPath; }   // the form that a tap on the marker opens
    const QString &parameter() const { return m_strParameter; } // handed to that form

    bool isValidServer() override { return true; }

private:
    double m_dLatitude = 0;
    double m_dLongitude = 0;
    QString m_strMarkerImage;
    QString m_strTitle;
    QString m_strFormPath;
    QString m_strParameter;
};
