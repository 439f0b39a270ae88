#include "engine/script/BuiltIns.h"

namespace {

// Speech, sensors and the device.
const BuiltIns s_builtIns{
    {95, "DeviceControl", 812},
    {200, "GetPlatformTTSEngine", 0},
    {202, "SpeechRecordingStart", 2003},
    {203, "SpeechRecordingStop", 2004},
    {204, "SpeechRecordRead", 2005, 0, BuiltIns::nothing},
    {205, "TranslatorConfig", 2006},
    {206, "TranslationStart", 2007, 0, BuiltIns::nothing},
    {207, "RecordDataDelete", 2008, 0, BuiltIns::nothing},
    {208, "TextToSpeech", 2009, 0, BuiltIns::nothing},
    {209, "InitTextToSpeech", 2010, 0, BuiltIns::nothing},
    {210, "InitSensorManager", 2011},
    {211, "ExecuteVibration", 2012},
    {212, "ExecuteRingtone", 2013},
    {214, "NfcPushMessage", 2014, 0, BuiltIns::nothing},
    {215, "BeamWriteFile", 2015, 0, BuiltIns::nothing},
    {216, "BeamReadFile", 2016, 0, BuiltIns::nothing},
    {217, "BluetoothPairing", 2017, 0, BuiltIns::nothing},
    {218, "BluetoothAccept", 2018, 0, BuiltIns::nothing},
    {219, "SpeechRecordTranslate", 2019, 0, BuiltIns::nothing},
};

} // namespace
