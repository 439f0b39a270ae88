#include "engine/data/database/CTransXMgr.h"

#include "engine/data/DBMaster.h"
#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"

void CTransXMgr::tellBegun() const
{
    for (FormRecords *records : recordsOfGuests())
        records->scriptHasBegun(false);
}

void CTransXMgr::tellRolledBack(const DataSourceInfo &server) const
{
    for (FormRecords *records : recordsOfGuests())
        records->scriptHasRolledBack(&server);
}

// The form that has opened it is none of them: what that one saves is committed at once.
std::vector<FormRecords *> CTransXMgr::recordsOfGuests() const
{
    std::vector<FormRecords *> records;
    for (const DocumentLink &guest : m_guests) {
        auto *form = dynamic_cast<VudirERer *>(guest.get());
        if (form && form->getTransXMgr() != this && form->getDBMaster() && form->getDBMaster()->getTransXMgr() == this)
            records.push_back(&form->records());
    }
    return records;
}
