/*
 * Pairs a record with a widget class for Bluetooth, the serial port, codes, videos, advertisements
 * and picture recognition. A record holds the values with their defaults, sets its id in the
 * constructor and writes itself through its override of fields. The widget gets a class number of
 * its own, through its constructor or as a template argument, and here that number is one below
 * the id of its record: 621 goes with 622.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/device/.
namespace sample {

struct LumoBluetoothAttrib : LookAttrib
{
    // The two names are not neighbours: protocol is a plain int and is written as such, so 1 and 2
    // fit in it without having a name here.
    enum Protocol { Messages = 0, AnyDevice = 3 };

    LumoBluetoothAttrib() { id = 622; }

    int connectType = 0;
    bool simpleConnect = true;
    int protocol = Messages;
    int pairingType = 0;
    QString uuid, mac;
    int inputMethod = 0;
    int outputMethod = 0;
    QString input, output;
    QString notified; // from version 100 of "__BluetoothAttrib"

protected:
    void fields(Archive &archive) const override;
};

struct LumoSerialComAttrib : LookAttrib
{
    LumoSerialComAttrib() { id = 624; }

    QString port = "COM1";
    int baudRate = 9600;
    int parity = 0;
    int dataBits = 8;
    int stopBits = 1;
    int inputMethod = 0;
    int outputMethod = 0;
    QString input, output;

protected:
    void fields(Archive &archive) const override;
};

struct QRCodeAttrib : InputScndAttrib
{
    QRCodeAttrib() { id = 731; }

    int functionKind = 0; // 1: shows the code of `input` at the start
    QString input, output;

protected:
    void fields(Archive &archive) const override;
};

// Inherits the fields of the QR code and adds the type. The base constructor runs first and sets
// 731, then the body here replaces it with 733, so the record does not pass for a QR code.
struct BarCodeAttrib : QRCodeAttrib
{
    BarCodeAttrib() { id = 733; }

    QString barcodeType = "code128";

protected:
    void fields(Archive &archive) const override;
};

struct YouTubeAttrib : LandAttrib
{
    // Bits to be combined in options: AutoPlay with ControlBar is 1 + 4 = 5. A new option needs
    // the next free power of two, 8.
    enum Option { AutoPlay = 1, Repeat = 2, ControlBar = 4 };

    YouTubeAttrib() { id = 703; }

    QStringList videos;
    int options = 0;

protected:
    void fields(Archive &archive) const override;
};

struct AdvertiseAttrib : LookAttrib
{
    enum Kind { Banner, Interstitial, Rewarded };

    AdvertiseAttrib() { id = 293; }

    int kind = Banner;
    QString unitName, otherUnit, location, keywords, contentAddress, birthday;
    bool forFamilies = false;
    bool forChildren = false;
    bool forMen = false;
    bool forWomen = false;
    QString unit;
    // From version 100 of "__AdvertiseAttCore"
    int gdpr = 0;
    int contentsFilter = 0;
    int coppa = 0;
    bool directExecute = false;

protected:
    void fields(Archive &archive) const override;
};

struct VerbalITTAttrib : LookAttrib
{
    // Numbered from 0 in this order, and the number is what gets written, so a new method belongs
    // at the end: Camera is 0 and File is 3.
    enum InputMethod { Camera, Widget, Address, File };
    enum OutputMethod { Text = 0, Page = 3 };

    VerbalITTAttrib() { id = 637; }

    QString apiKey;
    QString detection = "텍스트";
    int inputMethod = Camera;
    int outputMethod = Text;
    QString input, output;

protected:
    void fields(Archive &archive) const override;
};

class LumoBluetooth : public DrawnWidget<LumoBluetoothAttrib>
{
public:
    LumoBluetooth() : DrawnWidget(621) {}
};

class LumoSerialCom : public DrawnWidget<LumoSerialComAttrib>
{
public:
    LumoSerialCom() : DrawnWidget(623) {}
};

class Advertise : public DrawnWidget<AdvertiseAttrib>
{
public:
    Advertise() : DrawnWidget(292) {}
};

class VerbalITT : public DrawnWidget<VerbalITTAttrib>
{
public:
    VerbalITT() : DrawnWidget(636) {}
};

using QRCode = PlainWidget<QRCodeAttrib, 730>;
using BarCode = PlainWidget<BarCodeAttrib, 732>;
using YouTube = PlainWidget<YouTubeAttrib, 702>;

WidgetList deviceWidgets(); // one of each kind

} // namespace sample
