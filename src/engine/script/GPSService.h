#pragma once

class ServiceDoc;

// Tells a service script where the device is.
class GPSService
{
public:
    static GPSService &sharedInstance();

    // The distance in metres between two positions; without one the time stands for it.
    void initGPSService(bool on, int time, int distance, ServiceDoc *document);
};
