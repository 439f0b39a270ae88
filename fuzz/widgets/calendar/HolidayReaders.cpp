/*
 * Feeds bytes to a fresh HolidayManager by one of two ways, as an XML reply or as a JSON file, and
 * then sends both through the same layout of May 2024. The manager is local to each call, so no
 * holidays carry over from one input to the next.
 */
#include "support/Reader.h"
#include "widgets/calendar/HolidayManager.h"
#include "widgets/calendar/ScheduleLayout.h"

// Takes damaged replies of the holiday service and damaged files of holidays, and lays out what they leave.
namespace {

void layOut(HolidayManager &manager)
{
    ScheduleLayout(MonthGrid(2024, 5, 0), manager.getHoliDayList(2024, 5), {}, 1);
}

QByteArrayList replySeeds()
{
    // The dates lie in the month that layOut asks for, so the undamaged seed has holidays to offer
    // to the layout.
    return {"<response><body><items><item><dateName>Fair</dateName><locdate>20240505</locdate></item>"
            "<item><dateName>Fair</dateName><locdate>20240506</locdate></item></items></body></response>"};
}

void takeReply(const QByteArray &bytes)
{
    HolidayManager manager;
    manager.parsingXmlToHoliyDay(QString::fromUtf8(bytes), 2024, 5);
    layOut(manager);
}

QByteArrayList fileSeeds()
{
    return {R"({"years":[{"year":"2024","months":[{"month":"5","days":[)"
            R"({"dateName":"Fair","startDate":"20240505","endDate":"20240506"}]}]}]})"};
}

void takeFile(const QByteArray &bytes)
{
    HolidayManager manager;
    manager.setHolidayJSONObject(bytes);
    layOut(manager);
}

const Reader s_readers[] = {
    {"holidayFile", fileSeeds, takeFile},
    {"holidayReply", replySeeds, takeReply},
};

} // namespace
