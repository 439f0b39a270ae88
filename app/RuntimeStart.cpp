/*
 * Brings the runtime's parts together in one call: it registers the classes of each area, fills in
 * the drawing functions for charts and maps, and starts host, launcher and store. Both main
 * functions call it after the options are applied and before AppDelegate starts the first screen,
 * so that the classes are known by the time an app opens.
 */
#include "RuntimeStart.h"

#include "engine/data/DataClasses.h"
#include "engine/document/DocumentClasses.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "host/HostStart.h"
#include "host/ScreenParts.h"
#include "launcher/LauncherStart.h"
#include "store/StoreStart.h"
#include "widgets/attachment/AttachmentClasses.h"
#include "widgets/board/BoardClasses.h"
#include "widgets/calendar/CalendarClasses.h"
#include "widgets/chart/ChartClasses.h"
#include "widgets/chart/ChartScreenView.h"
#include "widgets/chat/ChatClasses.h"
#include "widgets/clock/ClockClasses.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/device/DeviceClasses.h"
#include "widgets/ebook/EBookClasses.h"
#include "widgets/file/FileClasses.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/ListClasses.h"
#include "widgets/map/MapClasses.h"
#include "widgets/map/native/VxMapView.h"
#include "widgets/payment/PaymentClasses.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/social/SocialClasses.h"
#include "widgets/speech/SpeechClasses.h"
#include "widgets/value/ValueClasses.h"
#include "widgets/web/WebClasses.h"

// A new group of widgets needs its header above and its register call here, ahead of startHost().
void startRuntime()
{
    registerFoundationClasses();
    registerDocumentClasses();
    registerWidgetClasses();
    registerDataClasses();
    registerAttachmentClasses();
    registerBoardClasses();
    registerCalendarClasses();
    registerChartClasses();
    registerChatClasses();
    registerClockClasses();
    registerContainerClasses();
    registerDeviceClasses();
    registerEBookClasses();
    registerFileClasses();
    registerInputClasses();
    registerListClasses();
    registerMapClasses();
    registerPaymentClasses();
    registerPictureClasses();
    registerScrollClasses();
    registerShapeClasses();
    registerSocialClasses();
    registerSpeechClasses();
    registerValueClasses();
    registerWebClasses();
    // ScreenParts belongs to the host, while the chart and map code belongs to the widgets.
    // Handing the functions over here ties the two together, and it is done before the host
    // starts.
    ScreenParts::instance().drawChart = ChartScreenView::drawChart;
    ScreenParts::instance().drawMap = VxMapView::drawMap;
    startHost();
    startLauncher();
    startStore();
}
