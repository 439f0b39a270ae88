#pragma once

#include "platform/core/Calls.h"

#include <memory>

class VeltraViewController;

// Starts the launcher in a program that carries no app of its own.
class ZorelEngineAppDelegate
{
public:
    void didFinishLaunching();

private:
    std::shared_ptr<VeltraViewController> m_home;
    plat::Calls m_calls;
};
