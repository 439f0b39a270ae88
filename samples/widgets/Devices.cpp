/*
 * Writes the records of the device widgets and builds a sample list of those widgets. A record
 * calls the fields of its base first and then chains its own values onto the same archive, so the
 * order of the calls is the layout. Values that came with a later record version stand at the end
 * behind a version check.
 */
#include "samples/widgets/Devices.h"

namespace sample {

void LumoBluetoothAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(connectType).boolean(simpleConnect).int32(protocol).int32(pairingType).text(uuid).text(mac);
    archive.int32(inputMethod).int32(outputMethod).text(input).text(output);
    // A record below version 100 ends with the output text, so the new field has to stay last.
    if (archive.version("__BluetoothAttrib") >= 100)
        archive.text(notified);
}

void LumoSerialComAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(port).int32(baudRate).int32(parity).int32(dataBits).int32(stopBits);
    archive.int32(inputMethod).int32(outputMethod).text(input).text(output);
}

void QRCodeAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(functionKind).text(input).text(output);
}

void BarCodeAttrib::fields(Archive &archive) const
{
    // The base writes the kind, input and output too, so the type of the code follows them at the
    // end of the record.
    QRCodeAttrib::fields(archive);
    archive.text(barcodeType);
}

void YouTubeAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    // The number of videos goes ahead of their texts, as nothing marks the end of the list; an
    // empty list is a single 0, followed directly by the options.
    archive.int32(int(videos.size()));
    for (const QString &video : videos)
        archive.text(video);
    archive.int32(options);
}

void AdvertiseAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(kind).text(unitName).text(otherUnit).text(location).text(keywords).text(contentAddress);
    archive.text(birthday).boolean(forFamilies).boolean(forChildren).boolean(forMen).boolean(forWomen).text(unit);
    // These four values belong together: a record has them all from version 100 on, or none of
    // them.
    if (archive.version("__AdvertiseAttCore") >= 100)
        archive.int32(gdpr).int32(contentsFilter).int32(coppa).boolean(directExecute);
}

void VerbalITTAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(apiKey).text(detection).int32(inputMethod).int32(outputMethod).text(input).text(output);
}

WidgetList deviceWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<Advertise>());
    all.push_back(std::make_shared<BarCode>());
    all.push_back(std::make_shared<LumoBluetooth>());
    all.push_back(std::make_shared<LumoSerialCom>());
    all.push_back(std::make_shared<QRCode>());
    all.push_back(std::make_shared<VerbalITT>());
    all.push_back(std::make_shared<YouTube>());
    return all;
}

} // namespace sample
