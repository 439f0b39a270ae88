/*
 * Runs requests side by side, each kept in a map under its own key until it is answered, and makes
 * one closing call after the last. Ask first and call then() afterwards: with nothing under way,
 * then() calls at once.
 */
#include "store/market/PageLoad.h"

#include "platform/core/Handler.h"

void PageLoad::ask(const QString &address, HttpLib::ReturnType returnType, const Answer &answer, int timeout)
{
    if (!m_busy)
        m_busy.emplace();
    const plat::Net::AppScope launcher("");
    const int key = ++m_nLastKey;
    Request &request = m_requests[key];
    request.answer = answer;
    request.http.setDelegate(this);
    request.http.getAsynchronous(address, "", returnType, key, {.timeoutInterval = timeout});
}

void PageLoad::then(std::function<void()> call)
{
    if (m_requests.empty())
        call();
    else
        m_then = std::move(call);
}

void PageLoad::cancel()
{
    m_requests.clear();
    m_then = {};
    m_busy.reset();
}

void PageLoad::take(int key, const QVariant &reply)
{
    const auto request = m_requests.extract(key); // the request's client goes when this call is over
    request.mapped().answer(reply);
    // An answer may itself have asked for more; the closing call then waits for that too.
    if (!m_requests.empty())
        return;
    m_busy.reset();
    plat::notify(std::exchange(m_then, {})); // the call may ask for more, or end the page
}
