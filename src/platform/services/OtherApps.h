#pragma once

#include "platform/core/Service.h"

#include <QStringList>
#include <QVariantList>

#include <functional>

namespace plat {

class View;

// Other programs of the device.
struct OtherApps : Service
{
    struct Letter
    {
        bool mail = true;
        QStringList to, copy, blind;
        QString subject, text;
        QStringList files;
    };
    enum Sent { Cancelled, Done, Failed };
    virtual bool canOpen(const QString &address) = 0; // the text as written: letter case counts for some schemes
    virtual bool open(const QString &address) = 0;
    virtual bool canSend(bool mail) = 0;
    virtual void compose(const Letter &letter, std::function<void(Sent)> done) = 0;
    virtual void share(const QVariantList &items, View *anchor, std::function<void(bool)> done) = 0;
    virtual bool preview(const QString &file) = 0;
    static std::unique_ptr<OtherApps> make();
};

} // namespace plat
