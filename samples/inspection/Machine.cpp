/*
 * Builds a form in which CODE is the key to a record of MACHINE. Both scanners write what they
 * read to CODE, and their handlers call load(), which fetches the record by that code. The other
 * way round, handler 42 copies CODE back to both widgets, so that they stand for the record on
 * screen.
 */
#include "samples/inspection/Machine.h"

#include "samples/widgets/Devices.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/Layout.h"

namespace sample {

void offerMachine(App &app)
{
    using Record = InputScndAttrib;
    Form form = titledForm("Machine");
    form.data.tie(addField(form, "Code", "CODE", {150, 90, 310, 50}),
                  {"MACHINE", "CODE", Record::Char, 20, Record::LoadField | Record::AutoLoad});
    form.data.tie(addField(form, "Name", "NAME", {150, 150, 310, 50}), {"MACHINE", "NAME"});
    form.data.tie(addField(form, "Place", "PLACE", {150, 210, 310, 50}), {"MACHINE", "PLACE"});

    addText(form, "HINT", "Tap a code to scan a machine", {20, 275, 440, 40});
    form.add<QRCode>("QR", {140, 320, 200, 200}).attrib.output = "CODE";
    form.add<BarCode>("BARS", {90, 530, 300, 125}).attrib.output = "CODE";
    addTurnButtons(form, 680, "machine");
    addButton(form, "Save label", "LABEL", gridCell(2, 680, 60), ActionAttrib::Plain);

    addField(form, "Type plate", "PLATE", {150, 775, 230, 50});
    form.add<VerbalITT>("READ", {395, 768, 64, 64}).attrib.output = "PLATE";

    // load() tells only by an empty NAME that there is no such record, so the check has to follow
    // the load, and a machine needs a name to be found.
    form.script.text = R"(
        function load() {
            CODE.346(0);
            if (NAME.value == "") { ShowMessage("There is no machine " & CODE.value & ".", 0); }
        }
        on QR.1506(text) { load(); }
        on BARS.1506(text) { load(); }
        on 42() { QR.value = CODE.value; BARS.value = CODE.value; return 1; } // 1: the buttons show their messages
        on LABEL.click() {
            if (QR.245(1134, "labels/" & CODE.value & ".png")) { ShowMessage("The label is saved.", 0); }
            else { ShowMessage("Scan a machine first.", 0); }
        })";
    app.offer("Machine", form, {"tap PREVIOUS", "close"});
}

} // namespace sample
