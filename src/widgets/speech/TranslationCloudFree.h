#pragma once

#include <QString>

class TranslationDelegate
{
public:
    virtual void setTextWithResult(const QString &result) = 0; // called before receiveTranslate()
    virtual void receiveTranslate(const QString &result) = 0;

protected:
    ~TranslationDelegate() = default;
};

// Has the server of the setting "speech.translationServer" translate a text.
class TranslationCloudFree
{
public:
    // Blocks, and tells the delegate before it returns. False: there is no translation. Of an empty text and a failed
    // request the delegate hears nothing.
    [[nodiscard]] bool requestTranslate(const QString &text) const;
    static QString readReply(const QByteArray &body); // the sentences of a reply, as far as they are sound

    TranslationDelegate *delegate = nullptr;
    QString sourceLanguage = "ko";
    QString targetLanguage = "en";
};
