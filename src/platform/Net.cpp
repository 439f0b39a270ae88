/*
 * Logs each call and sends nothing: send() answers status 0, start() a null handle, and no
 * function of Hear is called.
 */
#include "platform/Net.h"

#include "platform/NotBuilt.h"

namespace plat {

QByteArray Reply::header(const QByteArray &) const
{
    notBuilt("Reply::header");
    return {};
}

Reply Net::send(const Request &)
{
    notBuilt("Net::send");
    return {};
}

std::shared_ptr<void> Net::start(const Request &, const Hear &)
{
    notBuilt("Net::start");
    return {};
}

} // namespace plat
