#pragma once

#include "platform/core/Calls.h"

#include <vector>

namespace plat {
class View;
}

// Hears when somebody begins and ends to record the screen.
class ScreenGuardDelegate
{
public:
    virtual ~ScreenGuardDelegate() = default;
    virtual void screenGuardDetectRecordStarted() = 0;
    virtual void screenGuardDetectRecordEnded() = 0;
};

// Keeps what a form shows from leaving the app as a picture.
class ScreenGuardManager
{
public:
    static ScreenGuardManager *sharedInstance();

    void guardScreenshot(plat::View *view); // shows on the screen, but not in pictures of the screen
    // Calls the delegate until it is removed. Several forms may be open, one above the other or one inside the other.
    void addDelegate(ScreenGuardDelegate *delegate);
    void removeDelegate(ScreenGuardDelegate *delegate);

private:
    ScreenGuardManager() = default;
    void listenForScreenRecord();

    std::vector<ScreenGuardDelegate *> m_delegates;
    plat::Calls m_calls;
};
