#pragma once

#include "foundation/io/HttpLib.h"

// One blocking request to a login service. The user is told when the service is not set or does not answer.
struct ServiceRequest
{
    static QString setting(const QString &name); // of settings/social.properties
    static void tellUnreachable();
    // An empty address stands for a service that is not set.
    static ServiceRequest send(const QString &method, const QString &address, const QString &body,
                               const HttpOptions &options = {});

    QString reply;   // "" unless the status is 200 to 299
    QString failure; // in words; "": the request went well
};
