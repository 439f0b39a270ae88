/*
 * Tells its delegates when capture of the screen begins or ends, and marks views as guarded. The
 * shared instance listens to the platform only while it has delegates: the first one added starts
 * it and the last one removed stops it. It keeps bare pointers and does not own them, so a
 * delegate must be removed before it is destroyed.
 */
#include "foundation/device/ScreenGuardManager.h"

#include "platform/core/Device.h"
#include "platform/view/View.h"

#include <algorithm>

ScreenGuardManager *ScreenGuardManager::sharedInstance()
{
    static ScreenGuardManager s_manager;
    return &s_manager;
}

void ScreenGuardManager::guardScreenshot(plat::View *view)
{
    if (view)
        view->setGuarded(true);
}

void ScreenGuardManager::addDelegate(ScreenGuardDelegate *delegate)
{
    // Tested before the new delegate is added, so listening begins with the first one and not
    // again with the second.
    if (m_delegates.empty())
        listenForScreenRecord();
    m_delegates.push_back(delegate);
}

void ScreenGuardManager::removeDelegate(ScreenGuardDelegate *delegate)
{
    // Takes out every entry with this pointer, so one call also undoes repeated additions.
    std::erase(m_delegates, delegate);
    if (m_delegates.empty())
        m_calls.cancelAll();
}

void ScreenGuardManager::listenForScreenRecord()
{
    m_calls.hear("captureChanged", [this](const QVariantMap &) {
        // Walks over a copy, since a delegate may add or remove delegates while it is called,
        // which would invalidate the iterators of m_delegates. One that is added meanwhile is
        // first called at the next change.
        const std::vector<ScreenGuardDelegate *> delegates = m_delegates;
        for (ScreenGuardDelegate *delegate : delegates) {
            if (std::ranges::find(m_delegates, delegate) == m_delegates.end())
                continue; // an earlier delegate has removed this one
            if (plat::Device::current().isCaptured)
                delegate->screenGuardDetectRecordStarted();
            else
                delegate->screenGuardDetectRecordEnded();
        }
    });
}
