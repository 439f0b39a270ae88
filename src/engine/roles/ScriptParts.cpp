/*
 * Builds the single set of script service functions and gives each a default that logs the
 * service's name and answers an empty result. A caller can therefore call any of them without
 * testing for an empty std::function, and assigning to a member of instance() replaces its
 * default.
 */
#include "engine/roles/ScriptParts.h"

#include "foundation/io/VxLog.h"

namespace {

// Stands for a service that nobody has set: tells the log, and answers "", false or nothing.
struct Missing
{
    const char *service;

    // The target member decides Result and Args: for uploadFile the answer is false, for
    // fileAddress an empty QString, and for the void ones nothing.
    template <class Result, class... Args> operator std::function<Result(Args...)>() const
    {
        // Copies the pointer, since the Missing object is a temporary that is gone before the
        // call; the name must be a literal or live as long.
        return [name = service](Args...) {
            VxLog::error(QStringLiteral("This program offers scripts no %1").arg(QLatin1String(name)));
            return Result();
        };
    }
};

} // namespace

ScriptParts &ScriptParts::instance()
{
    static ScriptParts parts;
    return parts;
}

ScriptParts::ScriptParts()
    : fileAddress(Missing{"file server"}),
      uploadFile(Missing{"file server"}),
      openStorePage(Missing{"store"}),
      addChatUser(Missing{"messenger"}),
      authorizeVideoService(Missing{"video service"}),
      startGyroscope(Missing{"gyroscope"}),
      stopGyroscope(Missing{"gyroscope"}),
      startPedometer(Missing{"pedometer"}),
      stopPedometer(Missing{"pedometer"}),
      setLevelMeter(Missing{"level meter"})
{}
