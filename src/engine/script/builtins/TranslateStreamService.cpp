#include "engine/script/builtins/TranslateStreamService.h"

#include <QHash>

TranslateStreamService &TranslateStreamService::sharedInstance()
{
    static TranslateStreamService service;
    return service;
}

QString TranslateStreamService::getLocaleForSpeech(const QString &code) const
{
    static const QHash<QString, QString> locales{
        {"en", "en-US"},    {"zh", "zh-CN"},    {"fr", "fr-FR"},    {"de", "de-DE"}, {"tr", "tr-TR"}, {"ja", "ja-JP"},
        {"es", "es-ES"},    {"pt", "pt-PT"},    {"ru", "ru-RU"},    {"it", "it-IT"}, {"ms", "ms-MY"}, {"vi", "vi-VN"},
        {"id", "id-ID"},    {"th", "th-TH"},    {"km", "km-KH"},    {"lo", "lo-LA"}, {"mn", "mn-MN"}, {"ne", "ne-NP"},
        {"en-uk", "en-GB"}, {"en-au", "en-AU"}, {"zh-tw", "zh-TW"}, {"hi", "hi-IN"}, {"cs", "cs-CZ"}, {"da", "da-DK"},
        {"nl", "nl-NL"},    {"fi", "fi-FI"},    {"el", "el-GR"},    {"hu", "hu-HU"}, {"no", "no-NO"}, {"pl", "pl-PL"},
        {"ro", "ro-RO"},    {"sk", "sk-SK"},    {"sv", "sv-SE"}};
    return locales.value(code.isNull() ? SourceLang : code, "ko-KR");
}
