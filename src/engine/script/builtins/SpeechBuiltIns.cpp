#include "engine/document/CScriptDoc.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/ScriptSpeech.h"
#include "engine/script/builtins/TranslateStreamService.h"
#include "engine/script/objects/FuncServer.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/device/SystemLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Clock.h"
#include "platform/io/Bundle.h"
#include "platform/services/Sounds.h"

namespace {

// Engine, language and the name that users see
ScriptResult raw_GetPlatformTTSEngine(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    value = CStringArray(QStringList{"iOS TTS*en-US*영어(미국)", "iOS TTS*ko-KR*한국어(대한민국)",
                                     "iOS TTS*zh-CN*중국어(중국)", "iOS TTS*ja-JP*일본어(일본)"});
    return ScriptResult::Done;
}

ScriptResult raw_SpeechRecordingStart(FuncServer &server, int, const CVarArrayX &, VariantX &)
{
    if (SystemLib::getNetworkState() == 0) {
        server.showAlertMessage(plat::Bundle::text("No network"));
        ScriptSpeech::setButtonExecute(server.getDocument(), false);
    } else {
        ScriptSpeech::sharedInstance().start(server.getDocument());
    }
    return ScriptResult::Done;
}

ScriptResult raw_SpeechRecordingStop(FuncServer &server, int, const CVarArrayX &, VariantX &)
{
    ScriptSpeech::sharedInstance().stop(server.getDocument());
    TranslateStreamService &service = TranslateStreamService::sharedInstance();
    service.IsSpeeched = false;
    service.STT_Text = service.TTS_Text = "";
    return ScriptResult::Done;
}

// New settings, or "1" to let the two languages change places. A form whose button shows that it listens goes on so.
ScriptResult raw_TranslatorConfig(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    TranslateStreamService &service = TranslateStreamService::sharedInstance();
    if (args[1].toStringX() == QLatin1String("1")) {
        std::swap(service.SourceLang, service.TargetLang);
    } else {
        service.SourceLang = args[1].toStringX();
        service.TargetLang = args[2].toStringX();
        service.MinDecibel = args[3].toInt();
        service.MaxDecibel = args[4].toInt();
        service.AutoRecog = args[5].toInt();
        service.Gender = args[6].toStringX();
        service.Speed = args[7].toInt();
        service.Volume = args[8].toInt();
        service.Mode = args[9].toInt();
    }

    CScriptDoc *document = server.getDocument();
    ScriptSpeech &speech = ScriptSpeech::sharedInstance();
    speech.stop(document);
    const CAtom *button = ScriptSpeech::findAtom(document, QStringLiteral("버튼_Execute"));
    if (button && button->getAttrib() && !button->getAttrib()->isHidden())
        speech.start(document);

    using Range = std::pair<double, double>;
    static const QHash<int, Range> ranges{{2, {-35, -13}}, {3, {-25, -3}}, {4, {-45, -25}}};
    const Range range = ranges.value(service.MinDecibel, {-30, -10});
    ScriptParts::instance().setLevelMeter(range.first, range.second, [form = DocumentLink(document)](double level) {
        ScriptSpeech::sendDecibel(form, level);
    });
    return ScriptResult::Done;
}

// The forms for which the sensors run
struct Sensors
{
    DocumentLink gyroscope;
    DocumentLink pedometer;
};

void sendGyroEvent(const DocumentLink &document, const CVarArrayX &angles)
{
    if (!document) {
        ScriptParts::instance().stopGyroscope();
        return;
    }
    VxLog::debug("스트림 >> 회전이벤트 발생");
    document->callMsgHandlerWithEventId(FormEvent::GyroTurned, angles);
}

// On or off; the number of the other arguments chooses the sensor.
ScriptResult raw_InitSensorManager(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    static Sensors running;
    const DocumentLink document = server.getDocument();
    const int count = args.argCount();
    if (!document)
        return ScriptResult::Done;
    if (!args[1].toBool()) {
        if (running.gyroscope.get() == document.get()) {
            running.gyroscope = {};
            ScriptParts::instance().stopGyroscope();
        }
        if (running.pedometer.get() == document.get()) {
            running.pedometer = {};
            ScriptParts::instance().stopPedometer();
        }
    } else if (count >= 5) {
        running.gyroscope = document;
        ScriptParts::instance().startGyroscope(
            {.interval = args[2].toInt(),
             .absX = args[3].toInt(),
             .absY = args[4].toInt(),
             .absZ = args[5].toInt(),
             .turned = [document](const CVarArrayX &angles) { sendGyroEvent(document, angles); }});
    } else if (count == 2 || count == 3) {
        running.pedometer = document;
        ScriptParts::instance().startPedometer(*document.get());
    }
    return ScriptResult::Done;
}

// Holds the script up for a moment, so that the next vibration can be felt by itself.
ScriptResult raw_ExecuteVibration(FuncServer &, int, const CVarArrayX &, VariantX &)
{
    plat::service<plat::Sounds>().signal(plat::Sounds::vibration);
    plat::Clock::sleep(0.2);
    return ScriptResult::Done;
}

ScriptResult raw_ExecuteRingtone(FuncServer &, int, const CVarArrayX &, VariantX &)
{
    plat::service<plat::Sounds>().signal(1103); // one of the system's alert sounds
    return ScriptResult::Done;
}

// Speech, sensors and the device.
const BuiltIns s_builtIns{
    {95, "DeviceControl", 812, 2, BuiltIns::nothing},
    {200, "GetPlatformTTSEngine", 0, 0, raw_GetPlatformTTSEngine},
    {202, "SpeechRecordingStart", 2003, 0, raw_SpeechRecordingStart},
    {203, "SpeechRecordingStop", 2004, 0, raw_SpeechRecordingStop},
    {204, "SpeechRecordRead", 2005, 0, BuiltIns::nothing},
    {205, "TranslatorConfig", 2006, 9, raw_TranslatorConfig},
    {206, "TranslationStart", 2007, 0, BuiltIns::nothing},
    {207, "RecordDataDelete", 2008, 0, BuiltIns::nothing},
    {208, "TextToSpeech", 2009, 0, BuiltIns::nothing},
    {209, "InitTextToSpeech", 2010, 0, BuiltIns::nothing},
    {210, "InitSensorManager", 2011, 1, raw_InitSensorManager},
    {211, "ExecuteVibration", 2012, 0, raw_ExecuteVibration},
    {212, "ExecuteRingtone", 2013, 0, raw_ExecuteRingtone},
    {214, "NfcPushMessage", 2014, 0, BuiltIns::nothing},
    {215, "BeamWriteFile", 2015, 0, BuiltIns::nothing},
    {216, "BeamReadFile", 2016, 0, BuiltIns::nothing},
    {217, "BluetoothPairing", 2017, 0, BuiltIns::nothing},
    {218, "BluetoothAccept", 2018, 0, BuiltIns::nothing},
    {219, "SpeechRecordTranslate", 2019, 0, BuiltIns::nothing},
};

} // namespace
