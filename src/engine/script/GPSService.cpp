/*
 * Gives all callers one service object, created at the first sharedInstance() call.
 */
#include "engine/script/GPSService.h"

#include "platform/NotBuilt.h"

GPSService &GPSService::sharedInstance()
{
    static GPSService service;
    return service;
}

void GPSService::initGPSService(bool, int, int, ServiceDoc *)
{
    notBuilt("GPSService::initGPSService");
}
