/*
 * Runs each reply through ImageAnnotation once for each of three kinds of detection and drops the
 * results. The seeds are a reply with several kinds of findings and an error reply.
 */
#include "support/Reader.h"
#include "widgets/device/annotation/ImageAnnotation.h"

// Takes damaged replies of the service that tells what a picture shows.
namespace {

QByteArrayList seeds()
{
    return {R"({"responses":[{"textAnnotations":[{"description":"a\nb"},{"description":"a"}],)"
            R"("faceAnnotations":[{"joyLikelihood":"LIKELY"}],)"
            R"("webDetection":{"pagesWithMatchingImages":[{"url":"https://a.example"}]}}]})",
            R"({"error":{"code":403,"message":"Forbidden"}})"};
}

void take(const QByteArray &bytes)
{
    // The type does not depend on the reply, so each analysis also meets replies that lack its
    // part.
    for (const char *type : {"TEXT_DETECTION", "FACE_DETECTION", "WEB_DETECTION"})
        ImageAnnotation::analyzeResults(bytes, type);
}

const Reader s_reader = {"annotation", seeds, take};

} // namespace
