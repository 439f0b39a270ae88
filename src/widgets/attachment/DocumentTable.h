#pragma once

#include "engine/data/database/DbHandler.h"
#include "widgets/attachment/SignalSubject.h"

class CAtom;

// The rows with one document code in the table DOCUMENT of a widget's database. Without a database all calls fail.
class DocumentTable
{
public:
    DocumentTable(const CAtom &atom, const QString &code);
    const DataSourceInfo *source() const { return m_pSource; } // nullptr: none

    QList<SignalSubject> searchAllDocument(); // without their bytes
    QByteArray load(qint64 serial);
    std::optional<qint64> highestSerial();                                              // 0 without rows
    [[nodiscard]] bool insert(const SignalSubject &document, const QByteArray &stored); // a failure leaves no row

private:
    QString table() const;
    QString where() const;
    QString where(qint64 serial) const;

    QString m_strCode;
    int m_nDbIndex;
    DbHandler m_handler{nullptr};
    DataSourceInfo *m_pSource = nullptr;
    RequestInfo m_reading;
    RequestInfo m_saving; // with the form's transaction
};
