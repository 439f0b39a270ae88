/*
 * Builds a form that links to a Bluetooth device, has its values written to HEAT and lets two
 * buttons start and stop them. STATE is both the text for the user and the script's only record of
 * the connection: the link's handler writes it, and MEASURE reads it before asking for values.
 */
#include "samples/inspection/Sensor.h"

#include "samples/widgets/Devices.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"

namespace sample {

void offerSensor(App &app)
{
    Form form = titledForm("Sensor");
    form.versions["__BluetoothAttrib"] = 100;
    addText(form, "HINT", "Tap once to search, and again to choose", {20, 90, 440, 40});
    LumoBluetoothAttrib &link = form.add<LumoBluetooth>("LINK", {204, 140, 72, 72}).attrib;
    link.protocol = LumoBluetoothAttrib::AnyDevice;
    link.uuid = "00001809-0000-1000-8000-00805F9B34FB";
    link.notified = "HEAT";
    addField(form, "State", "STATE", {150, 240, 310, 50});
    addField(form, "Heat", "HEAT", {150, 300, 310, 50});
    addButton(form, "Measure", "MEASURE", {20, 375, 210, 60}, ActionAttrib::Plain);
    addButton(form, "Stop", "STOP", {250, 375, 210, 60}, ActionAttrib::Plain);
    form.add<LumoSerialCom>("CABLE", {204, 500, 72, 72});
    addText(form, "CABLE_HINT", "This device has no serial port", {20, 580, 440, 40});
    // The word "Connected" is written in one handler and compared in another, so both must change
    // together. STATE starts empty, so MEASURE shows its message until a link is made.
    form.script.text = R"(
        on LINK.1515(isConnected) {
            if (isConnected) { STATE.value = "Connected"; } else { STATE.value = "No connection"; }
        }
        on MEASURE.click() {
            if (STATE.value == "Connected") { LINK.2028("2A1C", 1); }
            else { ShowMessage("Connect a thermometer first.", 0); }
        }
        on STOP.click() { LINK.2028("2A1C", 0); })";
    app.offer("Sensor", form, {"tap LINK", "tap MEASURE", "answer 0", "close"});
}

} // namespace sample
