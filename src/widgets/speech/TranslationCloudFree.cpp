/*
 * Sends a text to the translation server and joins the sentences of its JSON reply into one
 * string. The request is synchronous, so the delegate is called on the caller's stack, before
 * requestTranslate() returns. The languages and the delegate are public fields that the owner sets
 * beforehand.
 */
#include "widgets/speech/TranslationCloudFree.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

const QString warmUpText = QStringLiteral("블");
constexpr char userAgent[] = "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
                             "Chrome/51.0.2704.79 Safari/537.36 Edge/14.14393";

QString queryValue(const QString &text)
{
    return URLEncoding::escaped(text, "-._~");
}

} // namespace

bool TranslationCloudFree::requestTranslate(const QString &text) const
{
    if (text.isEmpty())
        return false;
    plat::Request request;
    request.url = QUrl(plat::Bundle::property("speech.translationServer").toString() +
                       "/translate_a/single?client=gtx&sl=" + queryValue(sourceLanguage) +
                       "&tl=" + queryValue(targetLanguage) + "&dt=t&q=" + queryValue(text));
    request.method = "POST";
    request.headers = {{"CONTENT-TYPE", "application/x-www-form-urlencoded"}, {"USER-AGENT", userAgent}};
    const plat::Reply reply = plat::Net::send(request);
    if (reply.status != 200) {
        VxLog::error(QStringLiteral("네트워크 에러 >>> 에러 코드 : %1").arg(reply.status)); // "network error"
        return false;
    }
    const QString result = readReply(reply.body);
    if (!delegate)
        return true;
    // The warm-up text skips this first call, but its result still goes to receiveTranslate().
    if (text != warmUpText)
        delegate->setTextWithResult(result);
    // A reply without a usable sentence arrives here as an empty string, and the delegate has to
    // cope with it.
    delegate->receiveTranslate(result);
    return !result.isEmpty();
}

QString TranslationCloudFree::readReply(const QByteArray &body)
{
    // The first element of the outer array holds the sentences, and each begins with its
    // translated text: [[["Good day. "],["Bye."]]] gives "Good day. Bye.". Invalid JSON yields no
    // array here, so the result is empty and the error is logged.
    const QJsonValue sentences = QJsonDocument::fromJson(body).array().at(0);
    bool isSound = sentences.isArray();
    QString result = "";
    for (const QJsonValue sentence : sentences.toArray()) {
        isSound = sentence[0].isString();
        // The first sentence without a text ends the loop; what was joined before it is still
        // returned.
        if (!isSound)
            break;
        result += sentence[0].toString();
    }
    if (!isSound)
        VxLog::error(QStringLiteral("[TranslationCloudFree] _response 결과 값 없음")); // "no result"
    return result;
}
