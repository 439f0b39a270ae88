#pragma once

#include <QString>

// The names of the device's model, found by the identifier of its hardware.
class DeviceModels
{
public:
    struct Names // each is empty where the model has no such name
    {
        QString type;     // "iPhone4S": what SystemLib and the rules of layout compare
        QString readable; // "iPhone 4s": what DeviceInformation answers
    };

    static Names current();
};
