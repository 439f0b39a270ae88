#include "widgets/attachment/DocumentTable.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"

DocumentTable::DocumentTable(const CAtom &atom, const QString &code) : m_strCode(code), m_nDbIndex(atom.getDBIndex())
{
    VudirERer *form = atom.getDocument();
    AppSetting *setting = form ? form->appSetting() : nullptr;
    if (!setting)
        return;
    m_handler = DbHandler(setting);
    m_pSource = setting->getDataSourceInfoWithDBIndex(m_nDbIndex);
    m_reading = m_saving = RequestInfo(form->modelUID(), "modelTitle", "atomVar");
    if (form->getDBMaster())
        m_saving.pTransXMgr = form->getDBMaster()->getTransXMgr();
}

QList<SignalSubject> DocumentTable::searchAllDocument()
{
    if (!m_pSource)
        return {};
    const QString sql = "SELECT S_CODE, S_SUBJECT, S_DATA_SERI, S_DOC_TYPE FROM " + table() + " WHERE " + where();
    const std::shared_ptr<VxDataTable> rows = m_handler.openDataTable(sql, *m_pSource, m_reading);
    QList<SignalSubject> documents;
    for (int row = 0; rows && row < rows->getRowCount(); ++row) {
        documents << SignalSubject{.subject = rows->getAtRowIndex(row, 1),
                                   .seri = Kiss::toInt32(rows->getAtRowIndex(row, 2)),
                                   .docType = Kiss::toInt32(rows->getAtRowIndex(row, 3)),
                                   .objData = {},
                                   .isLoadedFromDB = true};
    }
    return documents;
}

QByteArray DocumentTable::load(qint64 serial)
{
    if (!m_pSource)
        return {};
    return m_handler.openBlob("SELECT S_DATA FROM " + table() + " WHERE " + where(serial), *m_pSource, m_reading);
}

std::optional<qint64> DocumentTable::highestSerial()
{
    if (!m_pSource)
        return {};
    // With the count the row is never empty, so that no document can be told from no answer.
    const QString sql = "SELECT COUNT(*), MAX(S_DATA_SERI) FROM " + table() + " WHERE " + where();
    const std::optional<QStringList> row = m_handler.openRow(sql, *m_pSource, m_saving);
    if (!row || row->isEmpty())
        return {};
    return Kiss::toInt32(row->value(1));
}

bool DocumentTable::insert(const SignalSubject &document, const QByteArray &stored)
{
    if (!m_pSource)
        return false;
    const QString sql =
        QStringLiteral(
            "INSERT INTO %1 (S_CODE, S_DATA_SERI, S_DATA_TYPE, S_DOC_TYPE, S_SUBJECT) VALUES ('%2', %3, 1, 0, '%4')")
            .arg(table(), sqlText(m_strCode, m_pSource), QString::number(document.seri),
                 sqlText(document.subject, m_pSource));
    if (!m_handler.execute(sql, *m_pSource, m_saving))
        return false;
    const QString row = where(document.seri);
    if (m_handler.executeBlob(stored, "InputImageAtom", "atomVar", m_nDbIndex, table(), "S_DATA", row, *m_pSource,
                              m_saving))
        return true;
    m_handler.execute("DELETE FROM " + table() + " WHERE " + row, *m_pSource, m_saving);
    return false;
}

QString DocumentTable::table() const
{
    return m_pSource->owner() + "DOCUMENT";
}

QString DocumentTable::where() const
{
    return "S_CODE = '" + sqlText(m_strCode, m_pSource) + '\'';
}

QString DocumentTable::where(qint64 serial) const
{
    return where() + " AND S_DATA_SERI = " + QString::number(serial);
}
