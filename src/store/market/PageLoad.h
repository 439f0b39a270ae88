#pragma once

#include "foundation/dialogs/BusyIndicator.h"
#include "foundation/io/HttpLib.h"

#include <map>

// What a page fetches before it can show all of itself: side by side in the background, behind the busy indicator. The
// user can read on or go back meanwhile; the requests end with the page, which holds this.
class PageLoad : private VxHttpRequestDelegate
{
public:
    using Answer = std::function<void(const QVariant &reply)>; // invalid: none has come

    // The timeout counts in seconds; 0: the usual ones.
    void ask(const QString &address, HttpLib::ReturnType returnType, const Answer &answer, int timeout = 0);
    void then(std::function<void()> call); // once all have been answered
    void cancel();                         // no answer and no then() comes any more
    bool isRunning() const { return m_busy.has_value(); }

private:
    struct Request
    {
        HttpLib http;
        Answer answer;
    };

    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int key) override { take(key, result); }
    void didFailWithError(const QString &, int key) override { take(key, {}); }
    void take(int key, const QVariant &reply);

    std::map<int, Request> m_requests; // under way
    int m_nLastKey = 0;
    std::function<void()> m_then;
    std::optional<BusyIndicator> m_busy;
};
