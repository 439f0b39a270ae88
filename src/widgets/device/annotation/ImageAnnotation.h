#pragma once

#include <QImage>

// The client of the service that tells what a picture shows: the setting "device.annotationService".
class ImageAnnotation
{
public:
    // Blocks, and answers the reply's body, whatever its status. Empty: there was none.
    static QByteArray createRequest(const QImage &image, const QString &detectionType, const QString &apiKey);
    // The text for the user, also for an error or for no reply.
    static QString analyzeResults(const QByteArray &reply, const QString &detectionType);
};
