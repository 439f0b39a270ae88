#pragma once

#include "engine/roles/ScriptParts.h"
#include "platform/core/Calls.h"

// Tells a form's script how the device is turned, twice a second, while it is turned by more than the script's limits.
class GyroService
{
public:
    static GyroService &sharedInstance();

    void StartGyroSensor(const ScriptParts::Turns &turns);
    void StopGyroSensor();

private:
    void doGyroUpdate();

    ScriptParts::Turns m_turns;
    int m_prevX = 0; // roll, pitch and yaw of the last sample, in degrees
    int m_prevY = 0;
    int m_prevZ = 0;
    plat::Calls m_calls;
};
