#include "widgets/calendar/HolidayManager.h"

#include "engine/data/structured/XmlDocument.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "platform/core/AppEvents.h"
#include "platform/io/Bundle.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

constexpr QStringView SubstituteHoliday = u"대체공휴일";

template <class Level> Level &foundOrAdded(QList<Level> &list, int key)
{
    const auto found = std::ranges::find(list, key, &Level::key);
    return found != list.end() ? *found : list.emplaceBack(Level{key, {}});
}

QDate dateOf(const QString &text)
{
    return QDate::fromString(text, u"yyyyMMdd");
}

} // namespace

HolidayManager &HolidayManager::sharedInstance()
{
    static HolidayManager s_manager;
    return s_manager;
}

QString HolidayManager::getCalendarHolidayFilePath()
{
    return FileLib::inside(FileLib::getDocumentsDirectory(), "calendarHoliday1.txt");
}

bool HolidayManager::loadFileToHoliday()
{
    QFile file(getCalendarHolidayFilePath());
    return file.exists() && file.open(QIODevice::ReadOnly) && setHolidayJSONObject(file.readAll());
}

QList<CalendarScheduleData> HolidayManager::getHoliDayList(int year, int month)
{
    if (!getData(year, month))
        requestHoliyDay(year, month);
    const Month *known = getData(year, month);
    if (!known)
        return {};
    QList<CalendarScheduleData> entries;
    for (const Day &day : known->days) {
        const QString name = day.name.contains(SubstituteHoliday) ? SubstituteHoliday.toString() : day.name;
        entries.append(
            {.startDate = day.startDate, .endDate = day.endDate, .title = name, .content = name, .holiday = true});
    }
    return entries;
}

bool HolidayManager::setHolidayJSONObject(const QByteArray &json)
{
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(json, &error);
    if (error.error != QJsonParseError::NoError) {
        VxLog::error("Error parsing JSON: " + error.errorString());
        return false;
    }
    for (const QJsonValue year : document["years"].toArray()) {
        for (const QJsonValue month : year["months"].toArray()) {
            const int yearKey = year["year"].toVariant().toInt(), monthKey = month["month"].toVariant().toInt();
            addHolidayData(yearKey, monthKey, "", "");
            for (const QJsonValue day : month["days"].toArray()) {
                addHolidayData(yearKey, monthKey, day["dateName"].toString(), day["startDate"].toString());
                addHolidayData(yearKey, monthKey, day["dateName"].toString(), day["endDate"].toString());
            }
        }
    }
    return true;
}

void HolidayManager::parsingXmlToHoliyDay(const QString &reply, int year, int month)
{
    const std::shared_ptr<XmlDocument> document = reply.isEmpty() ? nullptr : XmlDocument::parse(reply);
    const XmlNode items = document ? document->find("//response//body//items").value(0) : XmlNode();
    if (!items)
        return;
    addHolidayData(year, month, "", "");
    for (const XmlNode &item : items.elements("item")) {
        QString name, date;
        for (const XmlNode &field : item.children()) {
            if (field.name() == "dateName")
                name = field.text();
            else if (field.name() == "locdate")
                date = field.text();
        }
        // Days of one name become one span, but two substitutes have nothing to do with each other.
        addHolidayData(year, month, name == SubstituteHoliday ? QString(name + '_' + date) : name, date);
    }
}

const HolidayManager::Month *HolidayManager::getData(int year, int month) const
{
    const auto ofYear = std::ranges::find(m_holidayList, year, &Year::key);
    if (ofYear == m_holidayList.end())
        return nullptr;
    const auto found = std::ranges::find(ofYear->months, month, &Month::key);
    return found != ofYear->months.end() ? &*found : nullptr;
}

void HolidayManager::addHolidayData(int year, int month, const QString &name, const QString &date)
{
    QList<Day> &days = foundOrAdded(foundOrAdded(m_holidayList, year).months, month).days;
    if (name.isEmpty() || !dateOf(date).isValid())
        return;
    const auto day = std::ranges::find(days, name, &Day::name);
    if (day == days.end())
        days.append({name, date, date});
    else if (dateOf(date) < dateOf(day->startDate))
        day->startDate = date;
    else if (dateOf(date) > dateOf(day->endDate))
        day->endDate = date;
}

void HolidayManager::requestHoliyDay(int year, int month)
{
    const QString service = plat::Bundle::property("calendar.holidayService").toString();
    const QString key = plat::Bundle::property("calendar.holidayKey").toString(); // the stored key is already escaped
    const QDate asked(year, month, 1);
    if (service.isEmpty() || key.isEmpty() || (m_http.isRunning() && m_asked == asked))
        return;
    const QString url = service + "?ServiceKey=" + key + QString::asprintf("&solYear=%d&solMonth=%02d", year, month);
    m_asked = asked;
    m_http.getAsynchronous(url, "", HttpLib::Text, 0);
}

void HolidayManager::didReceiveResponse(const QVariant &reply, int)
{
    const int year = m_asked.year(), month = m_asked.month();
    VxLog::info(QString::asprintf("Calendar HolidayManager OpenAPI: %d년 %d월", year, month));
    parsingXmlToHoliyDay(reply.toString(), year, month);
    if (!getData(year, month))
        return;
    saveHolidayToFile();
    plat::AppEvents::send(Told);
}

void HolidayManager::saveHolidayToFile() const
{
    QJsonArray years;
    for (const Year &year : m_holidayList) {
        QJsonArray months;
        for (const Month &month : year.months) {
            QJsonArray days;
            for (const Day &day : month.days)
                days.append(
                    QJsonObject{{"dateName", day.name}, {"startDate", day.startDate}, {"endDate", day.endDate}});
            months.append(QJsonObject{{"month", QString::number(month.key)}, {"days", days}});
        }
        years.append(QJsonObject{{"year", QString::number(year.key)}, {"months", months}});
    }
    if (!FileLib::makeFile(getCalendarHolidayFilePath(), QJsonDocument(QJsonObject{{"years", years}}).toJson()))
        VxLog::error("HolidayManager: the holidays could not be saved");
}
