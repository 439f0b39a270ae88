#include "engine/script/ServiceDoc.h"

#include "engine/script/builtins/GPSService.h"
#include "engine/script/objects/ServiceServer.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"

ServiceDoc::ServiceDoc() : CScriptDoc(std::make_shared<ServiceServer>())
{
    getScriptServer()->setOpen(true);
}

ScriptResult ServiceDoc::action(int, int propertyId, const CVarArrayX &args, VariantX &value)
{
    switch (propertyId) {
    case 0:
    case 845: // start
        callMsgHandlerWithEventId(AppEvent::ServiceStarted, args, &value);
        return ScriptResult::Done;
    case 1:
    case 846: // stop
        callMsgHandlerWithEventId(AppEvent::ServiceStopped, args, &value);
        return ScriptResult::Done;
    case 3:
    case 2011: // switch a sensor on or off
        return raw_InitSensor(args);
    default:
        return ScriptResult::NotServed;
    }
}

// Arguments: on or off, the kind of sensor, and for the position a time and a distance in metres.
ScriptResult ServiceDoc::raw_InitSensor(const CVarArrayX &args)
{
    const int count = args.argCount();
    VxLog::debug(QStringLiteral("raw initsensor : %1").arg(count));
    if (count < 2)
        return ScriptResult::BadArguments;
    const int sensor = args[2].toInt();
    const int time = count >= 3 ? args[3].toInt() : -1;
    const int distance = count >= 4 ? args[4].toInt() : -1;
    if (sensor == 1 || sensor == 1371) // both mean the position
        GPSService::sharedInstance().initGPSService(args[1].toBool(), time, distance, this);
    return ScriptResult::Done;
}
