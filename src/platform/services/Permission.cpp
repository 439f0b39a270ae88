#include "platform/services/Permission.h"

#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/io/Net.h"
#include "platform/screen/Alert.h"

#include <QSet>

#include <vector>

namespace plat {

namespace {

using Answered = std::function<void(bool)>;

QHash<QString, std::vector<Answered>> g_waiting; // for the answer to a question that shows
QHash<QString, QString> g_names;                 // of the apps
QSet<QString> g_refused; // until the app starts again, since no page of settings could take it back

// Of what an app may use.
QString keyOf(const QString &app)
{
    return "platform.app." + app;
}

} // namespace

Permission::Permission(const QString &what) : m_strApp(Net::app()), m_strWhat(what) {}

void Permission::nameApp(const QString &name)
{
    g_names[Net::app()] = name;
    g_refused.removeIf([app = Net::app() + '/'](const QString &key) { return key.startsWith(app); });
}

void Permission::forget(const QString &app)
{
    Defaults::remove(keyOf(app));
}

Access Permission::access() const
{
    if (m_strApp.isEmpty())
        return Access::Always;
    const auto given = Access(Defaults::value(keyOf(m_strApp)).toMap()[m_strWhat].toInt());
    return given == Access::NotAsked && g_refused.contains(m_strApp + '/' + m_strWhat) ? Access::Refused : given;
}

void Permission::allow(Access access) const
{
    QVariantMap allowed = Defaults::value(keyOf(m_strApp)).toMap();
    allowed[m_strWhat] = int(access);
    Defaults::set(keyOf(m_strApp), allowed);
}

void Permission::ask(Access wanted, const Answered &answered) const
{
    const QString key = m_strApp + '/' + m_strWhat;
    g_waiting[key].push_back(answered);
    if (g_waiting[key].size() > 1)
        return;
    show({.title = Bundle::text("Use " + m_strWhat).arg(g_names[m_strApp]),
          .buttons = {Bundle::text("No"), Bundle::text("Yes")},
          .answered = [*this, key, wanted](int button, const QString &) {
              if (button == 1)
                  allow(wanted);
              else
                  g_refused.insert(key);
              for (const Answered &call : g_waiting.take(key))
                  call(button == 1);
          }});
}

} // namespace plat
