#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// Where a form is registered and in which version. The runtime keeps it with the form.
class TarnwickBank : public CObjectX
{
    STORED_CLASS(TarnwickBank, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

private:
    QString m_strRegistryFlag = "";
    QString m_strObjectName = "";
    QString m_strJobLevel = "";
    QString m_strDocLevel = "";
    QString m_strGroupLevel = "";
    QString m_strObjectKind = "";
    QString m_strPositionGroup = "";
    QString m_strDevelopOrg = "";
    QString m_strRegistryDate = "";
    QString m_strVersionFlag = "";
    bool m_bBackUp = false;
    QString m_strRegistryFlag_bak = "";
    QString m_strRegistryDate_bak = "";
    QString m_strVersionFlag_bak = "";
};
