#include "widgets/calendar/ScheduleStore.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/database/RequestInfo.h"
#include "engine/data/query/ListQuery.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/calendar/CalendarAtrrib.h"
#include "widgets/calendar/MonthGrid.h"

#include <QRegularExpression>

namespace {

constexpr char WriteFailed[] = "데이터베이스 조작 실패";

// A value as it is written behind `before`, which ends inside single quotes or outside of any.
QString valueAfter(const QString &before, const QString &value, bool isQuoted, const DataSourceInfo *source)
{
    if (isQuoted)
        return sqlGap(before, value, *source) + sqlText(value, source);
    return (before.endsWith(u'-') ? " " : "") + sqlLiteral(value, source); // two minus signs begin a remark
}

} // namespace

ScheduleStore::ScheduleStore(const CAtom &calendar, const CalendarAtrrib &attrib)
    : m_calendar(calendar), m_attrib(attrib)
{
    if (const AppSetting *setting = calendar.appSetting())
        m_pSource = setting->getDataSourceInfoWithDBIndex(attrib.dbIndex());
}

std::optional<QList<CalendarScheduleData>> ScheduleStore::loadSchedule(const MonthGrid &month) const
{
    QString sql = getQuery(m_attrib.selectSQLIndex());
    if (sql.isEmpty())
        return QList<CalendarScheduleData>();
    const QString overlaps = QString("Startdate <= '%1' AND Enddate >= '%2'")
                                 .arg(MonthGrid::dateText(month.lastDay()), MonthGrid::dateText(month.firstDay()));
    sql = appendWhereQuery(sql, overlaps, m_pSource);
    if (findKeyword(sql, u"ORDER BY", m_pSource) < 0)
        sql = openEnded(sql, m_pSource) + " ORDER BY Serialnum";
    const std::shared_ptr<VxDataTable> table = ListQuery(m_calendar, m_attrib.selectSQLIndex(), m_pSource).run(sql);
    return table ? std::optional(entriesOf(*table)) : std::nullopt;
}

void ScheduleStore::insert(const CalendarScheduleData &entry) const
{
    if (const QString sql = getQuery(m_attrib.insertSQLIndex()); !sql.isEmpty())
        executeQueryToDataSource(filled(sql, entry, false));
}

void ScheduleStore::update(const CalendarScheduleData &loaded, const CalendarScheduleData &changed) const
{
    if (const QString sql = getQuery(m_attrib.updateSQLIndex()); !sql.isEmpty())
        executeQueryToDataSource(appendWhereQuery(filled(sql, changed, true), conditionFor(loaded), m_pSource));
}

void ScheduleStore::remove(const CalendarScheduleData &loaded) const
{
    if (const QString sql = getQuery(m_attrib.deleteSQLIndex()); !sql.isEmpty())
        executeQueryToDataSource(appendWhereQuery(filled(sql, loaded, true), conditionFor(loaded), m_pSource));
}

QList<CalendarScheduleData> ScheduleStore::entriesOf(const VxDataTable &table)
{
    QList<CalendarScheduleData> entries;
    for (const QStringList &cells : ListQuery::rowsOf(table)) {
        if (cells.size() >= 3) // a shorter row has no dates
            entries.append({Kiss::toInt32(cells[0]), cells[1], cells[2], cells.value(3), cells.value(4), cells.value(5),
                            cells.value(6)});
    }
    return entries;
}

QString ScheduleStore::appendWhereQuery(const QString &statement, const QString &where, const DataSourceInfo *source)
{
    qsizetype end = statement.size();
    for (const QStringView clause : {u"GROUP BY", u"ORDER BY"}) {
        if (const qsizetype at = findKeyword(statement, clause, source); at >= 0)
            end = qMin(end, at);
    }
    const QString head = statement.first(end);
    const QString tail = end < statement.size() ? ' ' + statement.sliced(end) : QString();
    const qsizetype at = findKeyword(head, u"WHERE", source);
    if (at < 0)
        return openEnded(head.trimmed(), source) + " WHERE " + where + tail;
    const QString before = openEnded(head.sliced(at + qstrlen("WHERE")).trimmed(), source);
    return head.first(at) + "WHERE (" + before + ") AND (" + where + ')' + tail;
}

QString ScheduleStore::getQuery(int sqlIndex) const
{
    const QString statement = m_pSource ? ListQuery(m_calendar, sqlIndex, m_pSource).statement() : "";
    const QString sql = openEnded(statement, m_pSource).trimmed();
    if (sql.isEmpty())
        VxLog::info(NoStatementLine);
    return sql;
}

// Fills all placeholders in one pass, so that no value is taken for one.
QString ScheduleStore::filled(const QString &statement, const CalendarScheduleData &entry, bool hasSerial) const
{
    QMap<QString, QString> values = {
        {"Startdate", entry.startDate}, {"Enddate", entry.endDate},      {"Title", entry.title},
        {"Content", entry.content},     {"BackColor", entry.sBackgound}, {"FontColor", entry.sForeground},
    };
    if (hasSerial)
        values.insert("Serialnum", QString::number(entry.serialNum));
    const QString placeholder =
        '#' + QRegularExpression::escape(m_calendar.getProperVar()) + "\\.(" + values.keys().join(u'|') + ')';
    const QRegularExpression inside(placeholder);
    const QRegularExpression alone(QRegularExpression::anchoredPattern('"' + placeholder + '"'));

    QString sql;
    for (const SqlPiece &piece : sqlPieces(statement, m_pSource->getDbKind())) {
        const QString text = piece.text.toString();
        if (piece.kind != SqlPiece::Code && piece.kind != SqlPiece::Text) {
            const QRegularExpressionMatch match = alone.match(text); // values are made safe for single quotes only
            sql += match.hasMatch() ? QString('\'' + sqlText(values.value(match.captured(1)), m_pSource) + '\'') : text;
            continue;
        }
        qsizetype done = 0;
        for (const QRegularExpressionMatch &match : inside.globalMatch(text)) {
            sql += text.sliced(done, match.capturedStart() - done);
            sql += valueAfter(sql, values.value(match.captured(1)), piece.kind == SqlPiece::Text, m_pSource);
            done = match.capturedEnd();
        }
        sql += text.sliced(done);
    }
    return sql;
}

QString ScheduleStore::conditionFor(const CalendarScheduleData &loaded) const
{
    return QString("Title = '%1' AND Startdate = '%2' AND Enddate = '%3'")
        .arg(sqlText(loaded.title, m_pSource), sqlText(loaded.startDate, m_pSource),
             sqlText(loaded.endDate, m_pSource));
}

void ScheduleStore::executeQueryToDataSource(const QString &statement) const
{
    VudirERer &document = *m_calendar.getDocument();
    const FrameAttrib *frame = document.getFrameAttrib();
    const RequestInfo info(document.modelUID(), frame ? frame->title() : "", "atomVar");
    if (!DbHandler(document.appSetting()).execute(statement, *m_pSource, info))
        VxLog::error(WriteFailed);
}
