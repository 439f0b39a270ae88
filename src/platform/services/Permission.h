#pragma once

#include "platform/core/Service.h"

#include <QString>

#include <functional>

namespace plat {

// What the user lets an app use: "Location", "Contacts" or "Microphone". The question names the app, and a yes is kept
// until the app is removed.
class Permission
{
public:
    explicit Permission(const QString &what); // of the app that runs now; the program itself may use everything
    static void nameApp(const QString &name); // of the one that starts now, which may ask again
    static void forget(const QString &app);

    Access access() const;
    void allow(Access access) const;
    void ask(Access wanted, const std::function<void(bool)> &answered) const; // once, whoever asks meanwhile

private:
    QString m_strApp, m_strWhat;
};

} // namespace plat
