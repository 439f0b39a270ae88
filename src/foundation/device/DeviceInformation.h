#pragma once

#include <QString>

// The model's readable name, and the group that decides which launch picture fits its screen.
class DeviceInformation
{
public:
    QString getModel() const; // the bare identifier of an unknown model
    bool getDefaultModel() const;
    bool getDefault2xModel() const;
    bool getDefaultNoth2xModel() const;
};
