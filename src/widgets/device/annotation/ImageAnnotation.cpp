/*
 * Asks a web service what a picture shows and turns the JSON reply into text for the user.
 * createRequest encodes the picture, posts it and hands back the body, and analyzeResults picks
 * the part of that body that belongs to the detection type. Nothing is kept between the two calls,
 * so the caller has to pass the same type to both.
 */
#include "widgets/device/annotation/ImageAnnotation.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

namespace {

const QString nothingFound = QStringLiteral("검색 결과를 찾을 수 없습니다.");
const QString noExpression = QStringLiteral("표정변화가 없습니다.");

struct Expression
{
    // key is the field of a face in the reply; word is the UTF-8 text that the user gets for it.
    const char *key, *word;
};

// The order counts: of two equally likely expressions in a face the upper one wins, so anger goes
// before joy.
constexpr Expression expressions[] = {
    {"angerLikelihood", "분노"},        {"blurredLikelihood", "더러움"}, {"headwearLikelihood", "머리장식"},
    {"joyLikelihood", "즐거움"},        {"sorrowLikelihood", "슬픔"},    {"surpriseLikelihood", "놀람"},
    {"underExposedLikelihood", "노출"},
};

QString base64EncodeImage(const QImage &image)
{
    // The limit is on the PNG bytes. Base64 adds a third, so 2,097,152 bytes become about 2.8
    // million characters in the request.
    constexpr int mostBytes = 0x200000, smallWidth = 800;
    QByteArray bytes = plat::png(image);
    if (bytes.size() > mostBytes) {
        // Keeps the proportions: 4000 x 3000 becomes 800 x 600. The product is taken in 64 bits so
        // that it cannot overflow, and a very flat picture still keeps one row.
        const int height = qMax(1, int(qint64(smallWidth) * image.height() / image.width()));
        bytes = plat::png(image.scaled(smallWidth, height, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }
    return QString::fromLatin1(bytes.toBase64());
}

// The likeliest expression of all faces. Of equals the first counts, but a very likely one beats those before it.
QString expressionOf(const QJsonArray &faces)
{
    static const QStringList likelihoods = {"UNLIKELY", "POSSIBLE", "LIKELY", "VERY_LIKELY"};
    const char *word = nullptr;
    qsizetype best = -1; // the rank of VERY_UNLIKELY, too
    for (const QJsonValue face : faces) {
        for (const Expression &expression : expressions) {
            // A missing key or a word outside the list gives -1, which never beats best. Joy at
            // POSSIBLE (1), sorrow at LIKELY (2) and surprise at LIKELY (2) give the word for
            // sorrow.
            const qsizetype rank = likelihoods.indexOf(face[QLatin1String(expression.key)].toString());
            const bool isVeryLikely = rank == likelihoods.size() - 1;
            if (rank > best || isVeryLikely) {
                best = rank;
                word = expression.word;
            }
            // Ends this face alone. The next face is still read, so of two faces with a very
            // likely expression the later one gives the word.
            if (isVeryLikely)
                break;
        }
    }
    return word ? QString::fromUtf8(word) : noExpression;
}

QString joinDescriptions(const QJsonArray &annotations, qsizetype first)
{
    // \R takes a carriage return and line feed together as one break, so the pair becomes a single
    // space.
    static const QRegularExpression lineBreak(R"(\R)");
    QString result = "";
    for (qsizetype i = first; i < annotations.size(); ++i) {
        const QString piece = annotations[i]["description"].toString().replace(lineBreak, " ");
        VxLog::debug(QStringLiteral("sub : %1 letters").arg(piece.size()));
        // Nothing is put between the pieces: "red" and "car" become "redcar".
        result += piece;
    }
    VxLog::debug(QStringLiteral("result : %1 letters").arg(result.size()));
    return result;
}

} // namespace

QByteArray ImageAnnotation::createRequest(const QImage &image, const QString &detectionType, const QString &apiKey)
{
    const QJsonObject feature{{"type", detectionType}, {"maxResults", 1}};
    const QJsonObject question{{"image", QJsonObject{{"content", base64EncodeImage(image)}}},
                               {"features", QJsonArray{feature}}};
    plat::Request request;
    // The path is joined straight on to the setting, which therefore has to end with a slash.
    request.url = QUrl(plat::Bundle::property("device.annotationService").toString() +
                       "v1/images:annotate?key=" + URLEncoding::escaped(apiKey, "_"));
    request.method = "POST";
    request.headers = {{"Content-Type", "application/json"},
                       {"X-Ios-Bundle-Identifier", plat::Bundle::property("device.bundleIdentifier").toByteArray()}};
    request.body = QJsonDocument(QJsonObject{{"requests", QJsonArray{question}}}).toJson(QJsonDocument::Compact);
    return plat::Net::send(request).body;
}

QString ImageAnnotation::analyzeResults(const QByteArray &reply, const QString &detectionType)
{
    // An empty body, or one that is not a JSON object, gives an empty object here. No key is found
    // in it, so the answer is nothingFound, or an empty address for a web search.
    const QJsonValue root = QJsonDocument::fromJson(reply).object();
    // toString() gives an empty string for a JSON number, so the code goes through a variant: 403
    // gives "Error code 403: " and the message.
    if (const QJsonValue error = root["error"]; !error.isUndefined())
        return "Error code " + error["code"].toVariant().toString() + ": " + error["message"].toString();

    const QJsonValue response = root["responses"][0];
    // The part before the first underscore names the branch of the reply: LABEL_DETECTION gives
    // "label" and so "labelAnnotations".
    const QString kind = detectionType.section(u'_', 0, 0).toLower();
    if (kind == QLatin1String("web")) {
        const QJsonArray pages = response["webDetection"]["pagesWithMatchingImages"].toArray();
        QString address = pages.isEmpty() ? "" : pages.last()["url"].toString();
        VxLog::debug(QStringLiteral("result %1 letters").arg(address.size()));
        return address;
    }
    const QJsonValue annotations = response[kind + "Annotations"];
    if (!annotations.isArray())
        return nothingFound;
    if (kind == QLatin1String("face"))
        return expressionOf(annotations.toArray());
    return joinDescriptions(annotations.toArray(),
                            kind == QLatin1String("text") ? 1 : 0); // the first is the whole text
}
