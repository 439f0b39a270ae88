#include "engine/data/database/CTransXMgr.h"

#include "engine/data/DBMaster.h"
#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"

// The form that has opened it is none of them: what that one saves is committed at once.
void CTransXMgr::tellRolledBack(const DataSourceInfo &server) const
{
    for (const DocumentLink &guest : m_guests) {
        auto *form = dynamic_cast<VudirERer *>(guest.get());
        if (form && form->getTransXMgr() != this && form->getDBMaster() && form->getDBMaster()->getTransXMgr() == this)
            form->records().scriptHasRolledBack(&server);
    }
}
