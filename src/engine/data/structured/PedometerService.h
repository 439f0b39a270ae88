#pragma once

#include "engine/script/DocumentLink.h"
#include "platform/core/Calls.h"

#include <QString>

// Raises an event in a form for every step that the user takes, and knows the steps of today.
class PedometerService
{
public:
    static PedometerService &sharedInstance();

    void startPedometer(CScriptDoc &document);
    void stopPedometer();

    using Answer = std::function<void(const QString &number)>; // null: nothing counts here
    static void getStepCount(const Answer &answer);            // of today
    static void getDistance(const Answer &answer);             // of today, in metres

private:
    void didCount(int steps);
    void doProcessManagerForStep(const DocumentLink &document);

    DocumentLink m_pDoc;
    int m_nCurrentStep = 0; // steps that the form has heard of
    plat::Calls m_calls;
};
