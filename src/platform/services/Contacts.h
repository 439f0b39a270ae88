#pragma once

#include "platform/core/Service.h"

#include <QList>
#include <QString>

#include <functional>

namespace plat {

// The address book.
struct Contacts : Service
{
    struct Person
    {
        QString id, name;
        QList<QPair<QString, QString>> phones, mails, addresses, others; // label, value
    };
    virtual QList<Person> all() = 0;                                 // in the order of adding
    virtual bool add(const Person &person) = 0;                      // the book gives the id
    virtual void pick(std::function<void(const Person *)> done) = 0; // the user chooses; nullptr: cancelled
    static std::unique_ptr<Contacts> make();
};

} // namespace plat
