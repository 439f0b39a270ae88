/*
 * Ties the numbers of the device widgets and of their records to C++ classes. Widgets go to
 * RuntimeClasses and records to RecordClasses, and each record here has the number after its
 * widget's: AdvertiseAtom is 292 and AdvertiseAttrib 293. A new widget in this list therefore
 * takes two lines, one for each registry.
 */
#include "widgets/device/DeviceClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/device/annotation/VerbalITT.h"
#include "widgets/device/annotation/VerbalITTAttrib.h"
#include "widgets/device/code/BarCodeAtom.h"
#include "widgets/device/code/BarCodeAtomAttrib.h"
#include "widgets/device/code/QRCodeAtom.h"
#include "widgets/device/code/QRCodeAtomAttrib.h"
#include "widgets/device/link/LumoBluetooth.h"
#include "widgets/device/link/LumoBluetoothAttrib.h"
#include "widgets/device/link/LumoSerialCom.h"
#include "widgets/device/link/LumoSerialComAttrib.h"
#include "widgets/device/media/AdvertiseAtom.h"
#include "widgets/device/media/AdvertiseAttrib.h"
#include "widgets/device/media/YouTubeAtom.h"
#include "widgets/device/media/YouTubeAttrib.h"

void registerDeviceClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<AdvertiseAtom>(292);
    RecordClasses::add<AdvertiseAttrib>(293);
    RuntimeClasses::add<LumoBluetooth>(621);
    RecordClasses::add<LumoBluetoothAttrib>(622);
    RuntimeClasses::add<LumoSerialCom>(623);
    RecordClasses::add<LumoSerialComAttrib>(624);
    RuntimeClasses::add<VerbalITT>(636);
    RecordClasses::add<VerbalITTAttrib>(637);
    RuntimeClasses::add<YouTubeAtom>(702);
    RecordClasses::add<YouTubeAttrib>(703);
    RuntimeClasses::add<QRCodeAtom>(730);
    RecordClasses::add<QRCodeAtomAttrib>(731);
    // The bases of this widget and its record, LumoCode and LumoCodeAttrib, get no number here;
    // the classes derived from them do.
    RuntimeClasses::add<BarCodeAtom>(732);
    RecordClasses::add<BarCodeAtomAttrib>(733);
}
