#pragma once

#include <QString>
#include <QVariantMap>

#include <functional>

namespace plat {

// The later calls of one object, which holds this as a member: they end with the object.
class Calls
{
public:
    Calls() = default;
    ~Calls() { cancelAll(); }
    Q_DISABLE_COPY(Calls)
    void after(double seconds, std::function<void()> call, const QString &name = {}); // 0: the next pass
    void every(double seconds, std::function<void()> call, const QString &name = {}, bool duringDrags = true);
    void hear(const QString &event, std::function<void(const QVariantMap &)> call); // one of AppEvents
    void cancel(const QString &name);
    void cancelAll();                                                // also ends the hearing
    static void tell(const QString &event, const QVariantMap &data); // all who hear it, at once; for AppEvents

private:
    bool m_bUsed = false;
};

} // namespace plat
